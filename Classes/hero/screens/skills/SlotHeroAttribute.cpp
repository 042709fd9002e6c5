/*
 * Shows an attribute whose rank is worked out from the hero's level at each setData(). create()
 * sets the size and builds the parts from it, and setData() resolves the stat, its type data and
 * the hero, hiding the slot if one is missing. The last attribute and rank are kept, so that a
 * refresh can tell growth from a switch to another attribute.
 */
#include "hero/screens/skills/SlotHeroAttribute.h"

#include "battle/characters/AnimComponent.h"
#include "data/DataHelper.h"
#include "foundation/FindComponent.h"
#include "hero/model/SkillDB.h"
#include "hero/screens/HeroViews.h"
#include "stats/StatManager.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr Color kNextColor{226, 188, 160};
constexpr Size kTargetIcon{24, 24};
constexpr float kIconMiddle = 44;
constexpr float kTextLeft = 78;
constexpr float kSideSpace = 18;
constexpr float kNextLine = 26;  // longer texts are shrunk
constexpr int kLevelsPerRank = 100;

}  // namespace

SlotHeroAttribute* SlotHeroAttribute::create(Size size)
{
    auto* slot = make<SlotHeroAttribute>();
    // The size must be set first, because createUI() computes its positions and text areas from
    // it.
    slot->setContentSize(size);
    slot->createUI();
    return slot;
}

void SlotHeroAttribute::createUI()
{
    const Size size = getContentSize();
    // The width left for both texts: a slot 300 wide leaves 300 - 78 - 18 = 204, of which the
    // bonus gets 81.6 and the next level 122.4.
    const float room = size.width - kTextLeft - kSideSpace;
    icon_ = ui::add(this, Sprite::create(), ui::at({kIconMiddle, size.height / 2 + 7}));
    target_ = ui::add(this, Sprite::create(), ui::at({kIconMiddle - 22, size.height / 2 + 20}));
    rank_ = ui::addText(this, "", {.size = 17, .bold = true, .at = ui::at({kIconMiddle, size.height / 2 - 21}), .name = "lbl_rank"});
    bonus_ = ui::addText(this, "",
                         {.size = 22,
                          .area = {room * 0.4f, size.height},
                          .align = AlignX::Left,
                          .alignY = AlignY::Center,
                          .at = ui::at(UIPoint::Left, {kTextLeft, 0}),
                          .name = "lbl_bonus"});
    next_ = ui::addText(this, "",
                        {.size = 18,
                         .color = kNextColor,
                         .area = {room * 0.6f, kNextLine},
                         .align = AlignX::Right,
                         .alignY = AlignY::Center,
                         .at = ui::at(UIPoint::Right, {-kSideSpace, 0}),
                         .name = "lbl_next_rank"});
    ui::onTap(this, [this] { showTooltip(); }, {.sound = ui::Sound::None});
}

void SlotHeroAttribute::setData(const Attribute* attribute)
{
    // Stores the new attribute and tells whether it was already shown. Another hero's attribute is
    // a different one, so its rank doesn't count as a change.
    const bool isSame = std::exchange(attribute_, attribute) == attribute;
    const auto* stat = attribute ? heroes::firstStatOf(attribute->StatGroupGrouping) : nullptr;
    const auto* hero = stat && stat->TypeData ? heroes::find(attribute->HeroId) : nullptr;
    setVisible(hero != nullptr);
    if (!hero) return;

    const int level = attribute->getLevel(hero->Lv);
    // The exchange stands first in the condition so that the new rank is stored even when the
    // attribute is different. In the other order, the next refresh would compare with an outdated
    // rank and flash without reason.
    if (std::exchange(level_, level) != level && isSame) playAnimation();

    const auto* target = DB::table<DB::SkillDB>().getTypeData(attribute->Target);
    icon_->setPicture(stat->TypeData->Icon);
    // The target's icon is optional, and its absence doesn't hide the rest of the slot.
    target_->setVisible(target != nullptr);
    if (target) target_->setPicture(target->Icon);
    ui::scaleToFit(target_, kTargetIcon);
    rank_->setString(format("%s.%d", text("ui_0026"), level));
    bonus_->setString(text("data_0004_04", format("%.1f", StatManager::convertStatValue(stat->StatType, stat->getRate(level), false))));
    // Ranks are 100 hero levels apart: rank 2 with a ReqLevel of 10 gives 2 * 100 + 10 = 210.
    // Beyond the hero's top level the text is left empty.
    const int nextRankLevel = level * kLevelsPerRank + attribute->ReqLevel;
    next_->setString(nextRankLevel <= DB::Struct::Hero::kTopLevel ? text("data_0094", nextRankLevel) : "");
}

// Dereferences the stored attribute, so setData() must have been given one before.
void SlotHeroAttribute::showTooltip() const { heroes::showAttributeTooltip(*attribute_, level_); }

void SlotHeroAttribute::playAnimation()
{
    // The component and its skeleton are set up at the first flash, so slots that never grow don't
    // load them. The completion handler is attached once and serves later flashes too.
    if (!flash_) {
        flash_ = FindComponent::find<AnimComponent>(this, "AnimComponent");
        Skeleton* skeleton = flash_->loadSpine("res/local/spine/ui/slot_unlock_skill_info/", "");
        if (skeleton) skeleton->onComplete([this](const Playback&) { flash_->stopAinimation(); });
    }
    flash_->playAnimation("create", false);
}
