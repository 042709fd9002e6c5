#include "items/screens/PopupItemList.h"

#include "app/GameController.h"
#include "foundation/VMHelper.h"
#include "hero/model/Heroes.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "items/data/KorvoItemController.h"
#include "items/screens/ItemGrid.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using Item = ItemListSlot::Item;

namespace {

const PopupClass<PopupItemList> popupClass("PopupItemList");

constexpr Size kBox{640, 860};
constexpr Size kGrid{580, 730};
constexpr float kGridBottom = 40;

KorvoItemController& items() { return *KorvoItemController::getInstance(); }

void onPick(ItemListSlot* tile, Callback<void()> picked)
{
    ui::onTap(tile, std::move(picked), {.inList = true});
    tile->setSwallowTouches(false);
}

}  // namespace

PopupItemList::PopupItemList() : ReportingPopup({.sheets = {"res/dev/ui/menu/sheet_menu_inventory.plist"}, .dimming = 0.75f, .box = kBox})
{
}

void PopupItemList::createUI()
{
    getBox()->setName("bg");
    createCloseButton2()->setName("btn_close");
    ui::addPicture(getBox(), "res/dev/ui/common/base/img/img_bg_box_02.png",
                   {.size = kGrid + Size{8, 8}, .border = 0, .at = ui::at(UIPoint::BottomCenter, {0, kGridBottom - 4})});
    GameController::callLuaGlobalFunc("PopupItemList_setUI", getArea());
}

void PopupItemList::setData(const Payload& data)
{
    const auto* map = data.as<const ValueMap>();
    if (!map) return;
    displayType_ = VMHelper::getInt(*map, "UIDispType");
    recordId_ = VMHelper::getInt(*map, "RecordId");
    const int heroId = VMHelper::getInt(*map, "HeroId");

    if (displayType_ == Heroes) setHeroList(heroId);
    if (displayType_ == Equipment) setEquipmentList(heroId, VMHelper::getInt(*map, "EquipmentType"));
    if (displayType_ == Material) setEquipmentBuildList();
    if (displayType_ == Artifacts) setArtifactList();
}

void PopupItemList::setHeroList(int excludedHeroId)
{
    const auto heroes = KorvoHeroClassManager::getInstance()->getOwnedHeroStoneData(excludedHeroId, DB::Struct::Hero::kTopCommonGrade + 1);
    showTiles(text("ui_0121_05"), ItemListSlot::kSize, int(heroes.size()), [this, heroes](ItemListSlot* tile, int index) {
        tile->setHeroStones(*heroes[index]);
        onPick(tile, [this, heroId = heroes[index]->HeroId] {
            report(UpType::Refresh, heroId);
            closePopup();
        });
    });
}

void PopupItemList::setEquipmentList(int heroId, int equipmentType)
{
    const auto* hero = heroes::find(heroId);
    const Items pieces = hero ? items().getEquipmentListByType(equipmentType, hero->BasicData->HeroClass) : Items();
    showItems(text("ui_0014_20"), ItemListSlot::kSizeWithPower, pieces, [this, heroId](ItemListSlot* tile, const Item& piece) {
        tile->setData(&piece);
        tile->setEquipmentBP();
        onPick(tile, [this, heroId, id = piece.Id] {
            ReportingPopup::open("PopupEquipmentInfo", {{"ItemId", id}, {"HeroId", heroId}}, getOpener());
            closePopup();
        });
    });
}

void PopupItemList::setEquipmentBuildList()
{
    const Items copies = items().getBuildupConsumeItemList(items().getUserData(ItemType::Equipment, recordId_));
    showItems(text("ui_0014"), ItemListSlot::kSize, copies, [this](ItemListSlot* tile, const Item& piece) {
        tile->setData(&piece, ItemListSlot::Look::Material);
        onPick(tile, [this, id = piece.Id, isWorn = piece.isWorn()] {
            if (isWorn) return SimpleNotification::showNoti(text("ui_0014_19"));
            chosenId_ = id;
            closePopup();
        });
    });
}

void PopupItemList::setArtifactList()
{
    showItems(text("ui_0015_01"), ItemListSlot::kSize, items().getItemList(ItemType::Artifact),
              [](ItemListSlot* tile, const Item& artifact) {
                  tile->setData(&artifact);
                  onPick(tile, [tile] { tile->showArtifactInfo(); });
              });
    ui::addText(getBox(), text("ui_0041_02"),
                {.size = 20, .area = {kBox.width, 0}, .align = AlignX::Center, .at = ui::at({kBox.width / 2, -5}, {0.5f, 1})});
}

// A tile is created late, and its piece may be gone by then.
void PopupItemList::showItems(std::string_view title, Size cell, const Items& listed, Fill fill)
{
    std::vector<std::pair<ItemType, int>> keys;
    for (const Item* item : listed) keys.emplace_back(item->ItemType, item->Id);
    showTiles(title, cell, int(keys.size()), [keys, fill](ItemListSlot* tile, int index) {
        if (const Item* item = items().getUserData(keys[index].first, keys[index].second)) fill(tile, *item);
    });
}

void PopupItemList::showTiles(std::string_view title, Size cell, int count, Callback<void(ItemListSlot*, int)> fill)
{
    reloadBasicPopupUI(title);
    if (!grid_) grid_ = ui::add(getBox(), ItemGrid::create(kGrid, cell), ui::at(UIPoint::BottomCenter, {0, kGridBottom}));
    if (count == 0) return grid_->showEmpty(text("ui_0014_47"));
    grid_->show(count, [fill](int index) {
        auto* tile = ItemListSlot::create();
        fill(tile, index);
        return tile;
    });
}

void PopupItemList::updateUI(UpType kind, const Payload&)
{
    if (kind == UpType::Select && displayType_ == Material) setEquipmentBuildList();
}

void PopupItemList::onExit()
{
    if (displayType_ == Material) report(UpType::BuildUp, chosenId_);
    ReportingPopup::onExit();
}
