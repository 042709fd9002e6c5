#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/core/TimeSource.h"

#include <atomic>
#include <cstdint>
#include <optional>

struct SDL_Window;
union SDL_Event;

/// SDL's activity on a phone, as the game meets it. It owns the surface, and runs the game on a thread of its own, which stands still
/// while the app is in the background: not at once, but at the second look at the events after the one that tells of it. Time is the
/// phone's: it passes while the game sleeps, and the screen wakes the game at each refresh, whether a frame is due or not.
class Activity : engine::TimeSource {
public:
    static constexpr engine::Size kFolded{360, 640}, kUnfolded{660, 720}, kTurned{640, 360};

    Activity();
    ~Activity() override;

    /// One game, to its end. `between` runs between its frames, on its thread.
    void run(engine::Callback<void()> between);

    // From there:
    struct Absence {
        double seconds = 0;
        engine::Size surface = kFolded;           ///< after it
        bool losesContext = false;                ///< the phone needed the graphics memory
        engine::Callback<void()> atRest = [] {};  ///< when the game stands still
    };
    void leave(Absence absence);
    bool isLeft() const { return absence_.has_value(); }
    void resize(engine::Size surface);  ///< the phone is unfolded or turned, or shares its screen
    void swipeAway();                   ///< out of the list of apps, after a while in the background; the process stays

    double getSecondsAway() const { return secondsAway_; }  ///< so far

    // What the game's calls of the library come to.
    int pollEvent(SDL_Event* event);
    SDL_Window* createWindow(const char* title, std::uint32_t flags);
    void destroyWindow(SDL_Window* window);

private:
    enum class Stage { Here, Told, Leaving };

    std::int64_t now() override { return time_; }
    std::int64_t unixTime() override;
    void sleep(double seconds) override;
    void pass(double seconds);
    void look();
    void standStill();

    std::atomic<std::int64_t> time_ = 1'000'000'000;
    engine::Callback<void()> between_;
    bool isBetween_ = false;
    bool isLooking_ = false;
    Stage stage_ = Stage::Here;
    std::optional<Absence> absence_;
    bool isSwipedAway_ = false;
    SDL_Window* window_ = nullptr;
    engine::Size surface_ = kFolded;
    double secondsAway_ = 0;
};
