#pragma once

#include "engine/core/Clock.h"
#include "engine/ui/Widget.h"

#include <optional>

/// Lets one tap through every 0.2 s. It uses the clock, so nothing that happens to a widget can leave it locked.
class TapLock {
public:
    /// True for a tap that comes too soon; any other tap starts the lock.
    bool refuses()
    {
        const std::int64_t now = engine::Clock::now();
        if (lastTap_ && now - *lastTap_ < kNanoseconds) return true;
        lastTap_ = now;
        return false;
    }

private:
    static constexpr std::int64_t kNanoseconds = 200'000'000;

    std::optional<std::int64_t> lastTap_;
};

/// Tells a tap from a scroll: a finger that was ever more than a quarter of the widget's width from its start doesn't tap.
class ScrollGuard {
public:
    /// A touch listener that calls back only for taps.
    static engine::Callback<void(engine::Widget*, engine::Widget::Phase)> around(engine::Callback<void()> click)
    {
        return [click = std::move(click), guard = ScrollGuard()](engine::Widget* widget, engine::Widget::Phase phase) mutable {
            if (guard.endsInTap(*widget, phase)) click();
        };
    }

    /// Needs every phase of a touch.
    bool endsInTap(const engine::Widget& widget, engine::Widget::Phase phase)
    {
        using Phase = engine::Widget::Phase;
        if (phase == Phase::Began) moved_ = false;
        if (phase == Phase::Moved) moved_ |= widget.getTouchStart().distance(widget.getTouchPosition()) > widget.getContentSize().width / 4;
        return phase == Phase::Ended && !moved_;
    }

private:
    bool moved_ = false;
};
