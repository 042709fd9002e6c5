#include "purchase/IAPController.h"

#include "engine/host/Host.h"

IAPController* IAPController::getInstance()
{
    static IAPController instance;
    return &instance;
}

void IAPController::initIAP() { engine::Host::call(engine::Host::Billing, "initIAP"); }
