#include "battle/hud/stage/PopupZoneNavi.h"

#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "engine/ui/ScrollView.h"
#include "items/screens/RewardItemSlot.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

#include <algorithm>

using namespace engine;

namespace {

const PopupClass<PopupZoneNavi> popupClass("PopupZoneNavi");

constexpr int kGroup = 100;  // zones
constexpr Size kTabBar{720, 150};
constexpr Size kTab{216, 84};
constexpr Size kPanel{720, 340};
constexpr float kSlotPitch = 180;
constexpr float kListDelay = 0.5f;
constexpr std::string_view kCleared = "res/dev/ui/common/icon/img/icon_cleared_01.png";
constexpr std::string_view kTabOff = "res/dev/ui/common/button/img/img_btn_toggle_big_02.png";
constexpr std::string_view kTabOn = "res/dev/ui/common/button/img/img_btn_toggle_big_01.png";

StageController& stage() { return *StageController::getInstance(); }

int lastOfGroup(int zone) { return (zone + kGroup - 1) / kGroup * kGroup; }

float slotX(int zone) { return (float((zone - 1) % kGroup) + 0.5f) * kSlotPitch; }

void addZoneSlot(Node* list, int zone, const DB::Struct::Renew::ZoneRewardData& reward)
{
    auto* slot = ui::add(list, RewardItemSlot::create(), ui::at({slotX(zone), kPanel.height * 0.43f}));
    slot->setName(format("zone_%d", zone));
    slot->setData(reward.ItemCategory, reward.RewardItemId,
                  RewardItemSlot::quantityText({0, reward.ItemCategory, reward.RewardItemId, toText(reward.Quantity)}));

    const Color color = zone == stage().getPlayZoneNum() ? ui::kGold : Color::white;
    ui::addText(slot, text("ui_stage_reward_2", zone),
                {.size = 30,
                 .color = color,
                 .area = {kSlotPitch - 12, 48},
                 .at = ui::atShare(UIPoint::BottomCenter, {0, 1}, {0, 10}),
                 .name = "lbZone"});
    const bool isCleared = zone < stage().getHighZoneNum();
    ui::addPicture(slot, isCleared ? kCleared : "res/dev/ui/common/icon/img/icon_locked_01.png",
                   {.fit = isCleared ? Size{60, 60} : Size{38, 38},
                    .at = ui::at(UIPoint::OnTopRight, {-10, -10}),
                    .order = UIOrder::Topmost,
                    .name = "iconState"});
}

}  // namespace

PopupZoneNavi::PopupZoneNavi() : PopupInterface({.dimming = 0.88f}) {}

void PopupZoneNavi::createUI()
{
    ui::addPicture(getArea(), "res/dev/ui/common/icon/img/icon_detail_reward_01.png", {.at = ui::atShare({0.5f, 0.9f})});
    auto* plate = ui::addPicture(getArea(), "res/dev/ui/menu/basic/img/img_menu_title_01.png", {.at = ui::atShare({0.5f, 0.835f})});
    ui::addText(plate, text("ui_0042_11"), {.size = 36, .area = {360, 56}});

    tabBar_ = ui::addBox(getArea(), kTabBar, {.shields = true, .at = ui::atShare({0.5f, 0.745f})});
    ui::addPicture(tabBar_, "res/dev/ui/popup/img/img_bg_popup_list_01.png", {.size = {kTabBar.width, 120}, .border = 24});
    panel_ = ui::addBox(getArea(), kPanel, {.shields = true, .at = ui::atShare({0.5f, 0.555f})});
    ui::addPicture(panel_, "res/dev/ui/popup/img/img_bg_popup_list_02.png", {.size = kPanel, .border = 24});

    if (!stage().getMoveStageDataList().empty()) {
        ui::addButton(getArea(),
                      {.look = ButtonLook::Yellow + ButtonLook::Big,
                       .caption = text("ui_0105_02"),
                       .at = ui::atShare({0.5f, 0.36f}),
                       .name = "btn_move_zone"},
                      [] { PopupCreator::createPopup("PopupMoveStage"); });
    }
    createCloseButton();
    createBackButton();
}

/// The left tab is the requested group, even if that is further back.
void PopupZoneNavi::setData(const Payload& zoneNumber)
{
    const int focus = int(zoneNumber.number());
    const int middle = lastOfGroup(stage().getHighZoneNum());
    const int before = focus > 0 ? std::min(lastOfGroup(focus), middle - kGroup) : middle - kGroup;
    float place = before > 0 ? -1 : -0.5f;  // centres three tabs or two
    if (before > 0) addTab(place++, before);
    addTab(place++, middle);
    addTab(place, middle + kGroup);

    if (const auto tab = std::ranges::find(tabs_, lastOfGroup(focus), &Tab::lastZone); tab != tabs_.end()) select(*tab, focus);
}

void PopupZoneNavi::addTab(float place, int lastZone)
{
    auto* button = ui::addButton(tabBar_,
                                 {.picture = kTabOff,
                                  .caption = text("ui_stage_reward_1", lastZone),
                                  .fontSize = 32,
                                  .size = kTab,
                                  .at = ui::at(UIPoint::Center, {place * (kTab.width + 12), 0}),
                                  .name = format("tab_%d", lastZone)},
                                 [this, index = tabs_.size()] { select(tabs_[index], stage().getPlayZoneNum()); });
    if (lastZone < stage().getHighZoneNum())
        ui::addPicture(button, kCleared,
                       {.fit = {44, 44}, .at = UIPoint::BottomRight, .order = int(Custom::UI::NOTICE), .name = "iconClear"});
    tabs_.push_back({lastZone, button});
}

void PopupZoneNavi::select(Tab& tab, int focusZone)
{
    for (const Tab& each : tabs_) {
        each.button->initButtonTexture(&each == &tab ? kTabOn : kTabOff);
        each.button->setContentSize(kTab);
        each.button->setTouchEnabled(&each != &tab);
    }
    wait_.emplace(this);
    panel_->stopActions();
    panel_->runAction(sequence({wait(kListDelay), call([this, &tab, focusZone] { showList(tab, focusZone); })}));
}

void PopupZoneNavi::showList(Tab& tab, int focusZone)
{
    wait_.reset();
    if (!tab.list) tab.list = createList(tab.lastZone);
    for (const Tab& each : tabs_) {
        if (each.list) each.list->setVisible(&each == &tab);
    }

    const int nearest = std::clamp(focusZone, tab.lastZone - kGroup + 1, tab.lastZone);
    tab.list->setInnerPosition({tab.list->getContentSize().width / 2 - slotX(nearest), 0});
}

ScrollView* PopupZoneNavi::createList(int lastZone)
{
    auto* list = ui::addScroll(panel_, {kPanel.width - 24, kPanel.height}, {.sideways = true, .name = "list_zones"});
    list->setInnerSize({kGroup * kSlotPitch, kPanel.height});

    for (const auto* zone : stage().getStageDataList(lastZone)) {
        if (zone->reward) addZoneSlot(list, lastZone - kGroup + (zone->Zone - 1) % kGroup + 1, *zone->reward);
    }
    return list;
}

void PopupZoneNavi::onExit()
{
    wait_.reset();
    PopupInterface::onExit();
}
