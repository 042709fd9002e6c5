#include "partner/panels/ActivityLists.h"

#include "app/GameController.h"
#include "engine/ui/ListView.h"
#include "hero/model/HeroData.h"
#include "hero/model/Heroes.h"
#include "items/screens/PriceButton.h"
#include "items/screens/RewardItemSlot.h"
#include "ui/UIHelper.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr std::string_view kCellFrame = "res/dev/ui/brelt/img/img_brelthaven_qitianle_ui_wupingezi.png";

const DBStructActivity& store() { return *DBStructActivity::getInstance(); }
const BreltController& pack() { return *BreltController::getInstance(); }

}  // namespace

ListView* ActivityList::emptyList()
{
    auto* list = part<ListView>("list");
    list->removeAll();
    list->jumpToTop();
    return list;
}

void ActivityList::showEntries(std::vector<Entry> entries, std::string_view rowLayout, std::string_view scriptHook, Send claim)
{
    std::ranges::stable_sort(entries, {}, &Entry::state);
    const auto writeCount = [](ui::Parts row, const Entry& entry) {
        writeProgress(row, "lbl_prog", format("(%d/%d)", std::min(entry.count, entry.target), entry.target), entry.isMet);
    };

    // Counts keep rising while the party fights. Rows that only differ in them stay in place, under the player's finger.
    const auto isSameReward = [](const Reward& a, const Reward& b) {
        return a.ItemCategory == b.ItemCategory && a.ItemId == b.ItemId && a.Quantity == b.Quantity;
    };
    const auto isSameRow = [&](const Entry& a, const Entry& b) {
        return a.id == b.id && a.state() == b.state() && a.title == b.title && a.target == b.target &&
               std::ranges::equal(a.rewards, b.rewards, isSameReward);
    };
    if (std::ranges::equal(std::exchange(shown_, entries), entries, isSameRow)) {
        for (int i = 0; const Entry& entry : entries) writeCount(part<ListView>("list")->getItem(i++), entry);
        return;
    }

    auto* list = emptyList();
    for (const Entry& entry : entries) {
        ui::Parts row = ui::addRow(list, rowLayout);
        row.writeText("lbl_title", entry.title);
        writeCount(row, entry);
        for (const Reward& reward : entry.rewards) row.part<ListView>("list")->addChild(createRewardCell(reward, kCellFrame));
        GameController::callLuaGlobalFunc(scriptHook, row.getPartsRoot(), "");
        setClaimButton(row, entry.state(), "btnClaimed", claim, entry.id);
    }
}

void ActivityList::setClaimButton(ui::Parts row, State state, std::string_view claimedMark, Send claim, int id)
{
    row.partsOf("btnClaim").writeText("txt", text("ui_brelt_claim"));
    row.partsOf(claimedMark).writeText("txt", text("ui_brelt_claimed"));
    row.showPart(claimedMark, state == State::Claimed);
    row.showPart("btnClaim", state != State::Claimed);

    auto* button = row.part<Widget>("btnClaim");
    PriceButton::onTap(button, state == State::Waiting ? text("ui_condition_not_enough") : "",
                       [this, claim, id] { claim(id, ui::waitFor(this, [](int) {})); }, {.inList = true});
    UIHelper::setNotice(button, state == State::Claimable, {0.05f, 0.08f});
}

void ActivityList::writeProgress(ui::Parts row, std::string_view label, const std::string& progress, bool isMet)
{
    row.writeText(label, progress, {.color = isMet ? ui::kGain : Color::white});
}

// ---- The seven days

ContainerBreltSevenDayGift::ContainerBreltSevenDayGift()
    : ActivityList(DBStructActivity::SevenDayGift, "res/dev/csb/popup/brelt/BreltSevenDayGift.csb", ActivityEvent::SevenDayGift)
{
}

void ContainerBreltSevenDayGift::reloadUI()
{
    const auto& progress = store().sevenDayGiftUserData;
    if (!progress) return;
    std::vector<Entry> entries;
    for (const auto& gift : store().baseActivitySevenDayGiftArray) {
        entries.push_back({gift.Id, text("ui_brelt_xfqtl_1", gift.Day), progress->LoginDay, gift.Day, gift.Reward, pack().isCanClaim(gift),
                           pack().getSevenDayGiftIsClaimedByDay(gift.Id)});
    }
    std::ranges::stable_sort(entries, {}, &Entry::target);
    showEntries(entries, "res/dev/csb/popup/brelt/BreltSevenDayGiftItem.csb", "ContainerBreltSevenDayGift_reloadUI",
                BreltController::send11032);
}

