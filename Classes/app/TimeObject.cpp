#include "app/TimeObject.h"

#include "app/TimeEventManager.h"

TimeObject::TimeObject(float interval, engine::Callback<void()> tick) : interval_(interval), tick_(std::move(tick))
{
    TimeEventManager::getInstance()->setBasicDelegate(this);
}

void TimeObject::timeUpdate(float seconds)
{
    elapsed_ += seconds;
    if (elapsed_ < interval_) return;
    tick_();
    restart();
}
