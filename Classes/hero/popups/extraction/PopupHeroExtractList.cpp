/*
 * Lists the heroes whose stones the player holds and offers to extract one hero's or many at once.
 * A tap on a slot opens the detail popup, the button the confirmation; both get this popup as
 * listener, and their reports arrive in updateUI, which rebuilds the list and tells the opener.
 * The owned amount of level stones takes another path: the popup registers with the resource
 * manager and refreshes the label when that resource changes.
 */
#include "hero/popups/extraction/PopupHeroExtractList.h"

#include "app/GameController.h"
#include "hero/popups/extraction/HeroStones.h"
#include "hero/popups/extraction/PopupHeroExtractAll.h"
#include "hero/screens/HeroViews.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ItemGrid.h"
#include "items/screens/PriceButton.h"
#include "items/screens/SlotUserInventory.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupHeroExtractList> popupClass("PopupHeroExtractList");

constexpr Size kBox{660, 900};
constexpr Size kGrid{600, 570};

}  // namespace

PopupHeroExtractList::PopupHeroExtractList()
    : ReportingPopup({.sheets = {"res/dev/ui/menu/sheet_menu_inventory.plist"}, .dimming = 0.75f, .box = kBox})
{
}

void PopupHeroExtractList::createUI()
{
    reloadBasicPopupUI(text("ui_0013_46"));
    createCloseButton2()->setName("btnClose");
    auto* panel = ui::addPicture(getBox(), "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png",
                                 {.size = {kGrid.width, kGrid.height + 12}, .border = 20, .at = ui::at(UIPoint::TopCenter, {0, -90})});
    grid_ = ui::add(panel, ItemGrid::create(kGrid, SlotUserInventory::kSize));

    const auto addAmount = [this](float x, const std::string& caption, std::string_view name) {
        ui::addText(getBox(), caption, {.size = 20, .at = ui::at(UIPoint::BottomCenter, {x, 188})});
        return heroStones::addLevelStoneLabel(getBox(), ui::at(UIPoint::BottomCenter, {x, 128}), name);
    };
    owned_ = addAmount(-150, text("ui_0025"), "lbl_owned");
    yield_ = addAmount(150, text("ui_hero_extract_yield"), "lbl_yield");
    extractAllButton_ = ui::addButton(getBox(),
                                      {.picture = heroStones::kBlueButton,
                                       .caption = text("ui_0013_48"),
                                       .fontSize = 26,
                                       .size = {272, 73},
                                       .sort = CustomButton::SortUI::MIDDLE,
                                       .at = ui::at(UIPoint::BottomCenter, {0, 34}),
                                       .name = "btn_extract_all"},
                                      [this] { extractAll(); });

    // These Lua functions are handed nodes built above, so they must come after them.
    GameController::callLuaGlobalFunc("PopupHeroExtractList_setUI", getArea());
    GameController::callLuaGlobalFunc("PopupHeroExtractList_createButton", extractAllButton_);
    GameController::callLuaGlobalFunc("PopupHeroExtractList_createUserRes", owned_);
    GameController::callLuaGlobalFunc("PopupHeroExtractList_createExtractRewardSlot", yield_);
    // The delegate tells of changes alone, so the first amount is read here.
    setUserRes();
    UserResourceManager::getInstance()->addResDelegate(this);
}

// The manager was given a plain pointer to this popup, so the popup must be taken off its list
// before it goes.
void PopupHeroExtractList::onExit()
{
    UserResourceManager::getInstance()->removeResDelegate(this);
    ReportingPopup::onExit();
}

void PopupHeroExtractList::reloadUI()
{
    std::vector<Record*> listed;
    for (const auto& [heroId, stones] : UserResourceManager::getInstance()->getAllHeroStones()) {
        // Heroes with no stones left are skipped, and so are stones whose hero has no record.
        if (auto* hero = stones.quantity > 0 ? heroes::find(heroId) : nullptr) listed.push_back(hero);
    }
    if (listed.empty())
        grid_->showEmpty(text("ui_0013_36_01"));
    else
        grid_->show(int(listed.size()), [this, listed](int index) { return createListSlot(*listed[index]); });

    // The button has its own set of heroes, which can differ from the list above: the list may
    // show stones while the button has nothing to extract.
    const auto extractable = heroes::extractable();
    yield_->setString(FloatsInteger(heroStones::yieldOfAll(extractable)).toString());
    PriceButton::setObstacle(extractAllButton_, extractable.empty() ? text("ui_0014_41") : "");
    extractAllButton_->setGray(extractable.empty());
}

Node* PopupHeroExtractList::createListSlot(const Record& hero)
{
    auto* slot = SlotUserInventory::create();
    slot->setData(ItemCategory::Hero, hero.HeroId);
    // The tap handler keeps the id and not the reference, so it doesn't depend on the record when
    // the tap comes.
    ui::onTap(slot, [this, heroId = hero.HeroId] { ReportingPopup::open("PopupHeroExtractDetail", {{"Id", heroId}}, this); },
              {.inList = true});
    return slot;
}

void PopupHeroExtractList::setUserRes()
{
    owned_->setString(std::to_string(UserResourceManager::getInstance()->getUserResCnt(ItemId::LevelStone, ItemCategory::LevelStone)));
}

void PopupHeroExtractList::extractAll()
{
    // The heroes can be handed over only after opening, since the question's text must exist by
    // then. If no such popup comes back, the cast gives null and nothing more happens.
    if (auto* question = dynamic_cast<PopupHeroExtractAll*>(ReportingPopup::open("PopupHeroExtractAll", ValueMap(), this)))
        question->setExtracatAry(heroes::extractable());
}

// Neither kind nor data matters here: any report rebuilds the whole list, and the opener gets one
// without data.
void PopupHeroExtractList::updateUI(UpType, const Payload&)
{
    if (!isOnScene()) return;
    reloadUI();
    report(UpType::Remove);
}

void PopupHeroExtractList::update(int, int subId, int, int, bool)
{
    // Changes of other resources don't touch the label.
    if (subId == ItemId::LevelStone) setUserRes();
}
