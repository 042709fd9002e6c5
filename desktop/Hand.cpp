#include "desktop/Hand.h"

#include "app/GameController.h"
#include "desktop/Condition.h"
#include "desktop/Lessons.h"
#include "desktop/Scenes.h"
#include "desktop/Store.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Input.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/View.h"
#include "scenes/KorvoSceneController.h"
#include "ui/UIController.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

using namespace engine;

namespace desktop {
namespace {

constexpr int kFirstDragFinger = 1;  // taps are finger 0
constexpr double kDragSeconds = 0.3;
constexpr double kPauseSeconds = 0.25;  // buttons ignore a second tap within this time
constexpr double kShortPatience = 1, kLongPatience = 30;

/// The numbers in the text; empty unless all words are numbers.
std::vector<double> numbersOf(const std::string& text)
{
    std::vector<double> numbers;
    std::istringstream words(text);
    for (double number; words >> number;) numbers.push_back(number);
    return words.eof() ? numbers : std::vector<double>();
}

bool canBeDone(std::string_view verb, const std::string& object)
{
    constexpr std::string_view kWithObject[] = {"tap", "try", "type", "shot", "event", "wait", "expect", "player"};
    if (verb != "type" && std::ranges::count(object, '"') % 2 != 0) return false;  // a caption isn't closed
    if (verb == "back" || verb == "list" || verb == "dismiss" || verb == "guided") return object.empty();
    if (verb == "drag") return numbersOf(object).size() == 4 || numbersOf(object).size() == 5;
    if (verb == "store") return Store::isAnswer(object);
    if (verb == "away") return numbersOf(object).size() == 1;
    return !object.empty() && std::ranges::count(kWithObject, verb) > 0;
}

/// Removes "within 120" from the end.
std::optional<double> takeLimit(std::string& object)
{
    constexpr std::string_view kWithin = " within ";
    const auto place = object.rfind(kWithin);
    const auto numbers = place == object.npos ? std::vector<double>() : numbersOf(object.substr(place + kWithin.size()));
    if (numbers.size() != 1) return {};
    object.erase(place);
    return numbers.front();
}

void pressBack()
{
    Input::key(Key::Back, true);
    Input::key(Key::Back, false);
}

/// Presses the arrow that unfolds the column with the button.
bool unfold(std::string_view button)
{
    for (Node* arrow : findAllShown("btn_fold")) {
        const Node* column = arrow->getParent();
        if (!column->getChild(button)) continue;
        if (wouldGetTouch(*arrow)) Input::tap(middleOf(*arrow));
        return true;
    }
    return false;
}

void listScreen()
{
    std::string names, texts;
    for (const Node* node : findAllTappable())
        names += format(" %s(%.0f,%.0f)", node->getName(), node->getPositionX(), node->getPositionY());
    for (const std::string& text : shownTexts()) texts += " \"" + text + "\"";
    std::printf("to tap:%s\ntexts:%s\n", names.c_str(), texts.c_str());
    std::fflush(stdout);
}

}  // namespace

bool Hand::read(const std::string& file)
{
    std::ifstream stream(file);
    if (!stream) {
        log::error("%s can't be read", file);
        return false;
    }
    std::ostringstream content;
    content << stream.rdbuf();
    return readLines(content.str());
}

bool Hand::readLines(std::string_view lines)
{
    int number = 0;
    for (const std::string& line : fields(lines, '\n')) {
        std::istringstream words(line);
        Deed deed{.line = ++number};
        if (!(words >> std::ws) || words.eof() || words.peek() == '#') continue;
        if (std::isdigit(words.peek())) words >> deed.time.emplace();
        words >> deed.verb >> std::ws;
        std::getline(words, deed.object);
        deed.object.erase(deed.object.find_last_not_of(" \r\t") + 1);
        const bool isImpatient = deed.verb == "expect" || deed.verb == "try";
        deed.patience = takeLimit(deed.object).value_or(deed.time && deed.verb == "tap" ? 0 : isImpatient ? kShortPatience : kLongPatience);
        if (!canBeDone(deed.verb, deed.object)) {
            log::error("can't do this: %s", line);
            return false;
        }
        if (deed.verb == "wait" && numbersOf(deed.object).size() == 1) deed.patience += toDouble(deed.object);
        isWalk_ = isWalk_ || !deed.time;
        deeds_.push_back(std::move(deed));
    }
    if (deeds_.empty()) {
        log::error("there is nothing to do");
        return false;
    }
    if (!isWalk_) std::ranges::stable_sort(deeds_, std::less(), &Deed::time);
    return true;
}

std::string Hand::getPlayer() const
{
    const auto deed = std::ranges::find(deeds_, "player", &Deed::verb);
    return deed == deeds_.end() ? "" : deed->object;
}

std::string Hand::getLine() const
{
    if (deeds_.empty()) return {};
    const Deed& deed = deeds_[std::min(done_, deeds_.size() - 1)];
    return format("line %d, %s %s", deed.line, deed.verb, deed.object);
}

void Hand::act(double time)
{
    now_ = time;
    moveFinger();
    if (!deeds_.empty()) lessons::leave();
    while (done_ < deeds_.size() && !hasEnded() && deeds_[done_].time.value_or(pausedUntil_) <= now_) {
        const Deed& deed = deeds_[done_];
        if (isKeptWaiting(deed)) return;
        began_ = began_.value_or(now_);
        const std::string hindrance = attempt(deed);
        if (!hindrance.empty() && now_ - *began_ < deed.patience * patienceFactor_) return;
        if (!hindrance.empty() && deed.verb != "try") {
            ++missed_;
            log::error("%s: %s", getLine(), hindrance);
            if (isWalk_) listScreen();
            if (isWalk_ && !shotFolder_.empty()) shoot("failed.png");
        }
        began_.reset();
        ++done_;
    }
}

bool Hand::isKeptWaiting(const Deed& deed)
{
    const bool looks = deed.verb == "player" || deed.verb == "expect" || (deed.verb == "wait" && numbersOf(deed.object).empty());
    const bool isLoading = patienceFactor_ > 1 && !looks && GameController::getInstance()->IsLoading();
    if (!isLoading) lastFree_ = now_;
    return isLoading && now_ - lastFree_ < kLongPatience;
}

std::string Hand::attempt(const Deed& deed)
{
    const std::string &verb = deed.verb, &object = deed.object;
    if (verb == "tap" || verb == "try") return tap(deed);
    if (verb == "wait" && numbersOf(object).size() == 1) return now_ - *began_ < toDouble(object) ? "the time is not up" : "";
    if (verb == "wait" || verb == "expect") return whyNot(object, server_);
    if (verb == "player") return enterStage();
    if (verb == "dismiss") return dismiss();
    if (verb == "away") return stayAway(toDouble(object));
    if (verb == "shot") return shoot(object);

    pause();
    if (verb == "drag") drag(object);
    if (verb == "back") pressBack();
    if (verb == "type") type(object);
    if (verb == "event") Events::send(object);
    if (verb == "store") Store::setAnswer(object);
    if (verb == "list") listScreen();
    if (verb == "guided") lessons::attend(true);
    return {};
}

std::string Hand::tap(const Deed& deed)
{
    Vec2 aim;
    if (const auto point = numbersOf(deed.object); point.size() == 2) {
        aim = {float(point[0]), float(point[1])};
    } else {
        const auto shown = findAllShown(deed.object);
        if (shown.empty()) {
            if (!unfold(deed.object)) return format("there is no %s to tap", deed.object);
            pause();
            return "its column is folded";
        }
        const auto node = std::ranges::find_if(shown, [&](Node* each) { return deed.time || wouldGetTouch(*each); });
        if (node == shown.end()) return scrollTo(*shown.front()) ? "it is out of sight" : "it is switched off, or covered";
        aim = middleOf(**node);
        const bool isMoving = std::exchange(lastAim_, aim) != aim;
        if (isMoving && !deed.time && now_ - *began_ < deed.patience / 10) return "it moves";
        if (!deed.time && Touch::isHasty()) return "a button that pays would ignore it";
    }
    Input::tap(aim);
    pause();
    return {};
}

std::string Hand::enterStage()
{
    pause();
    if (isSceneOpen(KorvoSceneController::Stage)) return {};
    if (lessons::areAttended() && isSceneOpen(KorvoSceneController::Prologue)) return {};
    pressThroughBoot();
    return "the stage is not reached";
}

std::string Hand::dismiss()
{
    pause();
    auto* root = UIController::getInstance();
    const bool isOpen = root->hasPopups(), isNextOnItsWay = !root->getQueue().isEmpty() && root->isStageBare();
    if (isOpen || isNextOnItsWay) lastPopup_ = now_;
    if (isOpen) pressBack();
    return now_ - std::max(lastPopup_, *began_) < kShortPatience * patienceFactor_ ? "a popup stays open" : "";
}

std::string Hand::stayAway(double seconds)
{
    if (leaveApp_) {
        leaveApp_(seconds);
        pause();
        return {};
    }
    if (!Clock::isDrivenByHand()) return "this needs --fast";
    Input::background();
    Director::step(0);
    Clock::advance(seconds);
    Input::foreground();
    Director::step(0);
    now_ += seconds;
    pause();
    return {};
}

std::string Hand::shoot(const std::string& name)
{
    if (!View::getContext()) return {};
    std::error_code ignored;  // saving reports it
    std::filesystem::create_directories(shotFolder_, ignored);
    if (!saveShot(std::filesystem::path(shotFolder_) / name)) ++missed_;
    return {};
}

void Hand::pause() { pausedUntil_ = now_ + kPauseSeconds; }

void Hand::drag(const std::string& points)
{
    const auto n = numbersOf(points);
    const Drag drag = {{float(n[0]), float(n[1])}, {float(n[2]), float(n[3])}, now_, n.size() > 4 ? std::max(n[4], 0.0) : kDragSeconds};
    Input::touchBegan(kFirstDragFinger + static_cast<int>(drags_.size()), drag.from);
    drags_.push_back(drag);
    pausedUntil_ += drag.length;
}

void Hand::moveFinger()
{
    for (std::size_t i = 0; i < drags_.size(); ++i) {
        const Drag& drag = drags_[i];
        if (drag.lifted) continue;
        const double share = drag.length > 0 ? std::min(1.0, (now_ - drag.start) / drag.length) : 1;
        const int finger = kFirstDragFinger + static_cast<int>(i);
        Input::touchMoved(finger, drag.from + (drag.to - drag.from) * float(share));
        if (share < 1) continue;
        Input::touchEnded(finger, drag.to);
        drags_[i].lifted = true;
    }
    if (std::ranges::all_of(drags_, [](const Drag& drag) { return drag.lifted; })) drags_.clear();
}

void pressThroughBoot()
{
    lessons::skipPrologue();
    for (const char* row : {"row_privacy", "row_service", "row_protocol"}) {
        const Node* agreement = findShown(row);
        if (agreement && !agreement->getChild("icon")->isVisible()) return Input::tap(middleOf(*agreement->getChild("btn_agree")));
    }
    for (const char* name : {"btn_later", "btn_login"}) {
        if (const Node* button = findShown(name)) return Input::tap(middleOf(*button));
    }
}

void type(std::string_view text)
{
    while (!text.empty()) {
        const std::size_t plain = std::min(text.find_first_of("\b\n"), text.size());
        if (plain > 0) Keyboard::getReader().typed(text.substr(0, plain));
        if (text.front() == '\b') Keyboard::getReader().deleted();
        if (text.front() == '\n') Keyboard::getReader().returned();
        text.remove_prefix(std::max<std::size_t>(plain, 1));
    }
}

bool saveShot(const std::string& file)
{
    Renderer::drawFrame();
    const Image picture = Renderer::capture();
    const bool saved = picture.width > 0 && picture.save(file);
    if (saved)
        log::info("saved %s", std::filesystem::absolute(file).string());
    else
        log::error("%s can't be saved", file);
    return saved;
}

}  // namespace desktop
