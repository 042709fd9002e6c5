#include "app/TimeEventManager.h"

#include "app/FeatureCalls.h"
#include "app/GameController.h"
#include "app/Reset.h"

#include <algorithm>

namespace {

// Never destroyed, because delegates in other singletons unregister while the program ends.
TimeEventManager* instance = nullptr;

const ResetAtRestart reset(Reset::Application, [] { TimeEventManager::getInstance()->dailyReset(); });

}  // namespace

TimeEventDelegate::~TimeEventDelegate()
{
    if (!instance) return;
    instance->removeDelegate(this);
    instance->removeBasicDelegate(this);
}

TimeEventManager* TimeEventManager::getInstance()
{
    if (!instance) instance = new TimeEventManager;
    return instance;
}

void TimeEventManager::setDelegate(TimeEventDelegate* delegate) { add(timed_, delegate); }

void TimeEventManager::setBasicDelegate(TimeEventDelegate* delegate) { add(basic_, delegate); }

void TimeEventManager::removeDelegate(TimeEventDelegate* delegate) { remove(timed_, delegate); }

void TimeEventManager::removeBasicDelegate(TimeEventDelegate* delegate) { remove(basic_, delegate); }

void TimeEventManager::add(Delegates& list, TimeEventDelegate* delegate)
{
    if (!delegate || std::ranges::find(list, delegate) != list.end()) return;
    list.push_back(delegate);
    listChanged_ = true;
}

void TimeEventManager::remove(Delegates& list, TimeEventDelegate* delegate)
{
    const auto place = std::ranges::find(list, delegate);
    if (place == list.end()) return;
    list.erase(place);
    listChanged_ = true;
}

void TimeEventManager::update(float seconds)
{
    const float speed = features::gameSpeed();
    if (!GameController::getInstance()->isPlayHeld()) pass(timed_, seconds * speed);
}

void TimeEventManager::basicUpdate(float seconds) { pass(basic_, seconds); }

void TimeEventManager::pass(const Delegates& list, float seconds)
{
    if (list.empty()) return;
    // A change made between two frames skips this pass, a change made by a delegate the rest of it.
    for (std::size_t i = 0; i < list.size() && !listChanged_; ++i) list[i]->timeUpdate(seconds);
    listChanged_ = false;
}

void TimeEventManager::reset()
{
    timed_.clear();
    basic_.clear();
    listChanged_ = false;
}
