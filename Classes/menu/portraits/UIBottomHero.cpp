#include "menu/portraits/UIBottomHero.h"

#include "app/GameController.h"
#include "app/PlayerPrefs.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharElementType.h"
#include "battle/characters/HeroSkillSlot.h"
#include "battle/stage/PlayMode.h"
#include "battle/stage/StageController.h"
#include "engine/skeleton/Skeleton.h"
#include "foundation/KorvoObjectController.h"
#include "hero/model/Heroes.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "items/data/UserResourceManager.h"
#include "menu/UIBottomMenuComponent.h"
#include "menu/UIMenuStateController.h"
#include "menu/portraits/HeroBuffArea.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr std::string_view kUsedSkill = "AnimUsedSkill";
constexpr std::string_view kLevelHint = "AnimEnabledLv";
constexpr float kRim = 6;

}  // namespace

bool UIBottomHero::init()
{
    if (!CustomUI::init()) return false;
    setButton("res/dev/ui/common/base/img/img_bg_slot_portrait.png");
    setSize(UI::BUTTON, {kSide, kSide});
    setAnimation("res/local/spine/ui/btn_stage_hero_levelup/", kUsedSkill);
    setAnimation("res/local/spine/ui/btn_stage_hero_IncreaseLevel/", kLevelHint);
    picture_ = ui::add(this, Sprite::create());
    level_ = ui::addText(this, "", {.size = 22, .bold = true, .at = ui::at(UIPoint::TopCenter, {0, 8}), .order = int(UI::TEXT)});

    badge_ = ui::add(this, CharElementType::create(), ui::at({-8, -4}), int(UI::ANIMATION));
    badge_->setName("heroElementType");
    badge_->setUIAnchor({0, 0});
    badge_->setScale(0.85f);

    skill_ = ui::add(this, HeroSkillSlot::create(), ui::at({getBottomHeroSize().width, 0}, {1, 0}), UIOrder::Topmost);
    skill_->setName("heroSkillSlot");
    skill_->setUsedSkillCallback([this](float) { playHeroUsedSkillAnim(); });

    buffs_ = ui::add(this, HeroBuffArea::create(kSide), ui::at({5, kSide + HeroBuffArea::kGap}, {0, 0}), UIOrder::Topmost);
    ui::onTap(this, [this] { PlayerPrefs::getInstance()->getForKey("auto.skill", true) ? openMenu() : useSkill(); });
    return true;
}

DB::Struct::Hero::UserData* UIBottomHero::getHero() const { return heroes::find(heroId_); }

CharObject* UIBottomHero::getFighter() const
{
    return heroId_ == 0 ? nullptr : KorvoObjectController::getInstance()->findCharID(IdentityType::Hero, heroId_);
}

// ---- What it shows

void UIBottomHero::resetUI()
{
    dead_ = false;
    buffs_->follow(nullptr);
    showHint(0);
    stopAnimation(kUsedSkill, true);
}

void UIBottomHero::setData(int heroId)
{
    resetUI();
    heroId_ = heroId;
    const auto* hero = getHero();
    if (!hero) heroId_ = 0;
    for (Node* part : std::initializer_list<Node*>{picture_, level_, badge_}) part->setVisible(hero != nullptr);
    setEnableBuff(GameController::getInstance()->getGameSpecState() == GameSpecState::Normal);
    skill_->setSkillUI(heroId_);
    if (!hero) return;

    const std::string icon = UserResourceManager::getInstance()->getItemIconPath(ItemCategory::Hero, heroId_);
    picture_->setPicture(Custom::resolvePicture(this, icon, Custom::Source::File));
    ui::scaleToFit(picture_, {kSide - 2 * kRim, kSide - 2 * kRim});
    ui::setGray(picture_, false);
    badge_->setElementType(hero->BasicData->ELType, hero->BasicData->HeroClass);
    levelupHeroUI();
    playLevelupBottomHeroAnim();
    if (const CharObject* fighter = getFighter()) buffs_->follow(fighter->getBattleStat());
}

void UIBottomHero::updateHeroUI() { dead_ ? levelupHeroUI() : setData(heroId_); }

void UIBottomHero::levelupHeroUI()
{
    if (const auto* hero = getHero()) level_->setString(text("data_0001", hero->Lv));
}

void UIBottomHero::deathHeroUI()
{
    resetUI();
    dead_ = true;
    ui::setGray(picture_, true);
    skill_->deathSkillSlot(true);
}

void UIBottomHero::setEnableBuff(bool visible) { buffs_->setVisible(visible && heroId_ != 0); }

void UIBottomHero::setEnabledBottomHeroAnim(bool on)
{
    hintEnabled_ = on;
    playLevelupBottomHeroAnim();
}

void UIBottomHero::playLevelupBottomHeroAnim()
{
    showHint(hintEnabled_ && getFighter() ? KorvoHeroClassManager::getInstance()->getHeroEnabledLvUpCnt(heroId_) : 0);
}

void UIBottomHero::showHint(int levels)
{
    if (std::exchange(hintedLevels_, levels) == levels) return;
    if (levels > 0)
        playAnimation(format("lv_%d", levels), true, kLevelHint);
    else
        stopAnimation(kLevelHint, true);
}

void UIBottomHero::playHeroUsedSkillAnim() { playAnimation("hero_useskill", false, kUsedSkill); }

// ---- Taps

void UIBottomHero::useSkill()
{
    if (heroId_ == 0 || dead_) return;
    const bool canUse = skill_->isReadySkill() && KorvoObjectController::getInstance()->getCharSpawnCount(IdentityType::Mob) > 0;
    ui::play(ui::Sound::Tap);
    if (!hasActions()) runAction(canUse ? CustomActionManager::createUpDownAction() : CustomActionManager::createLeftRightAction());
    if (canUse) skill_->onTouchSkillSlot();
}

void UIBottomHero::openMenu()
{
    auto* menus = UIBottomMenuComponent::find();
    const bool isAmongWaves = PlayMode::getModeType() == ModeType::Stage && !StageController::getInstance()->isStageBoss() &&
                              UIController::getInstance()->getMenuMode() == UIController::StageMode;
    if (!menus || !isAmongWaves || !UIMenuStateController::getInstance()->isMenuState(MainMenu::HeroList)) return;
    if (auto* hero = getHero())
        menus->setBottomMenu(MainMenu::Hero, hero);
    else if (!boss_)
        menus->setBottomMenu(MainMenu::Party);
}