// ---- The board

ContainerBreltTjddd::ContainerBreltTjddd()
    : ActivityList(DBStructActivity::ForgeTask, "res/dev/csb/popup/brelt/BreltTjdd.csb", ActivityEvent::TaskBoard)
{
}

void ContainerBreltTjddd::reloadUI()
{
    auto tasks = store().baseActivityForgeTaskArray;
    std::ranges::stable_sort(tasks, {}, &DB::Struct::BaseActivityForgeTask::GoalType);
    std::vector<Entry> entries;
    for (const auto& task : tasks) {
        if (task.Condition.empty()) continue;
        const int target = task.Condition.front();
        entries.push_back({task.Id, text(format("ui_brelt_tjddd_%d", task.GoalType), target),
                           pack().getForceTaskProgByGoalType(task.GoalType), target, task.Reward, pack().isCanClaim(task),
                           pack().getForceTaskIsFinishById(task.Id)});
    }
    showEntries(entries, "res/dev/csb/popup/brelt/BreltTjdddItem.csb", "ContainerBreltTjddd_reloadUI", BreltController::send11072);
}

// ---- The exploration

ContainerBreltExplore::ContainerBreltExplore()
    : ActivityList(DBStructActivity::BlockAdventure, "res/dev/csb/popup/brelt/BreltExplore.csb", ActivityEvent::Exploration)
{
}

void ContainerBreltExplore::reloadUI()
{
    if (!store().blockAdventureUserData) return;
    auto* list = emptyList();
    for (const auto& task : store().baseActivityBlockAdventureArray) {
        ui::Parts row = ui::addRow(list, "res/dev/csb/popup/brelt/BreltExploreItem.csb");
        GameController::callLuaGlobalFunc("ContainerBreltExplore_SetTitle", row.getPartsRoot(), format("{%d}", task.GoalType));
        setProgText(row, task);
        if (!task.Reward.empty()) {
            const Reward& reward = task.Reward.front();
            ui::add(row.part("ph_reward_slot"), createRewardCell(reward, kCellFrame));
            row.writeText("lbl_reward", format("%sx%s", nameOf(reward) + " ", RewardItemSlot::quantityText(reward)));
        }
        GameController::callLuaGlobalFunc("ContainerBreltExplore_CreateBtns", row.getPartsRoot(), "");
        const State state = pack().getExploreIsClaimedById(task.Id) ? State::Claimed
                            : pack().isCanClaim(task)               ? State::Claimable
                                                                    : State::Waiting;
        setClaimButton(row, state, "panel_claimed", BreltController::send11062, task.Id);
    }
}

void ContainerBreltExplore::setProgText(ui::Parts row, const BreltController::ExploreTask& task)
{
    const std::string key = format("ui_brelt_explore_%d", task.GoalType);
    const int count = pack().getExploreProgress(task);
    const auto& condition = task.Condition;

    if ((task.GoalType == BreltController::Zone || task.GoalType == BreltController::LoginDays) && !condition.empty()) {
        row.writeText("lbl_task", text(key, condition[0]));
        writeProgress(row, "lbl_prog", format("(%d/%d)", std::min(count, condition[0]), condition[0]), pack().isCanClaim(task));
    } else if (task.GoalType == BreltController::HeroGrade && condition.size() > 1) {
        const auto* hero = heroes::find(condition[0]);
        const std::string name = hero ? dbText(hero->BasicData->HeroName) : "";
        const bool isOwned = hero && hero->isOwned();
        row.writeText("lbl_task", text(key, name, condition[1], int(isOwned)));
        writeProgress(row, "lbl_prog", text("ui_brelt_explore_hero", name), isOwned);
        writeProgress(row, "lbl_prog2", text("ui_brelt_explore_hero_grade", std::min(count, condition[1]), condition[1]),
                      pack().isCanClaim(task));
    }
}
