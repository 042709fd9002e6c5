#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"
#include "engine/core/TimeSource.h"

#include <atomic>
#include <cstdint>
#include <optional>

struct SDL_Window;
union SDL_Event;

/// Behaves like SDL's activity on a phone. It owns the surface, and runs the game on a separate thread, which stops while the app is in the
/// background: not at once, but when the game reads events for the second time after it was told. The time is that of the phone: it
/// continues while the game is stopped, and the screen wakes the game at each refresh, whether a frame is due or not.
class Activity : engine::TimeSource {
public:
    static constexpr engine::Size kFolded{360, 640}, kUnfolded{660, 720}, kTurned{640, 360};

    Activity();
    ~Activity() override;

    /// Runs a game until it ends. `between` is called between its frames, on its thread.
    void run(engine::Callback<void()> between);

    // To be called from `between`:
    struct Absence {
        double seconds = 0;
        engine::Size surface = kFolded;           ///< after the absence
        bool losesContext = false;                ///< because the phone needed the graphics memory
        engine::Callback<void()> atRest = [] {};  ///< called when the game has stopped
    };
    void leave(Absence absence);
    bool isLeft() const { return absence_.has_value(); }
    void resize(engine::Size surface);  ///< the phone is unfolded or rotated, or splits its screen
    void swipeAway();                   ///< removes the app from the list of apps, after a while in the background; the process stays

    double getSecondsAway() const { return secondsAway_; }  ///< so far

    // The game's calls of the library end here.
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
