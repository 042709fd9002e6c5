#include "data/GameContentManager.h"

#include "app/Reset.h"
#include "battle/stage/StageController.h"
#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "menu/MenuIds.h"
#include "tutorial/TutorialManager.h"

using namespace DB::Struct;

namespace {

const ResetAtRestart reset(Reset::Managers, [] { GameContentManager::getInstance()->dailyReset(); });

constexpr int kBeginnerEvent = 41100001;

DB::GameContentDB& catalogue() { return DB::table<DB::GameContentDB>(); }

}  // namespace

ContentData* GameContentManager::getContentData(int contentId) const { return catalogue().getContent(contentId); }
ContentLockedData* GameContentManager::getContentLockedData(int contentId) const { return catalogue().getLock(contentId); }
void GameContentManager::setInitializeContent(int zone) { catalogue().openUpTo(zone); }
std::vector<ContentData*> GameContentManager::getContentReleaseList(int zone) { return catalogue().release(zone); }
ContentData* GameContentManager::getNextContentReleaseData(int zone) const { return catalogue().getNextRelease(zone); }

std::vector<EventContent::InfoData*> GameContentManager::getContentCompleteRewardList() const
{
    EventContent::InfoData* event = catalogue().getCompletion(kBeginnerEvent);
    if (!event || event->isComplete || TutorialManager::getInstance()->isTutorial(MainMenu::Shop)) return {};
    return {event};
}

void GameContentManager::setInitializeCartoon()
{
    if (!std::exchange(areCartoonsPending_, false)) return;

    const auto* highest = StageController::getInstance()->getHighStageData();
    engine::ValueMap parameters{{"Zone", highest ? highest->ZoneNum : 1}};
    DB::DataHelper::getInstance()->getUnitData(DB::UnitData::Cartoon)->setData("DB::Query::Cartoon::InitializeCartoon", &parameters);
}
