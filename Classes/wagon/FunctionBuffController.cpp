#include "wagon/FunctionBuffController.h"

#include "app/Reset.h"
#include "app/TimeObject.h"
#include "engine/core/Pending.h"

namespace {

std::unique_ptr<FunctionBuffController> instance;

const ResetAtRestart reset(Reset::Managers, [] { FunctionBuffController::getInstance()->dailyReset(); });

}  // namespace

FunctionBuffController::FunctionBuffController() : timer_(std::make_unique<TimeObject>()) {}
FunctionBuffController::~FunctionBuffController() = default;

FunctionBuffController* FunctionBuffController::getInstance()
{
    if (!instance) instance = std::make_unique<FunctionBuffController>();
    return instance.get();
}

void FunctionBuffController::deleteInstance() { instance.reset(); }

float FunctionBuffController::getGameSpeed() const
{
    PENDING("the speed of the running mode and of the game-speed buff");
    return 1;
}

void FunctionBuffController::timeCurrent(float) { PENDING("the buffs themselves"); }

void FunctionBuffController::reloadDelegates() { PENDING("the displays of the buffs"); }

void FunctionBuffController::dailyReset()
{
    // Buffs go on being counted down after a restart.
    timer_ = std::make_unique<TimeObject>();
}
