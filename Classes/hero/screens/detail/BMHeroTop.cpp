#include "hero/screens/detail/BMHeroTop.h"

#include "battle/characters/AnimComponent.h"
#include "data/DataHelper.h"
#include "engine/action/Actions.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ScrollView.h"
#include "foundation/FindComponent.h"
#include "hero/model/HeroDB.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/UICharBattlePower.h"
#include "items/screens/SlotGradeStat.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UIMenuStateController.h"
#include "stats/StatManager.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/UIHelper.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

constexpr Size kIllustration{297, 92};
constexpr int kStatsInSight = 5;
constexpr float kFigureScale = 0.8f;

}  // namespace

BMHeroTop* BMHeroTop::find() { return dynamic_cast<BMHeroTop*>(UIController::getInstance()->getSavedNode()); }

bool BMHeroTop::init()
{
    loadLayout("res/dev/csb/popup/hero/HeroBaseInfo.csb", this);
    badge_ = heroes::addBadge(part("ph_hero_type"));
    light_ = ui::add(part("ph_anim"), UIAnimPanel::create(), {}, -1);
    light_->loadAnimation("res/local/spine/ui/hero_level_up/");
    auto* list = part<ScrollView>("list_stats");
    stats_.attach(list, list->getContentSize().height / kStatsInSight, 18, [this](bool moreAbove, bool moreBelow) {
        part<CheckBox>("cb_list_arrow_up")->setSelected(moreAbove);
        part<CheckBox>("cb_list_arrow_down")->setSelected(moreBelow);
    });

    onTap("btn_right", [] { Events::send(HeroEvent::Stepped, true); }, {.lock = false});
    onTap("btn_left", [] { Events::send(HeroEvent::Stepped, false); }, {.lock = false});
    onTap("btn_fashion", [this] { showSkins(); });
    onTap("btn_card", [this] {
        if (const auto* hero = heroes::find(heroId_))
            heroes::showStatTooltip(StatManager::getStatUIData(SlotGradeStat::Hero + hero->Grade));
    });
    listen(HeroEvent::StatsChanged, [this](const Payload&) { reloadStats(); });
    return true;
}

void BMHeroTop::onEnter() { UIController::getInstance()->setSavedNode(this); }

void BMHeroTop::onExit()
{
    stopFollowing();
    if (find() == this) UIController::getInstance()->setSavedNode(nullptr);
    UICharBattlePower::dismiss();
}

void BMHeroTop::setHeroID(int heroId)
{
    KorvoHeroClass* hero = KorvoHeroClassManager::getInstance()->getHeroClass(heroId);
    if (!hero || heroId == heroId_) return;
    stopFollowing();
    UICharBattlePower::dismiss();
    heroId_ = heroId;
    hero->addSetStatDelegate(this);
    StatManager::getInstance()->addUICombatDelegate(this, STAT::Category::Basic, heroId);
    keepBattlePower();
    reloadUI();
}

void BMHeroTop::stopFollowing()
{
    if (auto* hero = KorvoHeroClassManager::getInstance()->getHeroClass(heroId_)) hero->removeSetStatDelegate(this);
    StatManager::getInstance()->removeUICombatDelegate(this, STAT::Category::Basic, heroId_);
}

void BMHeroTop::reloadUI()
{
    const auto* hero = heroes::find(heroId_);
    if (!hero) return;
    heroes::showBadge(badge_, *hero);
    setPartPicture("img_hero", Custom::resolvePicture(this, hero->BasicData->HeroIllustRes, Custom::Source::File));
    part("img_hero")->setContentSize(kIllustration);
    writeText("lbl_name", dbText(hero->BasicData->HeroName), {.bold = true});
    updateGradeUI(hero->Grade);
    showHeroAnimation();
    reloadStats();
}

void BMHeroTop::updateLevelUI(int level) { writeText("lbl_lv", format("Lv.%d", level)); }

void BMHeroTop::updateGradeUI(int grade)
{
    setPartPicture("info_bg", format("res/dev/ui/menu/hero/img/img_grade_bg_%d.png", grade));
    heroes::showStars(part("ph_grade"), grade);
    if (const auto* badge = StatManager::getStatUIData(SlotGradeStat::Hero + grade)) setPartPicture("icon_card", badge->Icon);
}

void BMHeroTop::showHeroAnimation()
{
    const auto* hero = heroes::find(heroId_);
    isCheering_ = false;
    if (hero) heroes::showFigure(part("ph_anim"), *hero, DB::table<DB::HeroDB>().getHeroSkinData(heroId_), kFigureScale);
}

void BMHeroTop::celebrateLevel()
{
    light_->playAnimation("create", false);
    Node* level = part("lbl_lv");
    level->stopActions();
    level->setScale(1);
    level->runAction(sequence({scaleTo(0.07f, 1.4f), scaleTo(0.16f, 1)}));

    // Fast taps don't interrupt a cheer.
    Skeleton* figure = FindComponent::find<AnimComponent>(part("ph_anim"), "AnimComponent")->getAnimation();
    if (!figure || isCheering_ || !figure->play("home", false)) return;
    isCheering_ = true;
    figure->onComplete(ifAlive(this, [this, figure](const Playback& played) {
        if (played.animation != "home") return;
        isCheering_ = false;
        figure->play("idle", true);
    }));
}

void BMHeroTop::reloadStats()
{
    const auto* hero = heroes::find(heroId_);
    if (!hero) return;
    updateLevelUI(hero->Lv);
    writeText("lbl_zhanli", hero->BattlePower.toString(), {.bold = true});
    stats_.show(heroId_);
    UIHelper::setNotice(part("btn_fashion"), UIMenuNoticeController::getInstance()->isNotice(HeroNotice::newSkin(heroId_)));
}

void BMHeroTop::markBattlePower()
{
    if (auto* open = find()) open->keepBattlePower();
}

void BMHeroTop::keepBattlePower()
{
    if (const auto* hero = heroes::find(heroId_)) previousPower_ = shownPower_ = hero->BattlePower;
}

void BMHeroTop::updateCombatUI(const FloatsInteger& power)
{
    part<Text>("lbl_zhanli")->setString(power.toString());
    if (std::exchange(shownPower_, power) == power) return;
    // A piece was replaced with an equal one, so the loss shown when it was taken off is void.
    if (power == previousPower_) return UICharBattlePower::dismiss();
    UICharBattlePower::show(power, power - previousPower_);
}

void BMHeroTop::showSkins()
{
    // The wardrobe is in the equipment tab, and is unlocked with it.
    const auto* states = UIMenuStateController::getInstance();
    if (!states->isMenuState(SubMenu::HeroEquipment))
        return SimpleNotification::showNoti(states->getMenuDisabledMessage(SubMenu::HeroEquipment));

    UIMenuNoticeController::getInstance()->setNotice(HeroNotice::newSkin(heroId_), false);
    UIHelper::setNotice(part("btn_fashion"), false);
    const ValueMap data{{"ContentId", int(SubMenu::HeroEquipment)}};
    if (screen_) screen_->reloadUI(&data);
}
