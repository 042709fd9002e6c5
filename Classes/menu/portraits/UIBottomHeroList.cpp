#include "menu/portraits/UIBottomHeroList.h"

#include "app/GameEvents.h"
#include "battle/stage/PlayMode.h"
#include "foundation/VMHelper.h"
#include "items/data/UserResourceManager.h"
#include "league/core/PvPController.h"
#include "menu/portraits/HeroBuffArea.h"
#include "menu/portraits/UIBottomHero.h"
#include "party/FormationController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

constexpr float kMargin = 12;  // above and below the portraits

FormationController::Lineup getParty()
{
    const ModeType mode = PlayMode::getModeType();
    return mode == ModeType::BattleLeague ? PvPController::getInstance()->getFormationList(FormationType::Battle, PartyType::Attack)
                                          : FormationController::getInstance()->getLineup(mode, FormationType::Battle);
}

}  // namespace

// As on the field, the front position is on the right.
bool UIBottomHeroList::init()
{
    constexpr auto kPlaces = placesOf(FormationType::Battle);
    const Size size{UIController::getInstance()->getMenuUISize().width, UIBottomHero::kSide + 2 * kMargin};
    row_ = ui::addBox(this, size, {.shields = true, .at = ui::at({0, 0}, {0, 0})});
    ui::addPicture(row_, "res/local/sprite/scene/shade.png", {.size = size});

    const float cell = size.width / kPlaces.size();
    for (const int place : kPlaces) {
        auto* portrait = portraits_.emplace_back(UIBottomHero::create());
        portrait->setTag(place);
        portrait->setName(format("portrait_%d", place));
        const float left = (cell - portrait->getBottomHeroSize().width) / 2 + float(std::ssize(kPlaces) - place / 2) * cell;
        ui::add(row_, portrait, ui::at({left, kMargin}, {0, 0}));
    }

    listen(event::kHeroDeath, [this](const Payload& death) {
        const auto* values = death.as<const ValueMap>();
        if (auto* portrait = values ? findPortrait(VMHelper::getInt(*values, "HeroId")) : nullptr) portrait->deathHeroUI();
    });
    listen(CharEvent::kRespawnHeroes, [this](const Payload&) { respawnHeroSlots(); });
    listen(event::kUpdateHero, [this](const Payload&) { updateHeroSlots(); });
    return true;
}

void UIBottomHeroList::onEnter()
{
    respawnHeroSlots();
    UserResourceManager::getInstance()->addResDelegate(this);
}

void UIBottomHeroList::onExit() { UserResourceManager::getInstance()->removeResDelegate(this); }

UIBottomHero* UIBottomHeroList::findPortrait(int heroId) const
{
    const auto found = std::ranges::find(portraits_, heroId, &UIBottomHero::getHeroId);
    return heroId == 0 || found == portraits_.end() ? nullptr : *found;
}

void UIBottomHeroList::respawnHeroSlots()
{
    // Heroes may have changed places, so all portraits release their hero before any gets a new one.
    auto party = getParty();
    for (UIBottomHero* portrait : portraits_) portrait->resetUI();
    for (UIBottomHero* portrait : portraits_) portrait->setData(party[portrait->getTag()]);
}

void UIBottomHeroList::setData(int heroId)
{
    for (UIBottomHero* portrait : portraits_) {
        if (heroId == 0 || portrait->getHeroId() == heroId) portrait->updateHeroUI();
    }
}

void UIBottomHeroList::levelupHeroSlot(int heroId)
{
    if (auto* portrait = findPortrait(heroId)) portrait->levelupHeroUI();
}

void UIBottomHeroList::update(int itemId, int, FloatsInteger, FloatsInteger, bool)
{
    if (itemId == ItemId::Gold) updateHeroSlots();
}

void UIBottomHeroList::updateHeroSlots()
{
    for (UIBottomHero* portrait : portraits_) portrait->playLevelupBottomHeroAnim();
}

void UIBottomHeroList::setEnabledBottomHeroAnim(bool on)
{
    for (UIBottomHero* portrait : portraits_) portrait->setEnabledBottomHeroAnim(on);
}

void UIBottomHeroList::enterBoss(bool boss)
{
    for (UIBottomHero* portrait : portraits_) portrait->enterBoss(boss);
}

void UIBottomHeroList::changeBuffState(int state)
{
    for (UIBottomHero* portrait : portraits_) portrait->getBuffArea()->changeBuffState(state == 1);
}

void UIBottomHeroList::setEnableBuff(bool visible)
{
    for (UIBottomHero* portrait : portraits_) portrait->setEnableBuff(visible);
}

float UIBottomHeroList::getBottomHeight() const
{
    float buffs = 0;
    for (const UIBottomHero* portrait : portraits_) buffs = std::max(buffs, portrait->getBuffArea()->getContainerBuffHeight());
    return row_->getContentSize().height + buffs;
}
