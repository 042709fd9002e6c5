#include "battle/hud/PopupDPS.h"

#include "battle/characters/DamageController.h"
#include "battle/hud/UIBattleDPS.h"
#include "engine/ui/LoadingBar.h"
#include "ui/ScreenComponents.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupDPS> popupClass("PopupDPS");

constexpr Size kBox{710, 520};
constexpr Size kOneSideBox{440, 520};
constexpr Size kSlot{328, 74};
constexpr float kSlotStep = 79;
constexpr Size kHead{58, 58};

}  // namespace

PopupDPS::PopupDPS() : PopupInterface({.box = kBox}) {}

void PopupDPS::open()
{
    const auto* panel = findOnField<UIBattleDPSComponent>("UIBattleDPSComponent");
    if (!panel) return;
    auto* popup = dynamic_cast<PopupDPS*>(PopupCreator::createPopup("PopupDPS"));
    if (popup && popup->isOnScene()) popup->initDPSInfo(panel->getDpsMap(IdentityType::Hero), panel->getDpsMap(IdentityType::Mob));
}

void PopupDPS::createUI()
{
    reloadBasicPopupUI(text("ui_dps_title"));
    loadLayout("res/dev/csb/popup/stage_result/DPS.csb", getBox());
    bind("img_bg", sides_);
}

void PopupDPS::initDPSInfo(const UIBattleDPSComponent::Rows& party, const UIBattleDPSComponent::Rows& opponents)
{
    const Size box = opponents.empty() ? kOneSideBox : kBox;
    getBox()->setContentSize(box);
    reloadBasicPopupUI();
    ui::place(getPartsRoot(), ui::at(UIPoint::Center, {0, -14}));
    if (sides_->getChildren().empty()) createCloseButton2();
    sides_->removeAll();
    addSide(party, opponents.empty() ? UIPoint::Center : UIPoint::Left);
    addSide(opponents, UIPoint::Right);
}

void PopupDPS::addSide(const UIBattleDPSComponent::Rows& rows, const ui::Place& place)
{
    if (rows.empty()) return;
    FloatsInteger total;
    for (const auto& [key, row] : rows) total += row->getDamage();

    const auto filled = UIBattleDPSComponent::getFilledRows(rows);
    auto* side = ui::addBox(sides_, {kSlot.width, (float(filled.size()) - 1) * kSlotStep + kSlot.height}, {.at = place});
    for (int line = 0; const UIBattleDPS* row : filled) {
        ui::Parts slot;
        Node* layout = slot.loadLayout("res/dev/csb/popup/stage_result/DPSItem.csb", side);
        ui::place(layout, ui::at(UIPoint::TopCenter, {0, -float(line++) * kSlotStep}));
        slot.part<LoadingBar>("bar")->setPercent(float(percentOf(row->getDamage(), total)));
        slot.writeText("text", row->getDamage().isZero() ? "0" : row->getDamage().toString());
        auto* head = slot.part<Sprite>("head");
        head->setPicture(Custom::resolvePicture(this, row->getIcon(), Custom::Source::File));
        ui::scaleToFit(head, kHead);
    }
}
