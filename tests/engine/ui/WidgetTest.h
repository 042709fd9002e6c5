#pragma once

#include "engine/scene/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "tests/EngineTest.h"

/// Widgets on a scene, a finger, and a list of everything that they report.
struct WidgetTest : EngineTest {
    using Vec2 = engine::Vec2;

    /// Creates a widget that fills a rectangle of its parent, or of the scene.
    template <class T>
    T* place(T* widget, engine::Rect rect, engine::Node* parent = nullptr)
    {
        widget->setAnchorPoint({0, 0});
        widget->setPosition(rect.origin());
        widget->setContentSize(rect.size());
        (parent ? parent : scene())->addChild(widget);
        return widget;
    }

    /// A button that reports as "name began", "name ended", "name clicked" and "name cancelled".
    engine::Button* button(const std::string& name, engine::Rect rect, engine::Node* parent = nullptr)
    {
        auto* button = place(engine::Button::create(), rect, parent);
        button->onTouch([this, name](engine::Widget*, engine::Widget::Phase phase) {
            constexpr const char* kPhases[] = {" began", nullptr, " ended", " cancelled"};
            if (kPhases[int(phase)]) heard_.push_back(name + kPhases[int(phase)]);
        });
        button->onClick([this, name](engine::Widget*) { note(name + " clicked"); });
        return button;
    }

    void noteScrolls(engine::ScrollView* view)
    {
        view->onScroll([this](engine::ScrollView*, engine::ScrollView::Event event) {
            constexpr const char* kEvents[] = {"top", "bottom", "left", "right", "ended", "auto ended"};
            note(kEvents[int(event)]);
        });
    }

    void note(const std::string& what) { heard_.push_back(what); }

    /// The reports since the last call, joined with commas.
    std::string heard()
    {
        std::string all;
        for (const std::string& each : std::exchange(heard_, {})) all += (all.empty() ? "" : ", ") + each;
        return all;
    }

    void down(Vec2 point)
    {
        engine::Input::touchBegan(0, finger_ = point);
        frames();
    }

    /// Moves the finger, with one step per frame.
    void move(Vec2 way, int steps = 10)
    {
        for (int i = 0; i < steps; ++i) {
            engine::Input::touchMoved(0, finger_ += way / float(steps));
            frames();
        }
    }

    void up()
    {
        engine::Input::touchEnded(0, finger_);
        frames();
    }

    /// Drags, and pauses before lifting the finger, so that nothing glides.
    void pull(Vec2 from, Vec2 way)
    {
        down(from);
        move(way);
        play(0.2);
        up();
    }

    void flick(Vec2 from, Vec2 way)
    {
        down(from);
        move(way, 5);
        up();
    }

private:
    std::vector<std::string> heard_;
    Vec2 finger_;
};
