#include "battle/hud/stage/ContainerZoneNavi.h"

#include "battle/characters/AtlasComponent.h"
#include "battle/stage/StageController.h"
#include "foundation/FindComponent.h"
#include "items/data/UserResourceManager.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

constexpr float kHeight = 121;
constexpr float kGap = 34;

}  // namespace

bool ContainerZoneNavi::init()
{
    if (!Layout::init()) return false;
    setName("UIZoneNavi");

    float x = 0;
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        if (i > 0) addArrow(i == 1, x - kGap / 2);
        slots_[i] = ui::add(this, createZoneNaviSlot(i == 0), ui::at({x, kHeight / 2}, {0, 0.5f}));
        x += slots_[i]->getContentSize().width + kGap;
    }
    setContentSize({x - kGap, kHeight});
    return true;
}

CustomUI* ContainerZoneNavi::createZoneNaviSlot(bool isCurrent)
{
    auto* slot = CustomUI::create();
    slot->setButton(isCurrent ? "res/dev/ui/navigator/img/img_main_navi_slot_01.png"
                              : "res/dev/ui/navigator/img/img_main_navi_slot_02.png");
    slot->setClipping(isCurrent ? "res/dev/ui/common/clipping/img/img_clipping_navigator_big.png"
                                : "res/dev/ui/common/clipping/img/img_clipping_navigator_normal.png");
    slot->setText(" ");
    slot->setFontSize(28);
    slot->setPoint(Custom::UI::TEXT, UIPoint::Center, {0, isCurrent ? 0.32f : 0.5f});
    ui::addPicture(slot, "res/dev/ui/common/icon/img/icon_cleared_01.png",
                   {.scale = 0.3f, .order = int(Custom::UI::SHADOW), .name = "iconClear"});
    return slot;
}

void ContainerZoneNavi::addArrow(bool isAnimated, float x)
{
    const ui::Place place = ui::at({x, kHeight / 2});
    if (!isAnimated) {
        ui::addPicture(this, "res/dev/ui/navigator/img/img_main_navi_arrow_01.png", {.at = place});
        return;
    }
    auto* arrow = ui::add(this, UIAnimPanel::create(), place);
    arrow->loadAnimation("res/local/spine/arrow/");
    arrow->playAnimation("action", true);
}

void ContainerZoneNavi::reloadZoneNavi()
{
    const auto* stage = StageController::getInstance();
    int zone = stage->getPlayZoneNum();
    for (CustomUI* slot : slots_) {
        slot->setIcon(getRewardIcon(zone));
        slot->setString(toText(zone));
        slot->getChild("iconClear")->setVisible(zone < stage->getHighZoneNum());
        ui::onTap(slot, [zone] { PopupCreator::createPopup("PopupZoneNavi", zone); });
        ++zone;
    }
}

std::string ContainerZoneNavi::getRewardIcon(int zoneNumber)
{
    const auto* zone = StageController::getInstance()->getStageData(zoneNumber);
    if (!zone || !zone->reward) return {};
    const std::string icon = UserResourceManager::getInstance()->getItemIconPath(zone->reward->ItemCategory, zone->reward->RewardItemId);
    auto* atlas = FindComponent::find<AtlasComponent>(UIController::getInstance()->getMenuUI(), "AtlasComponent");
    return atlas->addSpriteCache(atlas->getLocalItemSprite(icon));
}
