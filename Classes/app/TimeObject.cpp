#include "app/TimeObject.h"

#include "app/FeatureCalls.h"
#include "app/TimeEventManager.h"

TimeObject::TimeObject() { TimeEventManager::getInstance()->setBasicDelegate(this); }

void TimeObject::restart() { elapsed_ = 0; }

void TimeObject::timeUpdate(float seconds)
{
    elapsed_ += seconds;
    if (elapsed_ < kInterval) return;
    features::countBuffsDown();
    elapsed_ = 0;
}
