#include "app/TimeObject.h"

#include "app/TimeEventManager.h"
#include "wagon/FunctionBuffController.h"

TimeObject::TimeObject() { TimeEventManager::getInstance()->setBasicDelegate(this); }

void TimeObject::restart() { elapsed_ = 0; }

void TimeObject::timeUpdate(float seconds)
{
    elapsed_ += seconds;
    if (elapsed_ < kInterval) return;
    FunctionBuffController::getInstance()->timeCurrent();
    elapsed_ = 0;
}
