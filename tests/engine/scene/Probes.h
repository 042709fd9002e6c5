#pragma once

#include "engine/scene/Component.h"
#include "tests/EngineTest.h"

#include <gmock/gmock.h>

/// A test whose nodes and components record what happens to them.
class ProbeTest : public EngineTest {
protected:
    using Story = std::vector<std::string>;

    struct Probe : engine::Node {
        engine::Callback<void()> entering, exiting, updating;
        ProbeTest* test = nullptr;

        void onEnter() override { test->note("+" + getName(), entering); }
        void onExit() override { test->note("-" + getName(), exiting); }
        void update(float) override { test->note(getName(), updating); }
        using Node::addOwnChild;
    };

    struct Part : engine::Component {
        engine::Callback<void()> adding, removing;
        ProbeTest* test = nullptr;

        void onAdd() override { test->note("add " + getName(), adding); }
        void onRemove() override { test->note("remove " + getName(), removing); }
        void update(float) override { test->note(getName()); }
    };

    struct Stage : engine::Scene {
        engine::Callback<void()> showing;
        engine::Callback<void(float)> updating;

        void onShown() override { showing(); }
        void update(float seconds) override { updating(seconds); }
    };

    ~ProbeTest() override
    {
        over_ = true;
        endEngine();
    }

    Probe* probe(std::string_view name, engine::Node* parent = nullptr, int order = 0)
    {
        auto* node = named<Probe>(name);
        if (parent) parent->addChild(node, order);
        return node;
    }

    Part* part(std::string_view name) { return named<Part>(name); }

    void note(std::string line, const engine::Callback<void()>& then = {})
    {
        if (over_) return;
        story_.push_back(std::move(line));
        then();
    }

    /// A function that records the line, whatever its arguments are.
    auto noting(std::string line)
    {
        return [this, line](auto&&...) { note(line); };
    }

    Story story() { return std::exchange(story_, {}); }  ///< since the last call

private:
    template <class T>
    T* named(std::string_view name)
    {
        T* made = engine::make<T>();
        made->test = this;
        made->setName(name);
        return made;
    }

    Story story_;
    bool over_ = false;
};
