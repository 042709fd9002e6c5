/*
 * Shows a hero's card with a row of attribute icons on it and a strip of skills below. createUI()
 * builds the empty card and strip, and setBasicData() then fills them, so it has to run after
 * createUI(). The card needs just the hero's BasicData, while the attributes and skills also need
 * the UserData found through heroes::find().
 */
#include "hero/popups/PopupHeroBasicInfo.h"

#include "data/DataHelper.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/SkillDB.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/skills/HeroPassiveSlot.h"
#include "hero/screens/skills/PassiveTrack.h"
#include "items/screens/ItemInfoPanel.h"
#include "stats/StatDB.h"

using namespace engine;
using namespace DB::Struct;

namespace {

constexpr Vec2 kBoxPlace{0, 110};
constexpr Vec2 kStripPlace{0, -280};
constexpr Size kStrip{680, 150};
constexpr Vec2 kFirstAttribute{284, 420};
constexpr Size kAttribute{54, 54};
constexpr float kAttributeGap = 10;

}  // namespace

PopupHeroBasicInfo::PopupHeroBasicInfo() : PopupInterface({.sheets = {heroes::kHeroSheet}, .dimming = 0.85f}) {}

void PopupHeroBasicInfo::createUI()
{
    panel_ = ItemInfoPanel::create();
    ui::add(addBox(kBoxPicture, panel_->getContentSize(), ui::at(UIPoint::Center, kBoxPlace)), panel_);
    letBoxClose();

    strip_ = ui::addBox(getArea(), kStrip, {.shields = true, .at = ui::at(UIPoint::Center, kStripPlace)});
    ui::addPicture(strip_, "res/dev/ui/common/base/img/img_bg_box_02.png", {.size = kStrip, .border = 20});
    ui::addText(strip_, text("ui_0005_40"), {.size = 32, .at = ui::at(UIPoint::OnTop, {0, 28})});
}

void PopupHeroBasicInfo::setAction()
{
    show(ShowPopupType::Normal);
    ui::play(ui::Sound::ItemOpen);
}

// The category is ignored. An id without a hero leaves the popup as it is.
void PopupHeroBasicInfo::setBasicData(int, int heroId)
{
    if (const auto* hero = heroes::find(heroId)) setBasicData(hero->BasicData);
}

// Each call adds further slots and another scroll view without removing earlier ones, which is why
// the data can be set only once.
void PopupHeroBasicInfo::setBasicData(const Payload& row)
{
    const auto* kind = row.as<Hero::BasicData>();
    // Covers a payload of another type and a call before createUI() has made the card.
    if (!kind || !panel_) return;
    panel_->setHero(*kind);

    const auto* hero = heroes::find(kind->Id);
    // Without this record the card stays filled, but there are no attributes or skills.
    if (!hero) return;
    setAttributeSlots(*hero);
    setSkillSlots(*hero);
}

void PopupHeroBasicInfo::setAttributeSlots(const Hero::UserData& hero)
{
    Vec2 place = kFirstAttribute;
    for (const auto* attribute : hero.Attributes) {
        const auto* stat = heroes::firstStatOf(attribute->StatGroupGrouping);
        // Skipped before the place moves on, so an attribute without a usable stat leaves no gap
        // in the row.
        if (!stat || !stat->TypeData) continue;

        auto* slot = ui::addBox(panel_, kAttribute, {.at = ui::at(place), .name = format("attribute_%d", attribute->AttributeSlotNum)});
        ui::addPicture(slot, "res/dev/ui/common/base/img/img_zhujiemjueseshuchuxinxi_di.png", {.fit = kAttribute});
        ui::addPicture(slot, stat->TypeData->Icon, {.fit = kAttribute * 0.7f});
        // The target's icon is smaller and sits near the top left corner, over the stat's icon.
        if (const auto* target = DB::table<DB::SkillDB>().getTypeData(attribute->Target))
            ui::addPicture(slot, target->Icon, {.fit = kAttribute * 0.45f, .at = ui::atShare({0.15f, 0.85f})});
        // The rank is worked out now, not at the tap, and is at least 1, so an attribute at level
        // 0 is explained as rank 1. The lambda keeps the pointer, so the attribute must outlive
        // the slot.
        ui::onTap(slot, [attribute, rank = std::max(attribute->getLevel(hero.Lv), 1)] { heroes::showAttributeTooltip(*attribute, rank); });
        // One step is 54 + 10 = 64, so the slots start at x 284, 348, 412 and so on.
        place.x += kAttribute.width + kAttributeGap;
    }
}

void PopupHeroBasicInfo::setSkillSlots(const Hero::UserData& hero)
{
    auto* view = ui::addScroll(strip_, {kStrip.width - 20, kStrip.height}, {.sideways = true});

    PassiveTrack track;
    track.createIn(view);
    track.show(hero);
    // The track is local to this call, so its slots are adjusted here: they serve to explain the
    // skills, not to change them.
    for (const auto& [grade, slot] : track.getSlots()) {
        slot->setSimpleUI(true);
        slot->setExplainsOnly(true);
    }
    // The strip opens at its left end, but at its right end for a hero of the top grade.
    hero.Grade < Hero::kTopGrade ? view->jumpToLeft() : view->jumpToRight();
}
