#include "ui/popups/InterfacePopup.h"

#include "ui/UIController.h"

void InterfacePopup::enabledBackButton(bool on) { UIController::getInstance()->enabledBackButton(on ? 1 : -1); }
