#include "purchase/packs/FundController.h"

#include "app/GameEvents.h"
#include "app/Reset.h"
#include "battle/stage/StageController.h"
#include "engine/core/JsonText.h"
#include "menu/SideMenuOffer.h"
#include "menu/UIMenuNoticeController.h"
#include "ui/Request.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kBuyInfo = 11004, kClaimTask = 11005;

const ResetAtRestart atRestart(Reset::Managers, [] { FundController::getInstance()->reset(); });
const SideMenuOffer offer(SideMenu::Fund, [] {
    const auto* funds = FundController::getInstance();
    return !funds->getTasks().empty() && !funds->isClaimAllRewards();
});

}  // namespace

void FundController::handle10136(const json::Value& list)
{
    tasks_.clear();
    for (const auto& task : json::items(list)) {
        const auto read = [&](const char* name) { return json::getInt(task, name); };
        tasks_.push_back({read("Id"), read("Type"), read("Sort"), read("GoalType"), read("GoalQuantity"), offers::readRewards(task)});
    }
    std::ranges::stable_sort(tasks_, {}, &FundTaskData::sort);

    if (!listeners_.empty()) return;
    listeners_.push_back(offers::onAnswer(kBuyInfo, [this](const json::Value& data) { onFundBuyInfoReply(data); }));
    listeners_.push_back(offers::onAnswer(kClaimTask, [](const json::Value& data) {
        offers::grantClaimed(data);
        req11004(offers::Wait::UnderOverlay);
    }));
    for (const char* event : {event::kZoneChanged, offers::kLateOrderEvent})
        listeners_.push_back(Events::listen(event, [](const Payload&) { req11004(); }));
    req11004();
}

void FundController::req11004(offers::Wait wait) { offers::ask(kBuyInfo, wait); }

void FundController::claim(const BuyInfo& fund, int taskId)
{
    ui::requestCommand(kClaimTask, json::object({{"Id", fund.Id}, {"TaskId", taskId}}));
}

void FundController::onFundBuyInfoReply(const json::Value& data)
{
    buyInfos_.clear();
    for (const auto& entry : json::items(json::member(data, "List"))) {
        BuyInfo& fund = buyInfos_.emplace_back(BuyInfo{json::getInt(entry, "Type"), json::getInt(entry, "Id")});
        for (const auto& task : json::items(json::member(entry, "Task"))) {
            if (task.IsInt()) fund.ClaimedIds.push_back(task.GetInt());
        }
    }
    Events::send(offers::kBuyInfoEvent);
    if (isClaimAllRewards()) offers::removeButton(SideMenu::Fund);
    checkNotice();
}

const FundController::BuyInfo* FundController::getBuyInfoByType(int type) const
{
    const auto found = std::ranges::find(buyInfos_, type, &BuyInfo::Type);
    return found == buyInfos_.end() ? nullptr : &*found;
}

bool FundController::isClaimed(int taskId) const
{
    return std::ranges::any_of(buyInfos_, [taskId](const BuyInfo& fund) { return std::ranges::count(fund.ClaimedIds, taskId) > 0; });
}

bool FundController::isReached(const FundTaskData& task) { return task.goalQuantity <= StageController::getInstance()->getHighZoneNum(); }

bool FundController::isCanClaim(int type) const
{
    const auto waits = [=, this](const FundTaskData& task) { return task.type == type && isReached(task) && !isClaimed(task.id); };
    return getBuyInfoByType(type) && std::ranges::any_of(tasks_, waits);
}

bool FundController::isClaimAllRewards() const
{
    return std::ranges::all_of(kTypes, [this](int type) { return getBuyInfoByType(type) != nullptr; }) &&
           std::ranges::all_of(tasks_, [this](const FundTaskData& task) { return isClaimed(task.id); });
}

void FundController::checkNotice() const
{
    const bool waits = std::ranges::any_of(kTypes, [this](int type) { return isCanClaim(type); });
    UIMenuNoticeController::getInstance()->setNotice(int(SideMenu::Fund), waits);
}
