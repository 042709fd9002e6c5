#include "menu/UIMenuStateController.h"

#include "app/Reset.h"
#include "app/Texts.h"
#include "data/GameContentManager.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { UIMenuStateController::getInstance()->dailyReset(); });

}  // namespace

std::string UIMenuStateController::getMenuDisabledMessage(int contentId) const
{
    const auto* lock = GameContentManager::getInstance()->getContentLockedData(contentId);
    return lock ? descriptText(lock->DetailsText) : std::string();
}
