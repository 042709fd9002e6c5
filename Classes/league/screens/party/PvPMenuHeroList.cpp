/*
 * Lists the owned heroes as cards for the place being edited. Each card's state is worked out
 * afresh from the controller's current lineup by entryOf(), so the list holds no party data of its
 * own. setData() filters, sorts and rebuilds the cards when the view, party or place changes.
 * changeHeroSlot() only refreshes the existing cards after an edit.
 */
#include "league/screens/party/PvPMenuHeroList.h"

#include "engine/ui/ScrollView.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/roster/HeroListSlot.h"
#include "party/PartyWidgets.h"
#include "ui/CustomActionManager.h"

#include <algorithm>

using namespace engine;
using DB::Struct::Hero::FormationData;
using Hero = DB::Struct::Hero::UserData;

namespace {

constexpr float kCardScale = 0.9f;
constexpr ui::Grid kGrid{4, {HeroListSlot::kSize.width * kCardScale, HeroListSlot::kSize.height* kCardScale}, {10, 10}, {14, 8}};

}  // namespace

bool PvPMenuHeroList::init(Size size, BMHeroDelegate* owner)
{
    owner_ = owner;
    setContentSize(size);
    grid_ = ui::addScroll(this, size);
    rule_ = ui::addText(this, "", {.size = 26, .color = ui::kCream, .at = ui::at(UIPoint::BottomCenter, {0, 20}), .name = "lbl_rule"});
    return true;
}

// Searches the fighters and then the supporters for the hero. The place goes into PositionId or
// SupportSlot depending on the half, and a hero found in neither comes back as idle.
FormationData PvPMenuHeroList::entryOf(int heroId) const
{
    for (const FormationType kind : {FormationType::Battle, FormationType::Support}) {
        for (const auto& [place, standing] : league::controller().getFormationList(kind, party_)) {
            if (standing != heroId) continue;
            FormationData entry;
            entry.HeroId = heroId;
            entry.ActiveState = kind == FormationType::Battle ? HeroState::Fighting : HeroState::Supporting;
            (kind == FormationType::Battle ? entry.PositionId : entry.SupportSlot) = place;
            return entry;
        }
    }
    FormationData idle;
    idle.HeroId = heroId;
    idle.ActiveState = HeroState::Idle;
    return idle;
}

void PvPMenuHeroList::setData(FormationType view, PartyType party, int place)
{
    // Leaving early keeps the scroll position and the order of the cards. An edit at the same
    // place therefore doesn't show through this method and needs changeHeroSlot().
    if (view == view_ && party == party_ && place == place_) return;
    view_ = view;
    party_ = party;
    place_ = place;

    // Only places on the battle board can demand a class; 0 lets in every owned hero.
    const int heroClass = view == FormationType::Battle ? heroClassAt(place) : 0;
    rule_->setString(heroClass == 0 ? "" : party::ruleOfPlace(place));
    auto heroes = KorvoHeroClassManager::getInstance()->getHeroesData();
    // The filter and the sort work on a local copy of the list, leaving the manager's own order as
    // it was.
    std::erase_if(heroes,
                  [&](const Hero* hero) { return !hero->isOwned() || (heroClass != 0 && hero->BasicData->HeroClass != heroClass); });
    // Sorts in descending order by place in the viewed half, then by grade, level and Sorting. Of
    // two heroes with equal places, one of grade 5 comes before one of grade 4, whatever their
    // levels.
    std::ranges::sort(heroes, std::greater(), [&](const Hero* hero) {
        const FormationData entry = entryOf(hero->HeroId);
        return std::tuple(view == FormationType::Battle ? entry.PositionId : entry.SupportSlot, hero->Grade, hero->Lv,
                          hero->BasicData->Sorting);
    });

    slots_.clear();
    grid_->removeAll();
    ui::setGrid(grid_, kGrid, int(heroes.size()));
    grid_->jumpToTop();
    for (const Hero* hero : heroes) {
        // The size is read before emplace_back() adds the card, so the first card gets grid index
        // 0.
        auto* card = slots_.emplace_back(ui::add(grid_, HeroListSlot::create(), ui::gridPlace(kGrid, int(slots_.size()))));
        const FormationData entry = entryOf(hero->HeroId);
        card->setName(format("btn_hero_%d", hero->HeroId));
        card->setScale(kCardScale);
        card->setHeroDelegate(owner_.get());
        if (view == FormationType::Support) card->showSupport();
        card->setData(&entry);
        card->runAction(CustomActionManager::createShowVAction(card->getPosition(), {card->getPosition().x, 0}, 0.1f, true));
    }
}

// Cards are neither sorted nor filtered again, so they don't move while the player is editing. The
// new places affect the order at the next rebuild.
void PvPMenuHeroList::changeHeroSlot()
{
    for (HeroListSlot* card : slots_) {
        const FormationData entry = entryOf(card->getHeroId());
        card->setData(&entry);
    }
}
