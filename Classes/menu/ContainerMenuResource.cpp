#include "menu/ContainerMenuResource.h"

#include "items/data/Items.h"
#include "menu/MenuIds.h"
#include "menu/resources/UIResourceSlot.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr Size kCounter{220, 40};
constexpr Size kRim{6, 2};

std::vector<int> getMenuUIResourceList(int menuId)
{
    constexpr int kRelicStone = 30420101;
    switch (menuId) {
        case MainMenu::HeroList:
            return {ItemId::AllHeroStones, ItemId::LevelStone, ItemId::Gold};
        case MainMenu::Hero:
            return {ItemId::HeroStone, ItemId::LevelStone, ItemId::Gold};
        case SubMenu::PartyBuff:
            return {ItemId::KCoin};
        case SubMenu::PartyArtifact:
            return {kRelicStone};
        case SubMenu::PartyFormation:
            return {ItemId::FormationGoods};
        case ContainerMenuResource::kLeagueShop:
            return {ItemId::LeagueMedal};
        default:
            return {};
    }
}

}  // namespace

void ContainerMenuResource::setMenuResource(int menuId, int heroId)
{
    if (menuId == menuId_ && heroId == heroId_) return;
    menuId_ = menuId;
    heroId_ = heroId;
    counters_.clear();
    removeAll();

    const auto items = getMenuUIResourceList(menuId);
    if (items.empty()) return;
    const Size size = Size{kCounter.width * float(items.size()), kCounter.height} + kRim;
    auto* strip = ui::addPicture(this, "res/dev/ui/menu/basic/img/img_gongyong_huobidi_ui_01.png",
                                 {.size = size, .border = 20, .at = UIPoint::BottomCenter});
    for (std::size_t i = 0; i < items.size(); ++i) {
        auto* slot = ui::add(strip, UIResourceSlot::create(), ui::at(UIPoint::Left, {kRim.width / 2 + kCounter.width * float(i), 0}));
        slot->setContentSize(kCounter);
        slot->setResourceData(items[i], items[i] == ItemId::HeroStone ? heroId : items[i], UIResourceSlotType::Menu);
        slot->setBlackLayout(i % 2 == 0);
        counters_.add(slot);
    }
}
