/*
 * Shows log messages as lines of text above every scene. add(), change() and clearEntries() only
 * edit the lists under the mutex and leave the labels alone; update() does all work on labels,
 * under the same mutex. It creates the missing ones at the bottom, pushes earlier lines up, and
 * takes away lines that are too old or too many. A message is shared with the caller of add(), who
 * can pass it to change() later.
 */
#include "app/ScreenLog.h"

#include "engine/core/Clock.h"
#include "engine/scene/Director.h"
#include "engine/scene/View.h"
#include "engine/storage/Config.h"
#include "engine/text/Label.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr std::size_t kLongest = 8190;
constexpr std::size_t kMostLines = 31;
constexpr float kLeft = 3;
constexpr float kBottom = 0.2f;  // in fractions of the window's width
constexpr float kOutline = 3;

Color colorOf(int level)
{
    switch (level) {
        case ScreenLog::Error:
            return Color::red;
        case ScreenLog::Warning:
            return Color::orange;
        case ScreenLog::Notice:
            return Color::yellow;
        case ScreenLog::Good:
            return Color::green;
        case ScreenLog::Faint:
            return Color::gray;
        default:
            return Color::white;
    }
}

}  // namespace

ScreenLog* ScreenLog::getInstance()
{
    // The director owns it and draws it above every scene.
    if (auto* log = dynamic_cast<ScreenLog*>(Director::getOverlay())) return log;
    // init() registers the new log as the overlay, so the next call finds it and doesn't make a
    // second one.
    return make<ScreenLog>();
}

bool ScreenLog::init()
{
    if (!Layer::init()) return false;
    timeout_ = float(Config::getInt("screenlog.timeout", int(timeout_)));
    startUpdates();
    Director::setOverlay(this);
    return true;
}

ScreenLog::Message ScreenLog::add(int level, std::string text)
{
    // Levels are bits tested against the mask. A message that is filtered out gives null, which
    // change() accepts, since it finds no such entry in the list.
    if ((level & levelMask_) == 0) return nullptr;
    auto message = std::make_shared<screenLogMessage>();
    message->level = level;
    message->text = text.substr(0, kLongest);
    message->changedAt = Clock::now();

    const std::lock_guard lock(mutex_);
    messages_.push_back(message);
    return message;
}

void ScreenLog::change(const Message& message, std::string text)
{
    const std::lock_guard lock(mutex_);
    // The caller may still hold a message whose line has gone; changing it then has no effect. For
    // a line still listed, the new time restarts its timeout.
    if (std::ranges::find(messages_, message) == messages_.end()) return;
    message->text = text.substr(0, kLongest);
    message->changedAt = Clock::now();
    message->dirty = true;
}

void ScreenLog::clearEntries()
{
    const std::lock_guard lock(mutex_);
    // The messages are only moved to removed_ here; their labels are taken off the screen by
    // removeOldLines() at the next update.
    removed_.insert(removed_.end(), messages_.begin(), messages_.end());
    messages_.clear();
}

void ScreenLog::setFontFile(std::string_view name, float size)
{
    font_ = name;
    fontSize_ = size;
}

void ScreenLog::update(float)
{
    const std::lock_guard lock(mutex_);
    for (std::size_t i = 0; i < messages_.size(); ++i) {
        // A new label starts at the bottom, so the i messages before it move up one step. Of three
        // new lines in one update, the first ends two steps up.
        if (checkLabel(*messages_[i])) moveLabelsUp(i);
    }
    removeOldLines();
}

// Returns true only if a label was created. A changed text keeps its label and place, so the other
// lines needn't move.
bool ScreenLog::checkLabel(screenLogMessage& message)
{
    if (!message.dirty) return false;
    message.dirty = false;
    if (!message.label) {
        createLabel(message);
        return true;
    }
    message.label->setString(message.text);
    return false;
}

void ScreenLog::createLabel(screenLogMessage& message)
{
    auto* label = Label::create(message.text, fontSize_, font_);
    label->setAlignment(AlignX::Left, AlignY::Top);
    label->setAnchorPoint({0, 0});
    label->setOutline(Color::black, kOutline);
    label->setTextColor(colorOf(message.level));
    label->setPosition(kLeft, View::getVisible().width * kBottom);
    addChild(label);
    message.label = label;
}

void ScreenLog::moveLabelsUp(std::size_t count)
{
    // A window 1000 high gives a step of 19.
    const float step = View::getVisible().height / 50 - 1;
    for (std::size_t i = 0; i < count; ++i) {
        if (auto& label = messages_[i]->label) label->setPositionY(label->getPositionY() + step);
    }
}

void ScreenLog::removeOldLines()
{
    const auto now = Clock::now();
    // Taking the smaller number first keeps the unsigned difference from wrapping below zero. With
    // 40 messages the surplus is 9, with 20 it is 0.
    const auto surplus = messages_.size() - std::min(messages_.size(), kMostLines);
    std::size_t place = 0;
    std::erase_if(messages_, [&](const Message& message) {
        // New messages are appended, so the first places are the oldest. The place is counted on
        // the left of the "or" so that it advances for every message. The clock's difference is
        // divided by 1e9 to compare it with the timeout in seconds.
        const bool old = place++ < surplus || double(now - message->changedAt) / 1e9 > double(timeout_);
        if (old) removed_.push_back(message);
        return old;
    });
    for (const auto& message : removed_) {
        if (message->label) message->label->remove();
        message->label = nullptr;  // the message itself may be released on another thread
    }
    removed_.clear();
}
