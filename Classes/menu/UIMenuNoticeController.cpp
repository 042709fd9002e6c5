#include "menu/UIMenuNoticeController.h"

#include "app/Reset.h"
#include "battle/stage/StageController.h"
#include "data/GameContentManager.h"
#include "engine/scene/Events.h"
#include "foundation/VMHelper.h"
#include "menu/MenuMemory.h"
#include "menu/UIMenuStateController.h"
#include "net/V2SM.h"
#include "party/FormationStatManager.h"

using namespace engine;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { UIMenuNoticeController::getInstance()->dailyReset(); });

void mark(std::set<int>& marks, int contentId, bool on)
{
    if (on)
        marks.insert(contentId);
    else
        marks.erase(contentId);
}

UINoticeState stateOf(int contentId, bool on)
{
    return on && UIMenuStateController::getInstance()->isMenuState(contentId) ? UINoticeState::Show : UINoticeState::Confirm;
}

}  // namespace

void UIMenuNoticeController::setNotice(int contentId, bool on)
{
    const bool isThere = MainMenu::buttonOf(MenuMemory::getBottomMenu()) == MainMenu::HeroList;
    if (on && contentId == MainMenu::HeroList && isThere) return;
    mark(dots_, contentId, on);
    delegates_.tell([&](UINoticeDelegate& delegate) {
        if (delegate.getNoticeContentId() == contentId) delegate.onState(stateOf(contentId, on));
    });
}

void UIMenuNoticeController::setContentNotice(int contentId, bool on)
{
    mark(arrows_, contentId, on);
    delegates_.tell([&](UINoticeDelegate& delegate) {
        if (delegate.getNoticeContentId() == contentId) delegate.onContentState(stateOf(contentId, on));
    });
}

void UIMenuNoticeController::addNoticeDelegate(UINoticeDelegate* delegate)
{
    if (!delegate) return;
    delegates_.add(delegate);
    delegate->onState(stateOf(delegate->getNoticeContentId(), isNotice(delegate->getNoticeContentId())));
}

void UIMenuNoticeController::send10077()
{
    V2SM::getInstance()->send(GameServer::V2Type::ErlHttp, {{"Id", 10077}, {"not_dispatch_event", true}});
}

void UIMenuNoticeController::handle10077(const ValueList& marks)
{
    constexpr int kQuests = 1, kMail = 3, kOn = 2;
    for (const Value& entry : marks) {
        const int id = VMHelper::getInt(entry.getMap(), "Id");
        const bool on = VMHelper::getInt(entry.getMap(), "State") == kOn;
        if (id == kQuests) setNotice(int(SideMenu::Quest), on);
        if (id == kMail) setNotice(int(SideMenu::Mail), on);
    }
}

void UIMenuNoticeController::showGameContentNotice()
{
    const auto* highest = StageController::getInstance()->getHighStageData();
    const int zone = highest ? highest->ZoneNum : 1;
    auto* states = UIMenuStateController::getInstance();
    for (const auto* content : GameContentManager::getInstance()->getContentReleaseList(zone)) {
        if (content->lockedData->AutoRelease == 1) {
            states->releaseUserContent(content);
            states->releaseUserContentMenu(content->ContentId);
        } else {
            addGameContentNoticeMap(content->ContentId);
        }
    }

    Events::send(MenuEvent::ContentsReleased, GameContentManager::getInstance()->getNextContentReleaseData(zone));
}

void UIMenuNoticeController::addGameContentNoticeMap(int contentId)
{
    if (auto* content = GameContentManager::getInstance()->getContentData(contentId)) waitingContents_.emplace(contentId, content);
}

void UIMenuNoticeController::removeGameContentNoticeMap(int contentId)
{
    const auto waiting = waitingContents_.extract(contentId);
    if (!waiting) return;
    auto* states = UIMenuStateController::getInstance();
    states->releaseUserContent(waiting.mapped());
    const int entry = prepareWayTo(contentId);
    states->releaseUserContentMenu(entry);
    setContentNotice(entry, true);
}

/// Returns the menu entry that leads to the content, and makes it open there.
int UIMenuNoticeController::prepareWayTo(int contentId)
{
    const auto within = [contentId](int first, int last) { return contentId >= first && contentId <= last; };

    if (within(MainMenu::Hero, SubMenu::HeroEquipment)) {
        MenuMemory::setSubMenuContent(MainMenu::HeroList, contentId);
        MenuMemory::setPendingTarget(MainMenu::HeroList, contentId);
        return MainMenu::HeroList;
    }
    if (contentId == SubMenu::PartyBuff) {
        MenuMemory::setSubMenuContent(MainMenu::Party, contentId);
        return MainMenu::Party;
    }
    if (within(SubMenu::PartyArtifact, SubMenu::PartyArtifact + 9)) {
        MenuMemory::setSubMenuContent(MainMenu::Party, SubMenu::PartyArtifact);
        return MainMenu::Party;
    }
    if (within(SubMenu::PartySupport, SubMenu::PartySupport + 4)) {
        setNotice(SubMenu::PartySupport, true);
        return MainMenu::Party;
    }
    if (contentId == SubMenu::PartyFormation) {
        MenuMemory::setSubMenuContent(MainMenu::Party, SubMenu::PartyFormation);
        FormationStatManager::getInstance()->setActiveFormationStat(nullptr, true);
        return MainMenu::Party;
    }
    if (within(30000, MainMenu::DailyDungeon) || contentId == MainMenu::Tower) {
        MenuMemory::setPendingTarget(MainMenu::DungeonList, contentId);
        return MainMenu::DungeonList;
    }
    if (within(90901001, 90901007)) {  // the story's cartoons
        for (const int id : {contentId, int(SubMenu::Cartoons), int(SideMenu::Setting)}) setNotice(id, true);
    }
    return contentId;
}

void UIMenuNoticeController::dailyReset()
{
    delegates_.clear();
    dots_.clear();
    arrows_.clear();
    waitingContents_.clear();
}
