/*
 * Stacks the levels of one buff upwards from its icon and keeps their times current. setData()
 * creates the slots and then registers with FunctionBuffController, whose immediate reload() fills
 * in the times, so the slots must come first. The list is not rebuilt while open.
 */
#include "wagon/buffs/PopupSystemBuff.h"

#include "foundation/VMHelper.h"
#include "ui/UIController.h"
#include "ui/popups/UIPopupFactory.h"
#include "wagon/buffs/SlotSystemBuff.h"

using namespace engine;

namespace {

const PopupClass<PopupSystemBuff> popupClass("PopupSystemBuff");

constexpr ui::Sound kOpenSound{1000};

}  // namespace

// Touches also reach what lies below the popup.
void PopupSystemBuff::createUI() { getRootWidget()->setSwallowTouches(false); }

void PopupSystemBuff::setData(const Payload& data)
{
    const auto* list = data.as<const ValueMap>();
    const Node* row = UIController::getInstance()->findMenuUI("UISystemBuff");
    if (!list || !row) return;

    // The icon's position is relative to the row, so the row's own is added.
    Vec2 place = row->getPosition() + Vec2{VMHelper::getFloat(*list, "positionX"), VMHelper::getFloat(*list, "positionY")};
    auto* buffs = FunctionBuffController::getInstance();
    const auto levels = buffs->getActiveTypeList(VMHelper::getInt(*list, "Type"));
    // Highest level first, as it runs first; the next slot sits 74 higher.
    for (auto level = levels.rbegin(); level != levels.rend(); ++level) {
        slots_.push_back(ui::add(getArea(), SlotSystemBuff::create(), ui::at(place, {0, 0.5f})));
        slots_.back()->setData(*level);
        place.y += SlotSystemBuff::kSize.height + SlotSystemBuff::kGap;
    }
    buffs->addTimeDelegate(this);
}

void PopupSystemBuff::setAction()
{
    PopupInterface::setAction();
    ui::play(kOpenSound);
}

void PopupSystemBuff::timeUpdate()
{
    for (auto* slot : slots_) slot->showTime();
}

void PopupSystemBuff::onExit()
{
    FunctionBuffController::getInstance()->removeTimeDelegate(this);
    PopupInterface::onExit();
}
