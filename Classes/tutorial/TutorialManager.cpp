/*
 * Keeps the tutorials by content id and decides how each is shown: as a finger guide run by
 * UserGuideController, as a story, or not at all. Stories, tips and cartoons go through play(),
 * which puts a node on the menu and remembers it for the back button; its end handler forgets it
 * and goes on to the reward or the caller's callback. Rewards are requested from the server.
 * addData() has to fill the map beforehand, since an unknown content has no tutorial due.
 */
#include "tutorial/TutorialManager.h"

#include "app/EventLogManager.h"
#include "app/Reset.h"
#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "items/screens/PopupRewardItem.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuStateController.h"
#include "net/V2Type.h"
#include "scenes/KorvoSceneController.h"
#include "tutorial/guide/UserGuideController.h"
#include "tutorial/story/LayerStillCut.h"
#include "tutorial/story/TutorialAnimation.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "wagon/WagonController.h"

using GameServer::V2Type;

namespace {

// The reset replaces the whole manager with a fresh one, so the tutorials must be added again and
// the stage's guides may be offered once more.
const ResetAtRestart reset(Reset::Managers, [] { TutorialManager::getInstance()->dailyReset(); });

constexpr int kFirstGuide = 1;
constexpr int kWagon = WagonController::kContentId;

// These point at the live screen; all others are stories.
constexpr int kFingerGuides[] = {
    kFirstGuide,        MainMenu::HeroList,     SubMenu::HeroLevel,      SubMenu::HeroSkill,    SubMenu::HeroEquipment, SubMenu::HeroSkin,
    SubMenu::PartyBuff, SubMenu::PartyArtifact, SubMenu::PartyFormation, MainMenu::BossDungeon, MainMenu::RelicDungeon, kWagon,
    MainMenu::Shop,
};

// Indexed by LogKind, so the order has to match Trigger, Skip, Finish.
constexpr std::string_view kLogEvents[] = {"act_newbie_trigger", "act_newbie_skip", "act_newbie_finish"};
constexpr int kAlwaysLogged[] = {kFirstGuide, MainMenu::HeroList, SubMenu::HeroLevel, SubMenu::HeroEquipment, SubMenu::PartyBuff};
constexpr int kLoggedUnlessSkipped[] = {
    SubMenu::HeroSkill,        SubMenu::PartyArtifact, MainMenu::BossDungeon, MainMenu::RelicDungeon,
    MainMenu::TreasureDungeon, MainMenu::DailyDungeon, MainMenu::Shop,        MainMenu::BattleLeague,
};

bool isAmong(int contentId, std::span<const int> ids) { return std::ranges::count(ids, contentId) > 0; }

}  // namespace

TutorialManager::Tutorial* TutorialManager::getData(int contentId) const
{
    const auto entry = tutorials_.find(contentId);
    return entry == tutorials_.end() ? nullptr : entry->second;
}

std::vector<TutorialManager::Tutorial*> TutorialManager::getDataList() const
{
    std::vector<Tutorial*> list;
    for (const auto& [contentId, tutorial] : tutorials_) list.push_back(tutorial);
    return list;
}

bool TutorialManager::checkTestScene() { return KorvoSceneController::getInstance()->getPlaySceneType() == KorvoSceneController::Test; }

bool TutorialManager::isTutorial(int contentId) const
{
    const Tutorial* tutorial = getData(contentId);
    return tutorial && !tutorial->isComplete && !checkTestScene();
}

// --- Showing

void TutorialManager::showTutorial(int contentId, Done done)
{
    Tutorial* tutorial = getData(contentId);
    // isTutorial() is false for an unknown id, which keeps the null tutorial from being read. The
    // AnimRes check applies to finger guides too: without a value there, they aren't shown either.
    if (!isTutorial(contentId) || tutorial->AnimRes.empty() || tutorial->AnimRes == "none") return done(kNotShown);

    if (isAmong(contentId, kFingerGuides)) return UserGuideController::getInstance()->guide(contentId, std::move(done));

    // A screen and its tab may both have a tutorial. The story stays due for the next visit.
    if (UIController::getInstance()->findPopup("PopupUserGuide")) return done(kNotShown);

    auto* player = TutorialAnimation::create();
    player->m_playKind = TutorialAnimation::Tutorial;
    player->setData(tutorial);
    // The claim waits for the end of the story, so one that is cut off before its callback runs
    // stays due.
    player->setCallbackHandler([this, contentId, done] {
        runningAnimation_ = nullptr;
        rewardTutorial(contentId, done);
    });
    play(player);
}

