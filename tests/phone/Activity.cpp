#include "tests/phone/Activity.h"

#include "tests/EngineTest.h"

#include <SDL.h>
#include <dlfcn.h>

#include <cmath>
#include <thread>

using namespace engine;

extern "C" int SDL_main(int, char**);

namespace {

constexpr double kRefresh = 1.0 / 144;  // so fast that no frame may be due until the game stops
constexpr std::int64_t kSecond = 1'000'000'000;

Activity* running = nullptr;

/// The library's function with that name, which the one below hides from the game.
template <class Function>
Function* original(Function*, const char* name)
{
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

void tell(Uint32 type, Uint8 ofWindow = 0)
{
    SDL_Event event{.type = type};
    event.window.event = ofWindow;
    SDL_PushEvent(&event);
}

}  // namespace

// The game calls these instead of the library's functions.
extern "C" {

int SDL_PollEvent(SDL_Event* event) { return running ? running->pollEvent(event) : original(SDL_PollEvent, "SDL_PollEvent")(event); }

SDL_Window* SDL_CreateWindow(const char* title, int x, int y, int width, int height, Uint32 flags)
{
    return running ? running->createWindow(title, flags)
                   : original(SDL_CreateWindow, "SDL_CreateWindow")(title, x, y, width, height, flags);
}

void SDL_DestroyWindow(SDL_Window* window)
{
    if (running) running->destroyWindow(window);
    original(SDL_DestroyWindow, "SDL_DestroyWindow")(window);
}

const char* SDL_GetCurrentVideoDriver() { return "Android"; }
}

Activity::Activity()
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    running = this;
    TimeSource::use(this);
}

Activity::~Activity()
{
    TimeSource::use(nullptr);
    running = nullptr;
}

std::int64_t Activity::unixTime() { return EngineTest::kStartTime + time_ / kSecond; }

void Activity::pass(double seconds) { time_ += std::int64_t(std::round(seconds * double(kSecond))); }

void Activity::run(Callback<void()> between)
{
    between_ = std::move(between);
    stage_ = Stage::Here;
    absence_.reset();
    isSwipedAway_ = isLooking_ = false;
    std::thread([] {
        SDL_main(0, nullptr);
        SDL_TLSCleanup();
    }).join();
}

void Activity::leave(Absence absence) { absence_ = std::move(absence); }

void Activity::swipeAway()
{
    isSwipedAway_ = true;
    leave({.seconds = 5});
}

void Activity::resize(Size surface)
{
    if (surface == surface_) return;
    surface_ = surface;
    SDL_SetWindowSize(window_, int(surface.width), int(surface.height));
    tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESIZED);
    tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_SIZE_CHANGED);
}

/// The surface determines the size. It has the largest size from the beginning, because this driver can't change it later.
SDL_Window* Activity::createWindow(const char* title, std::uint32_t flags)
{
    EXPECT_EQ(window_, nullptr) << "a phone has only one window";
    EXPECT_TRUE(SDL_GetHint(SDL_HINT_ORIENTATIONS)) << "otherwise a resizable window rotates with the phone";
    window_ = original(SDL_CreateWindow, "SDL_CreateWindow")(title, 0, 0, int(kUnfolded.width), int(kUnfolded.height), flags);
    SDL_SetWindowSize(window_, int(surface_.width), int(surface_.height));
    return window_;
}

void Activity::destroyWindow(SDL_Window* window)
{
    if (window == window_) window_ = nullptr;
}

int Activity::pollEvent(SDL_Event* event)
{
    if (!std::exchange(isLooking_, true)) look();
    const int isThere = original(SDL_PollEvent, "SDL_PollEvent")(event);
    isLooking_ = isThere != 0;
    return isThere;
}

void Activity::look()
{
    switch (stage_) {
        case Stage::Here:
            if (!absence_) return;
            tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
            tell(SDL_APP_WILLENTERBACKGROUND);
            tell(SDL_APP_DIDENTERBACKGROUND);
            stage_ = Stage::Told;
            return;
        case Stage::Told:
            stage_ = Stage::Leaving;
            return;
        case Stage::Leaving:
            standStill();
            stage_ = Stage::Here;
    }
}

void Activity::standStill()
{
    const Absence absence = *std::exchange(absence_, std::nullopt);
    absence.atRest();
    SDL_GLContext context = SDL_GL_GetCurrentContext();
    SDL_GL_MakeCurrent(window_, nullptr);
    pass(absence.seconds);
    secondsAway_ += absence.seconds;
    if (isSwipedAway_) {
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
        tell(SDL_QUIT);
        tell(SDL_APP_TERMINATING);
    }
    tell(SDL_APP_WILLENTERFOREGROUND);
    tell(SDL_APP_DIDENTERFOREGROUND);
    tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    if (isSwipedAway_) return;  // without a surface, nothing can be drawn any more
    if (absence.losesContext) {
        SDL_GL_DeleteContext(context);
        context = SDL_GL_CreateContext(window_);
    }
    SDL_GL_MakeCurrent(window_, context);
    resize(absence.surface);
}

void Activity::sleep(double seconds)
{
    if (isBetween_) return pass(seconds);
    pass(std::min(seconds, kRefresh));
    isBetween_ = true;
    between_();
    isBetween_ = false;
}
