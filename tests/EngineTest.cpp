/*
 * Drives the engine for a test frame by frame, with a clock, random seed, sound device and screen
 * that are set anew for each test. Time passes only through frames(), on which play(), playUntil()
 * and the input functions are built; Director::step(0) lets changes take effect without any time
 * passing. Log lines and started effects are collected on the side, for the test to read later.
 */
#include "tests/EngineTest.h"

#include "desktop/Hand.h"
#include "desktop/Options.h"
#include "desktop/Workers.h"
#include "engine/audio/Audio.h"
#include "engine/audio/SilentAudio.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Input.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/View.h"
#include "engine/ui/Text.h"

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <mutex>

using namespace engine;

namespace {

constexpr Size kDesign = {720, 1280};

// Replaces any view that is open, so it also serves to switch between drawing and not drawing. An
// absent or unreadable SHOTS_SIZE gives the design's size.
void openView(View::Output output)
{
    const char* wanted = std::getenv("SHOTS_SIZE");
    const Size pixels = desktop::readSize(wanted ? wanted : "").value_or(kDesign);
    View::close();
    View::setOutput(output, pixels);
    EXPECT_TRUE(View::open("test"));
    // Compares the two aspect ratios without dividing. For 720 × 1600, 1600 * 720 is more than 720
    // * 1280, so the screen is long and keeps the design's width; a wider one keeps its height.
    const bool isLong = pixels.height * kDesign.width >= pixels.width * kDesign.height;
    View::setDesign(kDesign, isLong ? View::Keep::Width : View::Keep::Height);
}

// Filled by Ear and emptied by heard(). It is global because the audio engine owns the Ear.
std::string startedEffects;

class Ear : public SilentAudio {
    void startEffect(int, const std::string& file, float) override
    {
        if (!startedEffects.empty()) startedEffects += ' ';
        startedEffects += std::filesystem::path(file).stem().string();
    }
};

// Rounds up to whole frames: 0.31 seconds are 18.6 frames and become 19. The small subtraction
// keeps a rounding error in the division from adding a frame to an exact 18.
int framesIn(double seconds) { return int(std::ceil(seconds / EngineTest::kFrame - 1e-4)); }

}  // namespace

// `read` is the number of warnings that warnings() has already returned. The mutex is there
// because lines may be logged from other threads.
struct EngineTest::Log {
    std::mutex mutex;
    std::vector<std::string> warnings;
    std::ptrdiff_t read = 0;
};

EngineTest::EngineTest() : log_(std::make_shared<Log>())
{
    // Capturing starts first, so that warnings from the set-up count too. The callback shares
    // ownership of the log and doesn't depend on the fixture's lifetime.
    log::capture([kept = log_](log::Level level, const std::string& line) {
        const std::lock_guard lock(kept->mutex);
        if (level >= log::Level::Warning) kept->warnings.push_back(line);
    });
    Director::reset();
    Clock::driveByHand(kStartTime);
    sharedRandom().seed(1);
    Audio::useSilence(true);
    Audio::useDevice(std::make_unique<Ear>());
    startedEffects.clear();
    View::setContentScale(1);
    openView(View::Output::Nothing);
    Director::changeScene(Scene::create());
    Director::step(0);
}

EngineTest::~EngineTest()
{
    // The scene goes while the view is still open, and capturing stops last, so warnings from both
    // steps are kept.
    endEngine();
    View::close();
    log::capture(nullptr);
    if (!HasFailure() && !std::getenv("SHOTS")) return;
    for (const std::string& line : warnings()) std::cerr << "logged: " << line << '\n';
}

void EngineTest::endEngine() { Director::reset(); }

std::vector<std::string> EngineTest::warnings() const
{
    const std::lock_guard lock(log_->mutex);
    // Moves the mark for unreadWarnings(), which itself leaves the mark where it is.
    log_->read = std::ssize(log_->warnings);
    return log_->warnings;
}

std::vector<std::string> EngineTest::unreadWarnings() const
{
    const std::lock_guard lock(log_->mutex);
    return {log_->warnings.begin() + log_->read, log_->warnings.end()};
}

std::string EngineTest::heard() { return std::exchange(startedEffects, {}); }

void EngineTest::showScene(Scene* next)
{
    Director::changeScene(next);
    frames();
}

Node* EngineTest::findShown(std::string_view name) { return desktop::findShown(name); }

std::string EngineTest::textOf(std::string_view label)
{
    const auto* text = shown<Text>(label);
    return text ? text->getString() : "";
}

void EngineTest::frames(int count)
{
    for (int i = 0; i < count; ++i) {
        // Background work is finished before each step, so its results don't arrive in a different
        // frame from run to run.
        desktop::waitForWorkers();
        Director::step(kFrame);
    }
}

void EngineTest::play(double seconds) { frames(framesIn(seconds)); }

// Checks before each frame, so nothing runs if the condition already holds, and once more after
// the last frame.
bool EngineTest::playUntil(const Callback<bool()>& reached, double atMostSeconds)
{
    for (int left = framesIn(atMostSeconds); left > 0 && !reached(); --left) frames();
    return reached();
}

bool EngineTest::playUntilShown(std::string_view name)
{
    return playUntil([name] { return shown(name) != nullptr; });
}

void EngineTest::tap(Vec2 point)
{
    Input::tap(point);
    frames();
}

void EngineTest::tap(const Node* node)
{
    ASSERT_NE(node, nullptr) << "nothing to tap";
    // The step below can delete the node, and a plain pointer wouldn't show that.
    const Weak<Node> aim = const_cast<Node*>(node);
    Director::step(0);  // new nodes take their places
    ASSERT_TRUE(aim) << "the tapped node is gone";
    tap(desktop::middleOf(*node));
}

void EngineTest::tap(std::string_view name)
{
    Director::step(0);
    const Node* node = findShown(name);
    ASSERT_NE(node, nullptr) << "no \"" << name << "\" is shown";
    tap(desktop::middleOf(*node));
}

// After the frame for the touch, 0.3 seconds make 18 moves, the last of them exactly at `to`. The
// finger lifts in the same frame as that move, so it never rests at the end. Even a drag of 0
// seconds makes one move.
void EngineTest::drag(Vec2 from, Vec2 to, double seconds)
{
    Input::touchBegan(0, from);
    frames();
    const int count = std::max(1, framesIn(seconds));
    for (int i = 1; i <= count; ++i) {
        Input::touchMoved(0, from.mix(to, float(i) / float(count)));
        if (i == count) Input::touchEnded(0, to);
        frames();
    }
}

void EngineTest::type(std::string_view text)
{
    desktop::type(text);
    frames();
}

void EngineTest::back()
{
    Input::key(Key::Back, true);
    Input::key(Key::Back, false);
    frames();
}

void EngineTest::startDrawing()
{
    if (!View::getContext()) openView(View::Output::Picture);
}

Image EngineTest::picture()
{
    startDrawing();
    Director::step(0);
    return Renderer::capture();
}

void EngineTest::shot(std::string_view name)
{
    const char* folder = std::getenv("SHOTS");
    if (!folder) return Director::step(0);  // the game runs the same with and without pictures

    // If drawing was off, it is switched off again after the picture, so one shot doesn't make the
    // following frames draw.
    const bool wasDrawing = View::getContext() != 0;
    std::filesystem::create_directories(folder);
    EXPECT_TRUE(picture().save(format("%s/%s.png", folder, name)));
    if (!wasDrawing) openView(View::Output::Nothing);
}
