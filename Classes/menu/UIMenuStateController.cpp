/*
 * Holds a locked flag for each content id it has been given and passes changes on to the delegates
 * showing that id. An id without an entry counts as usable. Both release methods go through
 * setMenuState(), which stores the flag, then tells the delegates, then announces an unlock.
 */
#include "menu/UIMenuStateController.h"

#include "app/Reset.h"
#include "app/Texts.h"
#include "data/GameContentManager.h"
#include "engine/scene/Events.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"

namespace {

const ResetAtRestart reset(Reset::Managers, [] { UIMenuStateController::getInstance()->dailyReset(); });

}  // namespace

bool UIMenuStateController::isMenuState(int contentId) const
{
    const auto state = locked_.find(contentId);
    return state == locked_.end() || !state->second;
}

std::string UIMenuStateController::getMenuDisabledMessage(int contentId) const
{
    // Asked before the lock data, because a waiting content needs a touch on its notice, so its
    // unlock condition would be the wrong hint.
    const auto& waiting = UIMenuNoticeController::getInstance()->getGameContentNoticeMap();
    if (waiting.contains(contentId)) return text("ui_new_content_waits");
    const auto* lock = GameContentManager::getInstance()->getContentLockedData(contentId);
    return lock ? descriptText(lock->DetailsText) : std::string();
}

void UIMenuStateController::setMenuState(int contentId, bool locked)
{
    // The flag is stored before the delegates are told, because tell() reads it back through
    // isMenuState(). A new id starts as false, so opening an id for the first time sends no event;
    // only a change from true to false does.
    const bool wasLocked = std::exchange(locked_[contentId], locked);
    delegates_.tell([&](UIMenuDelegate& delegate) {
        if (delegate.getMenuContentId() == contentId) tell(delegate);
    });
    if (wasLocked && !locked) engine::Events::send(MenuEvent::Unlocked, contentId);
}

void UIMenuStateController::initUserContent(int zone) { GameContentManager::getInstance()->setInitializeContent(zone); }

void UIMenuStateController::releaseUserContent(const DB::Struct::ContentData* content)
{
    // Only setMenuState() adds entries, so an id it has never been given is skipped here.
    if (content && content->lockedData && locked_.contains(content->ContentId))
        setMenuState(content->ContentId, content->lockedData->InitalizeLocked != 0);
}

void UIMenuStateController::releaseUserContentMenu(int contentId)
{
    if (locked_.contains(contentId)) setMenuState(contentId, false);
}

void UIMenuStateController::addUIMenuDelegate(UIMenuDelegate* delegate)
{
    delegates_.add(delegate);
    if (delegate) tell(*delegate);
}

void UIMenuStateController::tell(UIMenuDelegate& delegate) const
{
    delegate.onMenuState(isMenuState(delegate.getMenuContentId()) ? UIMenuState::Usable : UIMenuState::Locked);
}

void UIMenuStateController::dailyReset()
{
    // With no entries left, every id counts as usable until setMenuState() is called again, and
    // widgets have to register anew.
    delegates_.clear();
    locked_.clear();
}
