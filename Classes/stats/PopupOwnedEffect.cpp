/*
 * Builds a popup with two sections, one for the stats raised by owned effects and one for the
 * income rates. ownedEffects and incomeBonuses each join a table, which decides what is listed,
 * with the values of a manager, and return finished Effect records. addSection adds a heading and
 * has addEffect make a row of each record. The values are read once in createUI, and nothing here
 * refreshes them while the popup is open.
 */
#include "stats/PopupOwnedEffect.h"

#include "data/DataHelper.h"
#include "engine/ui/ListView.h"
#include "stats/CollectStatDB.h"
#include "stats/CollectStatManager.h"
#include "stats/OwnedStatDB.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "ui/UIController.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr Size kBox{600, 900};
constexpr Size kList{530, 780};
constexpr Size kHeading{kList.width, 60};
constexpr Size kRow{kList.width, 50};
constexpr Size kName{300, 44};
constexpr float kSideSpace = 16;
constexpr float kNameLeft = 70;

struct Effect {
    std::string icon;
    std::string name;
    std::string details;
    FloatsInteger rate;
};

/// Every stat that an owned effect can raise, including those where the player has no bonus yet.
std::vector<Effect> ownedEffects()
{
    // Keyed by the full stat type, so the rows come out in that order, and types that differ only
    // in their hundreds stay apart. The first loop enters each type with zero, the second adds the
    // player's values.
    std::map<int, FloatsInteger> sums;
    for (const auto* effect : DB::table<DB::OwnedStatDB>().all()) {
        for (const auto* row : DB::table<DB::StatDB>().getStatList(effect->StatGroupGrouping)) sums.try_emplace(row->StatType);
    }
    // The totals already contain the single owned effects, so adding those too would count them
    // twice. Totals of different effects can share a stat: 300 from one and 200 from another show
    // as 500.
    for (const auto& [id, total] : StatManager::getInstance()->findContainerMap(STAT::Group::Item, STAT::Category::OwnedTotal)) {
        for (const StatClass* stat : total->getStatList()) sums[stat->getStatType()] += stat->getStatValue();
    }

    std::vector<Effect> effects;
    for (const auto& [statType, sum] : sums) {
        // A stat type without display data has no icon or name to show and is left out.
        if (const auto* type = StatManager::getStatUIData(statType))
            effects.push_back({type->Icon, dbText(type->StatName), descriptText(type->DetailsText), sum});
    }
    return effects;
}

std::vector<Effect> incomeBonuses()
{
    std::vector<Effect> effects;
    for (const auto* type : DB::table<DB::CollectStatDB>().getTypes()) {
        // A type without a bonus gives 0 and is still listed.
        const int rate = CollectStatManager::getInstance()->getStatRate(type->Id);
        effects.push_back({type->Icon, dbText(type->Name), descriptText(type->DetailsText), rate});
    }
    return effects;
}

void addEffect(ListView* list, const Effect& effect, bool isShaded)
{
    auto* row = StatSlot::create();
    list->addChild(row);
    row->setContentSize(kRow);
    row->setSideSpace(kSideSpace);
    row->setBlackLayout2(isShaded);
    row->setSpriteFrame(effect.icon);
    row->setString(text("data_0006_10", StatManager::convertStrStatValue(0, effect.rate, false)));
    row->setFontColor(effect.rate.isZero() ? ui::kFaint : ui::kGain);
    ui::addText(row, effect.name,
                {.area = kName,
                 .align = AlignX::Left,
                 .alignY = AlignY::Center,
                 .at = ui::at(UIPoint::Left, {kNameLeft, 0}),
                 .order = int(Custom::UI::TEXT)});

    // Holds its own copy of the effect, because a tap comes long after the list of effects is
    // gone.
    const auto explain = [effect] {
        UIController::getInstance()->createTooltip(effect.icon, Custom::Source::Frame, effect.name, effect.details);
    };
    ui::onTap(row, explain, {.inList = true});
    // The row doesn't keep touches to itself, so a drag that starts on it can still reach the
    // list.
    row->setSwallowTouches(false);
}

void addSection(ListView* list, std::string_view title, const std::vector<Effect>& effects)
{
    auto* heading = Layout::create(kHeading);
    list->addChild(heading);
    ui::addText(heading, title, {.size = 26, .color = ui::kGold, .bold = true, .at = ui::at(UIPoint::Left, {kSideSpace, -4})});
    // Shading alternates from the first row and starts anew in each section.
    for (std::size_t i = 0; i < effects.size(); ++i) addEffect(list, effects[i], i % 2 == 0);
}

const PopupClass<PopupOwnedEffect> popupClass("PopupOwnedEffect");

}  // namespace

PopupOwnedEffect::PopupOwnedEffect() : PopupInterface({.box = kBox}) {}

void PopupOwnedEffect::createUI()
{
    reloadBasicPopupUI(text("ui_owned_effect_title"));
    createCloseButton2();

    // Starting 44 above the bottom, the list ends at 824 and leaves 76 of the box's 900 for the
    // title.
    auto* list = ui::addList(getBox(), kList, {.at = ui::at(UIPoint::BottomCenter, {0, 44}), .name = "list_effects"});
    addSection(list, text("ui_owned_effect_heroes"), ownedEffects());
    addSection(list, text("ui_owned_effect_income"), incomeBonuses());
}
