#include "hero/screens/roster/BMHeroList.h"

#include "engine/ui/ScrollView.h"
#include "foundation/VMHelper.h"
#include "hero/model/HeroEvents.h"
#include "hero/screens/roster/HeroListSlot.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "party/FormationController.h"
#include "ui/CustomActionManager.h"
#include "ui/UIController.h"

using namespace engine;
using DB::Struct::Hero::UserData;

namespace {

constexpr int kColumns = 4;
constexpr float kGap = 6;
constexpr float kViewShare = 0.96f;

constexpr std::pair<int, ModeType> kModesOfMenus[] = {
    {MainMenu::BossDungeon, ModeType::BossDungeon},
    {MainMenu::RelicDungeon, ModeType::RelicDungeon},
    {MainMenu::DailyDungeon, ModeType::DailyDungeon},
    {MainMenu::Tower, ModeType::Tower},
};

ModeType shownMode()
{
    if (UIController::getInstance()->findPopup("PopupWorldBoss")) return ModeType::WorldBoss;
    for (const auto& [menu, mode] : kModesOfMenus) {
        if (menu == BottomMenuController::getInstance()->getBottomMenu()) return mode;
    }
    return ModeType::Stage;
}

}  // namespace

bool BMHeroList::init()
{
    view_ = ui::addScroll(this, {}, {.name = "list_heroes"});
    listen(HeroEvent::Updated, [this](const Payload& data) {
        const auto* hero = data.as<const UserData>();
        for (HeroListSlot* card : cards_) {
            if (hero && card->getHeroId() == hero->HeroId) card->reloadUI();
        }
    });
    return true;
}

void BMHeroList::setContentSize(Size size) { view_->setContentSize(size * kViewShare); }

void BMHeroList::setHeroDelegate(BMHeroDelegate* delegate)
{
    delegate_ = delegate;
    for (HeroListSlot* card : cards_) card->setHeroDelegate(delegate);
}

void BMHeroList::setData(const ValueMap& data)
{
    const Place place{VMHelper::getInt(data, "PositionId"), VMHelper::getInt(data, "HeroFormationType"),
                      VMHelper::getInt(data, "PartyType", 0)};
    const bool isSame = place_ && place.position == place_->position && place.formationType == place_->formationType &&
                        (!VMHelper::isInt(data, "PartyType") || place.partyType == place_->partyType);
    if (isSame) return;
    place_ = place;
    reloadUI();
}

void BMHeroList::reloadUI()
{
    if (!place_) return;
    resetSlots();
    const ModeType mode = shownMode();
    const bool forBattle = place_->formationType == int(FormationType::Battle);
    const bool showsGradeUps = UIMenuStateController::getInstance()->isMenuState(SubMenu::HeroSkill);
    const bool inHeroMenu = BottomMenuController::getInstance()->getBottomMenu() == MainMenu::HeroList;

    const auto entries = FormationController::getInstance()->getHeroes(mode, forBattle ? FormationType::Battle : FormationType::Support,
                                                                       forBattle ? heroClassAt(place_->position) : 0, !isRoster_);
    for (const auto& entry : entries) {
        const bool fightsOnStage = mode == ModeType::Stage && !forBattle && entry.PositionId != 0;
        if (entry.HeroId == 0 || fightsOnStage) continue;
        HeroListSlot* card = addCard(entry.HeroId);
        card->setOpenUpgradeMenu(showsGradeUps);
        card->setShowContentHeroList(isRoster_);
        if (place_->formationType == int(FormationType::Support)) card->showSupport();
        card->setData(&entry);
        if (inHeroMenu) card->setHeroNewNotice();
    }
    arrangeCards();
}

void BMHeroList::setHeroList(const std::vector<UserData*>& heroes)
{
    resetSlots();
    for (UserData* hero : heroes) {
        if (hero && hero->HeroId != 0) addCard(hero->HeroId)->setData(hero);
    }
    arrangeCards();
}

void BMHeroList::resetSlots()
{
    cards_.clear();
    view_->removeAll();
}

HeroListSlot* BMHeroList::addCard(int heroId)
{
    auto* card = cards_.emplace_back(HeroListSlot::create());
    view_->addChild(card, 0, format("hero_%d", heroId));
    card->setTag(heroId);
    card->setHeroDelegate(delegate_.get());
    return card;
}

void BMHeroList::arrangeCards()
{
    const float spare = view_->getContentSize().width - kGap - kColumns * HeroListSlot::kSize.width;
    const ui::Grid grid{kColumns, HeroListSlot::kSize, {spare / (kColumns - 1), kGap}, {kGap, kGap}};
    ui::setGrid(view_, grid, int(cards_.size()));
    view_->jumpToTop();
    for (int index = 0; HeroListSlot * card : cards_) {
        ui::place(card, ui::gridPlace(grid, index++));
        const Vec2 place = card->getPosition();
        card->runAction(CustomActionManager::createShowVAction(place, {place.x, 0}, 0.1f, false));
    }
}

void BMHeroList::changeHeroSlot(int oldHeroId, int newHeroId)
{
    if (!place_ || place_->position == 0) return;
    const bool supporter = place_->formationType == int(FormationType::Support);
    for (HeroListSlot* card : cards_) card->changeHeroSlot(place_->position, oldHeroId, newHeroId, supporter);
}

void BMHeroList::reloadHeroSlotList()
{
    for (HeroListSlot* card : cards_) card->reloadUI();
}
