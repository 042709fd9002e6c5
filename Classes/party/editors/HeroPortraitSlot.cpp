/*
 * Draws one place of a party: a pedestal, the hero's animated figure and, after showElementTypeUI,
 * a plate with element, class and power. setData compares the new hero with the current one to
 * decide whether the figure must be rebuilt. While there is a plate, setHeroID moves the
 * StatManager registration along with the hero, and new power values arrive in updateCombatUI.
 */
#include "party/editors/HeroPortraitSlot.h"

#include "battle/characters/CharElementType.h"
#include "engine/skeleton/Skeleton.h"
#include "hero/model/Heroes.h"
#include "items/data/KorvoItemController.h"
#include "stats/StatManager.h"
#include "ui/Screen.h"

using namespace engine;
using Custom::UI;

namespace {

constexpr Size kSize{124, 146};
constexpr Vec2 kFeet{kSize.width / 2, 40};
constexpr Vec2 kAbovePedestal{kFeet.x, 76};
constexpr float kFigureScale = 0.55f;
constexpr std::string_view kFigure = "figure";
constexpr std::string_view kLitPedestal = "res/dev/ui/menu/basic/img/img_duiwu_buzheng_taizi01.png";
constexpr std::string_view kPedestal = "res/dev/ui/menu/basic/img/img_duiwu_buzheng_taizi02.png";

}  // namespace

bool HeroPortraitSlot::init()
{
    if (!CustomUI::init()) return false;
    setFitsPicture(false);
    setContentSize(kSize);
    setTouchEnabledByNotice(false);
    pedestal_ = ui::addPicture(this, kPedestal, {.at = ui::at(kFeet)});
    vacancy_ = ui::addPicture(this, "res/dev/ui/menu/party/img/icon_party_vacancy.png", {.at = ui::at(kAbovePedestal)});
    lock_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_locked_01.png", {.at = ui::at(kAbovePedestal), .name = "lock"});
    lock_->setVisible(false);
    return true;
}

void HeroPortraitSlot::showElementTypeUI()
{
    if (plate_) return;
    const int shown = heroId_;
    // Forgetting the hero makes the setData below treat him as new. Otherwise setHeroID would
    // return early and the slot would never register for his power.
    setHeroID(0);
    plate_ = ui::addPicture(this, "res/dev/ui/menu/party/img/img_duiwu_gerenzhanli_bj.png",
                            {.at = UIPoint::BottomCenter, .order = UIOrder::Topmost});
    badge_ = ui::add(plate_, CharElementType::create(), ui::at(UIPoint::Left, {13, 0}));
    badge_->setScale(0.6f);
    power_ = ui::addText(plate_, "", {.size = 18, .at = ui::at(UIPoint::Center, {12, 0}), .name = "lbl_hero_power"});
    setData(shown, position_);
}

void HeroPortraitSlot::setHeroID(int heroId)
{
    if (heroId == heroId_) return;
    auto* stats = StatManager::getInstance();
    // Has to run before heroId_ changes, because the old registration is removed by the old id.
    if (plate_) stats->removeUICombatDelegate(this, STAT::Category::Basic, heroId_);
    heroId_ = heroId;
    if (plate_) stats->addUICombatDelegate(this, STAT::Category::Basic, heroId_);
}

void HeroPortraitSlot::setData(int heroId, int position)
{
    // Compared before setHeroID, which overwrites the old id.
    const bool isNew = heroId != heroId_;
    setHeroID(heroId);
    position_ = position;

    const auto* hero = heroes::find(heroId);
    vacancy_->setVisible(!hero && !lock_->isVisible());
    if (plate_) plate_->setVisible(hero != nullptr);
    if (isNew) removeAnimation(kFigure);
    if (!hero) return;

    if (plate_) {
        badge_->setElementType(hero->BasicData->ELType, hero->BasicData->HeroClass);
        power_->setString(hero->BattlePower.toString());
    }
    // For the same hero only the plate is refreshed, so his idle animation runs on without a
    // restart.
    if (!isNew) return;
    setAnimation(hero->BasicData->Motion, kFigure);
    if (const auto* skin = KorvoItemController::getInstance()->getSkinData(heroId, hero->ItemSkinId)) setSkinAnimation(skin->Skin, kFigure);
    playAnimation("idle", true, kFigure);
    setScale(UI::ANIMATION, kFigureScale, kFigure);
    setPoint(UI::ANIMATION, kFigure, UIPoint::BottomCenter, {}, {0, kFeet.y});
}

void HeroPortraitSlot::setSelectedHero(int position) { pedestal_->setPicture(position == getTag() ? kLitPedestal : kPedestal); }

void HeroPortraitSlot::setLockedHero(bool locked)
{
    lock_->setVisible(locked);
    // The lock and the vacancy mark share one spot, so at most one shows. setData applies the same
    // rule from its side.
    vacancy_->setVisible(!locked && heroId_ == 0);
}

void HeroPortraitSlot::updateCombatUI(const FloatsInteger& power)
{
    // The label exists whenever this is called through the registration, as both begin with
    // showElementTypeUI.
    power_->setString(power.toString());
    powerChanged_(position_);
}
