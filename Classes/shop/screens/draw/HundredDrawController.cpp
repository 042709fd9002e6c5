/*
 * Answers what the player can do with the offers by joining two arrays of the activity store, the
 * fixed offers and the draw states, matched by Id. The queries keep no copy, so they follow the
 * store at every call. Requests to draw or keep a box leave through one private send, whose
 * listeners refresh the menu button when an answer raises its event.
 */
#include "shop/screens/draw/HundredDrawController.h"

#include "app/Renewal.h"
#include "app/Reset.h"
#include "battle/stage/StageController.h"
#include "engine/core/JsonText.h"
#include "menu/UIMenuNoticeController.h"
#include "purchase/packs/Offers.h"
#include "ui/Request.h"

#include <algorithm>

using namespace engine;
using namespace DB::Struct;

namespace {

const RenewAt mark(Turn::Minute, [] { HundredDrawController::updateMainIcon(); });  // the next offer opens at a certain zone
const ResetAtRestart atRestart(Reset::Managers, [] { HundredDrawController::getInstance()->reset(); });

// The order of the array decides which offer is first; null means that no unclaimed offer passes
// the test.
const BaseHundredDraw* firstUnclaimed(bool (*counts)(const BaseHundredDraw&))
{
    for (const BaseHundredDraw& activity : HundredDrawController::getActivities()) {
        if (counts(activity) && !HundredDrawController::isClaimed(activity.Id)) return &activity;
    }
    return nullptr;
}

}  // namespace

const std::vector<BaseHundredDraw>& HundredDrawController::getActivities() { return DBStructActivity::getInstance()->baseHundredDrawArray; }

const HundredDraw* HundredDrawController::getDrawInfoById(int id)
{
    const auto& states = DBStructActivity::getInstance()->hundredDrawArray;
    const auto state = std::ranges::find(states, id, &HundredDraw::Id);
    return state == states.end() ? nullptr : &*state;
}

const HundredDrawLog* HundredDrawController::getDrawList(int id, int index)
{
    const HundredDraw* state = getDrawInfoById(id);
    if (!state) return nullptr;
    const auto log = std::ranges::find(state->DrawList, index, &HundredDrawLog::Index);
    return log == state->DrawList.end() ? nullptr : &*log;
}

bool HundredDrawController::isReached(const BaseHundredDraw& activity)
{
    return activity.GoalQuantity <= StageController::getInstance()->getHighZoneNum();
}

bool HundredDrawController::isOpen(const BaseHundredDraw& activity) { return getDrawInfoById(activity.Id) || isReached(activity); }

// DrawIndex holds the box that was kept; 0, or no state at all, means that none was.
bool HundredDrawController::isClaimed(int id)
{
    const HundredDraw* state = getDrawInfoById(id);
    return state && state->DrawIndex != 0;
}

// Also true for an empty list, so updateMainIcon then removes the button.
bool HundredDrawController::isClaimedAll() { return std::ranges::all_of(getActivities(), isClaimed, &BaseHundredDraw::Id); }

bool HundredDrawController::checkNotice() { return firstUnclaimed(isOpen) != nullptr; }

// Looks at a single offer, the first unclaimed one whose zone was reached. With boxes 1 and 2
// drawn it returns index 3; with all three drawn it returns index 0, even if a later offer has
// free boxes.
HundredDrawController::Box HundredDrawController::getNextFreeBox()
{
    const BaseHundredDraw* activity = firstUnclaimed(isReached);
    for (int index = 1; activity && index <= kBoxes; ++index) {
        if (!getDrawList(activity->Id, index)) return {activity->Id, index};
    }
    return {};
}

void HundredDrawController::send11092(int id, int index) { send(11092, {id, index}); }

void HundredDrawController::send11093(int id, int index) { send(11093, {id, index}); }

void HundredDrawController::send(int command, Box box)
{
    // Subscribes before the first request goes out, so that its answer is heard. After reset has
    // emptied the list, the next request subscribes again.
    if (listeners_.empty()) {
        for (const char* answered : {ActivityEvent::HundredDrawRolled, ActivityEvent::HundredDrawClaimed})
            listeners_.push_back(Events::listen(answered, [](const Payload&) { updateMainIcon(); }));
    }
    ui::requestCommand(command, json::object({{"Id", box.id}, {"Index", box.index}}));
}

void HundredDrawController::updateMainIcon()
{
    if (isClaimedAll()) return offers::removeButton(SideMenu::HundredDraw);
    UIMenuNoticeController::getInstance()->setNotice(int(SideMenu::HundredDraw), checkNotice());
}
