#include "desktop/Hand.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Events.h"
#include "engine/scene/Input.h"
#include "engine/scene/Keyboard.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

using namespace engine;

namespace desktop {
namespace {

constexpr int kFirstDragFinger = 1;  // taps are finger 0
constexpr double kDragSeconds = 0.3;

/// The one that is drawn last: a popup's button goes before the one it covers.
Node* findBelow(Node* start, std::string_view name)
{
    if (!start || !start->isVisible()) return nullptr;
    const auto& children = start->getDrawnChildren();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (Node* found = findBelow(*child, name)) return found;
    }
    return start->getName() == name ? start : nullptr;
}

std::vector<double> numbersOf(const std::string& text)
{
    std::vector<double> numbers;
    std::istringstream words(text);
    for (double number; words >> number;) numbers.push_back(number);
    return numbers;
}

bool canBeDone(std::string_view verb, const std::string& object)
{
    if (verb == "back") return object.empty();
    if (verb == "drag") return numbersOf(object).size() == 4 || numbersOf(object).size() == 5;
    return !object.empty() && (verb == "tap" || verb == "type" || verb == "shot" || verb == "event");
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
    for (const std::string& line : fields(lines, '\n')) {
        std::istringstream words(line);
        Deed deed;
        if (!(words >> std::ws) || words.eof() || words.peek() == '#') continue;
        words >> deed.time >> deed.verb >> std::ws;
        std::getline(words, deed.object);
        deed.object.erase(deed.object.find_last_not_of(" \r\t") + 1);
        if (!canBeDone(deed.verb, deed.object)) {
            log::error("can't do this: %s", line);
            return false;
        }
        deeds_.push_back(std::move(deed));
    }
    std::ranges::stable_sort(deeds_, std::less(), &Deed::time);
    return true;
}

void Hand::act(double time)
{
    moveFinger(time);
    while (done_ < deeds_.size() && deeds_[done_].time <= time) perform(deeds_[done_++]);
}

void Hand::perform(const Deed& deed)
{
    if (deed.verb == "tap") {
        tap(deed.object);
    } else if (deed.verb == "drag") {
        const auto n = numbersOf(deed.object);
        const Drag drag = {
            {float(n[0]), float(n[1])}, {float(n[2]), float(n[3])}, deed.time, n.size() > 4 ? std::max(n[4], 0.0) : kDragSeconds};
        Input::touchBegan(kFirstDragFinger + static_cast<int>(drags_.size()), drag.from);
        drags_.push_back(drag);
    } else if (deed.verb == "back") {
        Input::key(Key::Back, true);
        Input::key(Key::Back, false);
    } else if (deed.verb == "type") {
        type(deed.object);
    } else if (deed.verb == "shot") {
        if (!saveShot(deed.object)) ++missed_;
    } else if (deed.verb == "event") {
        Events::send(deed.object);
    }
}

void Hand::tap(const std::string& place)
{
    const auto point = numbersOf(place);
    if (point.size() == 2) return Input::tap({float(point[0]), float(point[1])});

    if (const Node* widget = findShown(place)) return Input::tap(middleOf(*widget));
    ++missed_;
    log::error("there is no %s to tap", place);
}

void Hand::moveFinger(double time)
{
    for (std::size_t i = 0; i < drags_.size(); ++i) {
        const Drag& drag = drags_[i];
        if (drag.lifted) continue;
        const double share = drag.length > 0 ? std::min(1.0, (time - drag.start) / drag.length) : 1;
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
    for (const char* row : {"row_privacy", "row_service", "row_protocol"}) {
        const Node* agreement = findShown(row);
        if (agreement && !agreement->getChild("icon")->isVisible()) return Input::tap(middleOf(*agreement->getChild("btn_agree")));
    }
    for (const char* name : {"btn_later", "btn_login"}) {
        if (const Node* button = findShown(name)) return Input::tap(middleOf(*button));
    }
}

Node* findShown(std::string_view name) { return findBelow(Director::getScene(), name); }

Vec2 middleOf(const Node& node)
{
    const Size size = node.getContentSize();
    return node.toWorld({size.width / 2, size.height / 2});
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
    const Image picture = Renderer::capture();
    const bool saved = picture.width > 0 && picture.save(file);
    if (saved)
        log::info("saved %s", std::filesystem::absolute(file).string());
    else
        log::error("%s can't be saved", file);
    return saved;
}

}  // namespace desktop
