#include "menu/UIMenuStateController.h"

#include "app/Texts.h"
#include "data/GameContentManager.h"

std::string UIMenuStateController::getMenuDisabledMessage(int contentId) const
{
    const auto* lock = GameContentManager::getInstance()->getContentLockedData(contentId);
    return lock ? descriptText(lock->DetailsText) : std::string();
}
