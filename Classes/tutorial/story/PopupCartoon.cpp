/*
 * Lists the cartoons, one row each, and lets the player replay those that are unlocked. A tap runs
 * the cut scene; when it ends and the cartoon isn't flagged as viewed, the server is asked to
 * record the viewing. A successful answer clears the notice marks and refreshes the rows.
 * CartoonDB and the notice controller hold the state, and the rows only mirror it.
 */
#include "tutorial/story/PopupCartoon.h"

#include "data/DataHelper.h"
#include "engine/ui/ListView.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2Type.h"
#include "tutorial/TutorialManager.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using DB::Struct::CartoonData;

namespace {

const PopupClass<PopupCartoon> popupClass("PopupCartoon");

constexpr Size kPanel{700, 1000};
constexpr Size kList{660, 860};
constexpr Size kRow{640, 112};

DB::CartoonDB& cartoons() { return DB::table<DB::CartoonDB>(); }
UIMenuNoticeController& marks() { return *UIMenuNoticeController::getInstance(); }

// Undoes what CartoonDB::markUnviewed() sets. The two menu entries share one mark for all
// cartoons, so they are cleared only when no cartoon is marked any longer: with two marked, the
// first call leaves the menu marks on and the second removes them.
void clearMark(int contentId)
{
    marks().setNotice(contentId, false);
    if (std::ranges::any_of(cartoons().all(), [](CartoonData* cartoon) { return marks().isNotice(cartoon->ContentId); })) return;
    for (const int id : {int(SubMenu::Cartoons), int(SideMenu::Setting)}) marks().setNotice(id, false);
}

}  // namespace

void PopupCartoon::createUI()
{
    auto* panel = ui::addBox(getArea(), kPanel, {.shields = true, .at = ui::at(UIPoint::Center, {0, 70})});
    ui::addPicture(panel, "res/dev/ui/menu/basic/img/img_gongyong_di_ui_01.png", {.size = kPanel, .border = 60});
    auto* title = ui::addPicture(panel, "res/dev/ui/menu/basic/img/img_menu_title_01.png",
                                 {.size = {400, 68}, .border = 24, .at = ui::at(UIPoint::TopCenter, {0, -24})});
    ui::addPicture(title, "res/dev/ui/menu/option/img/icon_toon.png", {.scale = 0.8f, .at = ui::at(UIPoint::Left, {30, 0})});
    ui::addText(title, text("ui_0083"), {.size = 32});

    auto* list = ui::addList(panel, kList, {.gap = 10, .bounce = false, .at = ui::at(UIPoint::BottomCenter, {0, 32}), .name = "list"});
    // Centres the rows: (660 - 640) / 2 leaves 10 on either side.
    list->setPadding((kList.width - kRow.width) / 2, 10);
    for (auto* cartoon : cartoons().all()) createCartoonSlot(list, cartoon);
    // Has to follow the loop, because it works on the slots that createCartoonSlot() collects.
    setSlotUI();

    createBackButton();
    createCloseButton()->setName("btn_close");
}

void PopupCartoon::createCartoonSlot(ListView* list, CartoonData* cartoon)
{
    auto* row = Layout::create(kRow);
    row->setName(format("cartoon_%d", cartoon->Id));
    list->addChild(row);
    ui::addPicture(row, "res/dev/ui/menu/basic/img/img_bg_menu_list_bar_02.png", {.size = kRow, .border = 20});
    ui::addPicture(row, format("res/dev/ui/cartoon/img/icon_s%d.png", cartoon->Id), {.at = ui::at(UIPoint::Left, {10, 0})});
    ui::addText(row, text("data_0080_09", cartoon->Id), {.size = 30, .at = ui::at(UIPoint::TopLeft, {20, -12}), .name = "minText"});
    ui::addText(row, descriptText(cartoon->Description),
                {.size = 30, .area = {270, 96}, .align = AlignX::Right, .alignY = AlignY::Center, .at = ui::at(UIPoint::Right, {-52, 0})});

    auto* mark = ui::addPicture(row, "res/dev/ui/common/base/img/img_bg_slot_circle_01.png",
                                {.scale = 0.5f, .at = ui::at(UIPoint::TopRight, {2, 4}), .name = "spNotice"});
    ui::addPicture(mark, "res/dev/ui/common/icon/img/icon_detail_reward_01.png", {.fit = {64, 64}});

    // The cartoon pointer is borrowed from the table in CartoonDB; neither the row nor the slot
    // owns it.
    ui::onTap(row, [this, cartoon] { cartoonShow(cartoon); }, {.inList = true});
    slots_.push_back({cartoon, row, mark});
}

// Can be repeated at any time, since it derives the whole look of each row from the current state.
// The mark follows the notice, not the Viewed flag.
void PopupCartoon::setSlotUI()
{
    for (const Slot& slot : slots_) {
        const bool isLocked = cartoons().isLocked(slot.cartoon->Zone);
        ui::setGray(slot.row, isLocked);
        slot.row->setTouchEnabled(!isLocked);
        slot.rewardMark->setVisible(marks().isNotice(slot.cartoon->ContentId));
    }
}

// The rows don't have to be locked: the cut scene takes every touch, and then the request's overlay does.
void PopupCartoon::cartoonShow(CartoonData* cartoon)
{
    // The Viewed flag is read when the cut scene ends, not when the row is tapped. The callback
    // doesn't ask whether the layer was skipped, so a skipped viewing counts as well. The popup
    // may be gone by then, hence ifAlive.
    TutorialManager::getInstance()->showCartoon(cartoon, ifAlive(this, [this, cartoon](LayerStillCut*) {
                                                    if (!cartoon->Viewed) cartoonRewardCollect(cartoon->ContentId);
                                                }));
}

void PopupCartoon::cartoonRewardCollect(int contentId)
{
    // Only the refresh depends on the popup. The marks are global, so clearMark() stands outside
    // the ifAlive guard and can run after the popup has closed.
    const auto answered = [contentId, showAnew = Done(ifAlive(this, [this] { setSlotUI(); }))](int code) {
        // On an error the mark stays, and with Viewed still false the next viewing sends the
        // request again.
        if (code != 0) return;
        clearMark(contentId);
        showAnew();
    };
    // Viewed isn't set here; it changes when CartoonDB receives a sync record for the cartoon.
    ui::request(nullptr, GameServer::V2Type::DoUserCartoon, {{"ContentCartoonId", contentId}}, answered);
}
