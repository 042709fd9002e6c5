#include "battle/hud/stage/PopupMoveStage.h"

#include "battle/stage/StageController.h"
#include "engine/ui/ListView.h"
#include "net/V2SM.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupMoveStage> popupClass("PopupMoveStage");

constexpr Size kRow{322, 80};
constexpr float kRowGap = 3;
constexpr Size kFrame{78, 104};  // around the list
constexpr float kListBottom = 34;

}  // namespace

void PopupMoveStage::createUI()
{
    const auto zones = StageController::getInstance()->getMoveStageDataList();
    const Size listSize{kRow.width, std::max(kRow.height, (kRow.height + kRowGap) * float(zones.size()) - kRowGap)};
    createBasicPopupUI({listSize.width + kFrame.width, listSize.height + kFrame.height});
    reloadBasicPopupUI(text("ui_0105_02"));

    auto* list =
        ui::addList(getBox(), listSize, {.gap = kRowGap, .at = ui::at(UIPoint::BottomCenter, {0, kListBottom}), .name = "ListView"});
    for (const auto* zone : zones) addZoneRow(list, zone->ZoneNum);
}

void PopupMoveStage::addZoneRow(ListView* list, int zoneNumber)
{
    const bool isPlayed = zoneNumber == StageController::getInstance()->getPlayZoneNum();
    const Size inner{kRow.width - 10, kRow.height - 10};
    auto* row = Layout::create(kRow);
    row->setName(format("row_zone_%d", zoneNumber));
    list->addChild(row);
    ui::addPicture(row, "res/dev/ui/popup/img/img_inbox_list_01.png", {.size = inner, .border = 20});
    ui::addText(row, text("data_0022_02", zoneNumber), {.size = 26, .color = isPlayed ? ui::kGold : Color::white, .area = inner * 0.95f});

    ui::onTap(row, [=, this] { isPlayed ? SimpleNotification::showNoti(text("ui_0105_03")) : askToMove(zoneNumber); }, {.inList = true});
    row->setSwallowTouches(false);
}

void PopupMoveStage::askToMove(int zoneNumber)
{
    auto* notice = PopupCreator::createBasicNoticePopup(2, text("ui_0105_02"), text("data_0074_01", zoneNumber));
    if (!notice) return;
    notice->enabledBackgroundEvent(true);
    notice->onButton(ButtonPoint::Right, [notice, zoneNumber] {
        StageController::getInstance()->moveStage(zoneNumber, ui::waitFor(notice, [notice](int code) {
                                                      if (code != 0) V2SM::getInstance()->replaceNotification(code, text("불가능qmv"));
                                                      notice->closePopup();
                                                  }));
    });
}