void TutorialManager::checkTutorial()
{
    for (const int guide : {kFirstGuide, kWagon}) {
        if (!isTutorial(guide) || !UIMenuStateController::getInstance()->isMenuState(guide)) continue;
        // The insertion comes after the checks, so a guide that isn't due yet keeps its chance.
        // From here on it counts as offered, even if showTutorial() later declines it.
        if (!offeredGuides_.insert(guide).second) continue;
        // The guide is started when the queue reaches this entry, and the conditions may have
        // changed by then; showTutorial() checks again whether it is due. The queue gets the
        // guide's popup, if one is open.
        UIController::getInstance()->getQueue().add(engine::format("guide %d", guide), [this, guide] {
            showTutorial(guide);
            return UIController::getInstance()->findPopup("PopupUserGuide");
        });
    }
}

void TutorialManager::showTip(int contentId)
{
    auto* tip = DB::table<DB::GameContentDB>().getTip(contentId);
    // A completed tip still plays, as completion is checked just for the reward.
    if (!tip || checkTestScene()) return;

    auto* player = TutorialAnimation::create();
    player->m_playKind = TutorialAnimation::Tip;
    player->setEnabledSkip(false);
    player->setData(tip);
    player->setCallbackHandler([this, contentId] {
        runningAnimation_ = nullptr;
        // The tip is looked up again by its id instead of keeping the pointer while the story
        // runs; rewardTip() accepts null.
        rewardTip(DB::table<DB::GameContentDB>().getTip(contentId));
    });
    play(player);
}

void TutorialManager::showCartoon(DB::Struct::CartoonData* cartoon, CartoonEnded ended)
{
    auto* player = LayerStillCut::create();
    player->m_cartoonData = cartoon;
    playCartoon(player, std::move(ended));
}

void TutorialManager::showCartoon(DB::Struct::ContentData* content, CartoonEnded ended)
{
    auto* player = LayerStillCut::create();
    player->m_contentData = content;
    playCartoon(player, std::move(ended));
}

void TutorialManager::playCartoon(LayerStillCut* player, CartoonEnded ended)
{
    player->m_endHandler = [this, ended](LayerStillCut* played) {
        runningAnimation_ = nullptr;
        ended(played);
    };
    play(player);
}

void TutorialManager::play(engine::Node* player)
{
    player->setName("TutorialAnimation");
    // Set before the node is added, so its end handler can't clear the reference too early. The
    // reference is weak: the menu holds the node, not the manager.
    runningAnimation_ = player;
    UIController::getInstance()->addMenuUI(player, UIOrder::Tutorial);
}

bool TutorialManager::setRunningAnimationBackButton()
{
    if (!runningAnimation_ || !runningAnimation_->isOnScene()) return false;
    // The cast to a reference throws if the node is no InterfacePopup, so a new kind of player
    // passed to play() must derive from it. closeBack() runs the end handler, so skipping a story
    // claims its reward as well.
    dynamic_cast<InterfacePopup&>(*runningAnimation_.get()).closeBack(true);
    return true;
}

// --- Rewards

void TutorialManager::rewardTutorial(int contentId, Done done)
{
    // Checked anew because the tutorial may have been completed since it was shown; then nothing
    // is requested and done gets kNotShown.
    if (!isTutorial(contentId)) return done(kNotShown);

    ui::request(nullptr, V2Type::DoUserTutorial, {{"ContentTutorialId", getData(contentId)->Id}},
                [contentId, done](const ServerAnswer& answer) {
                    // A failed request passes the server's code on at once, without a log entry or
                    // popup. After a success, done gets 0 when the popup has closed.
                    if (answer != 0) return done(answer);
                    sendTutorialEventLog(contentId, Finish);
                    showTutorialRewardPopup(answer.rewards.take(), [done] { done(0); });
                });
}

void TutorialManager::showTutorialRewardPopup(const RewardList& rewards, engine::Callback<void()> closed)
{
    auto* popup = PopupCreator::createRewardPopup(rewards);
    // With no popup to wait for, the callback runs directly, otherwise done would never be called.
    if (!popup) return closed();
    popup->onExitEvent(std::move(closed));
}

void TutorialManager::rewardTip(const DB::Struct::TipContentData* tip)
{
    if (tip && !tip->isComplete && !checkTestScene()) ui::request(nullptr, V2Type::DoUserTip, {{"ContentTipId", tip->Id}});
}

void TutorialManager::sendTutorialEventLog(int contentId, LogKind kind)
{
    // Contents in neither list are not logged. HeroSkill, from the second list, logs Finish as
    // "act_newbie_finish" but drops Skip, while HeroList logs both.
    if (!isAmong(contentId, kAlwaysLogged) && (kind == Skip || !isAmong(contentId, kLoggedUnlessSkipped))) return;
    logDeed(kLogEvents[kind], {{"newbie", contentId}});
}
