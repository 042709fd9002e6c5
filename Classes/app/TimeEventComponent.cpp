#include "app/TimeEventComponent.h"

#include "app/GameController.h"
#include "app/PlayerPrefs.h"
#include "app/TimeEventManager.h"
#include "battle/stage/PlayCounters.h"
#include "foundation/FindComponent.h"

namespace {

const ComponentClass<TimeEventComponent> componentClass("TimeEventComponent");

}  // namespace

bool TimeEventComponent::init()
{
    setName("TimeEventComponent");
    return Component::init();
}

void TimeEventComponent::onAdd()
{
    playing_ = false;
    playTime_ = PlayerPrefs::getInstance()->getForKey(PlayCounters::kPlayTime, 0.f);
    TimeEventManager::getInstance()->setBasicDelegate(this);
}

void TimeEventComponent::onRemove() { TimeEventManager::getInstance()->removeBasicDelegate(this); }

void TimeEventComponent::timeUpdate(float seconds)
{
    if (playing_ && !GameController::getInstance()->isPlayHeld()) playTime_ += seconds;
}

void TimeEventComponent::resetPlayTime()
{
    playTime_ = 0;
    savePlayTime();
}

void TimeEventComponent::savePlayTime() { PlayerPrefs::getInstance()->setForKey(PlayCounters::kPlayTime, playTime_); }
