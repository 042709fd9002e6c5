#pragma once

#include "engine/graphics/Image.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// The engine with an empty scene of 720 × 1280 points, on the hand-driven clock, silent and without drawing.
/// When a function for a finger or key returns, its events have been delivered.
///
/// With SHOTS=folder, shot() saves its pictures there. SHOTS_SIZE=720x1600 changes the screen's size.
class EngineTest : public testing::Test {
public:
    static constexpr double kFrame = 1.0 / 60;
    static constexpr std::int64_t kStartTime = 1'709'726'400;  ///< Wednesday 2024-03-06, noon UTC

    EngineTest();
    ~EngineTest() override;

    static engine::Scene* scene() { return engine::Director::getScene(); }
    static void showScene(engine::Scene* next);

    /// Puts a node on the scene and returns it.
    template <class T>
    static T* add(T* node)
    {
        scene()->addChild(node);
        return node;
    }

    /// The topmost visible node with that name, or null.
    template <class T = engine::Node>
    static T* shown(std::string_view name)
    {
        return dynamic_cast<T*>(findShown(name));
    }

    static std::string textOf(std::string_view label);  ///< empty if no such text is visible

    static void frames(int count = 1);
    static void play(double seconds);
    static bool playUntil(const engine::Callback<bool()>& reached, double atMostSeconds = 30);
    static bool playUntilShown(std::string_view name);

    static void tap(engine::Vec2 point);
    static void tap(const engine::Node* node);  ///< at its middle, through anything that covers it
    static void tap(std::string_view name);     ///< fails the test if no such node is visible
    static void drag(engine::Vec2 from, engine::Vec2 to, double seconds = 0.3);
    static void type(std::string_view text);  ///< "\b" is the backspace key, "\n" the return key
    static void back();

    /// The sound effects since the last call, by file name without extension: "tap popup". The game's sounds need loadTables().
    static std::string heard();

    static void startDrawing();               ///< from now on every frame is drawn into memory
    static engine::Image picture();           ///< the current screen; starts drawing
    static void shot(std::string_view name);  ///< saves name.png if SHOTS is set; no time passes

    /// Warnings and errors since the test began. They are printed only if it fails.
    std::vector<std::string> warnings() const;

protected:
    std::vector<std::string> unreadWarnings() const;  ///< those since the last call of warnings()
    static void endEngine();                          ///< for fixtures that must outlive the scene; the destructor also calls it

private:
    static engine::Node* findShown(std::string_view name);

    struct Log;
    std::shared_ptr<Log> log_;
};
