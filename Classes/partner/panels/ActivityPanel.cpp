#include "partner/panels/ActivityPanel.h"

#include "app/TimeManager.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/RewardItemSlot.h"
#include "partner/BreltController.h"

using namespace engine;

bool ActivityPanel::init()
{
    if (!Layout::init()) return false;
    loadLayout(layout_, this);
    ui::repeatEvery(this, kRefreshSeconds, [this] { updateTime(); });
    listen(refreshEvent_, [this](const Payload&) { reloadUI(); });
    createUI();
    reloadUI();
    return true;
}

void ActivityPanel::updateTime()
{
    const auto* activity = BreltController::getInstance()->getActivityInfo(type_);
    if (!activity) return;
    const auto now = TimeManager::getInstance()->getTimeStamp();
    writeText("lbl_time", BreltController::getRemainTimeStr(std::max(activity->EndTimestamp, now) - now));
}

RewardItemSlot* ActivityPanel::createRewardCell(const Reward& reward, std::string_view frame)
{
    auto* cell = RewardItemSlot::create();
    cell->setButton(frame);
    cell->setData(reward.ItemCategory, reward.ItemId, reward.Quantity.empty() ? "" : RewardItemSlot::quantityText(reward));
    return cell;
}

std::string ActivityPanel::nameOf(const Reward& reward)
{
    return dbText(UserResourceManager::getInstance()->getItemViewData(reward.ItemCategory, reward.ItemId)->Name);
}
