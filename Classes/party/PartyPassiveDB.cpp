/*
 * Loads the party's passive trees, links each passive to its neighbours in the column and keeps
 * the player's levels. Levels change through a sync from the server or a purchase. Both set levels
 * with setLevel, then call reloadStates, because the tree totals and the unlocked flags are
 * derived from the levels and go stale otherwise. A purchase takes the payment on the device first
 * and raises the level only after the server's reply. Separately, changes in K-Coins decide when
 * the party's button gets its mark.
 */
#include "party/PartyPassiveDB.h"

#include "events/missions/Goals.h"
#include "items/data/Payment.h"
#include "items/data/UserResourceManager.h"
#include "menu/MenuMemory.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UIMenuStateController.h"
#include "net/SyncResController.h"
#include "net/V2SM.h"
#include "stats/CollectStatManager.h"
#include "stats/StatManager.h"

namespace DB {

using GameServer::V2Type;
using Struct::RenewItemPassive::InfoData;
using Struct::RenewItemPassive::TypeData;
using Struct::RenewItemPassive::UpgradeData;

namespace {

// Level that the passive above must reach before the one below it can unlock.
constexpr int kLevelThatOpensNext = 5;
constexpr int kCollectGrade = 1;
constexpr int kCollectState = 2;

// Indexed by SortLineX - 1, so the order here must follow the columns 1 to 4.
constexpr int TypeData::* kColumnEnds[] = {&TypeData::SortLine1End, &TypeData::SortLine2End, &TypeData::SortLine3End,
                                           &TypeData::SortLine4End};

constexpr Column<UpgradeData> kPriceColumns[] = {
    {"Id", &UpgradeData::Id},
    {"PassiveId", &UpgradeData::PassiveId},
    {"BuildUp", &UpgradeData::BuildUp},
    {"CostItemId", &UpgradeData::CostItemId},
    {"ItemCategory", &UpgradeData::ItemCategory},
    {"Quantity", &UpgradeData::Quantity},
};

constexpr Column<TypeData> kKindColumns[] = {
    {"Id", &TypeData::Id},
    {"SortLine1End", &TypeData::SortLine1End},
    {"SortLine2End", &TypeData::SortLine2End},
    {"SortLine3End", &TypeData::SortLine3End},
    {"SortLine4End", &TypeData::SortLine4End},
};

constexpr Column<InfoData> kPassiveColumns[] = {
    {"Id", &InfoData::Id},
    {"PassiveType", &InfoData::PassiveType},
    {"StatGroupGrouping", &InfoData::StatGroupGrouping},
    {"Maximum", &InfoData::Maximum},
    {"Rank", &InfoData::Rank},
    {"SortLineX", &InfoData::SortLineX},
    {"SortLineY", &InfoData::SortLineY},
    {"SortLineLevel", &InfoData::SortLineLevel},
    {"CombatRate", &InfoData::CombatRate},
    {"PassiveName", &InfoData::PassiveName},
    {"Icon", &InfoData::Icon},
};

// The first row needs only a known tree. Lower rows need two things: level 5 in the passive above,
// if there is one, and enough levels in the whole tree. For row 3 that is (3 - 1) * 10 = 20
// levels. It reads totalBuildCount, so the totals must be up to date before the call.
bool isUnlocked(const InfoData& passive)
{
    if (!passive.Type) return false;
    if (passive.SortLineY == 1) return true;
    return (!passive.Prev || passive.Prev->BuildUp >= kLevelThatOpensNext) && passive.Type->totalBuildCount >= passive.getRequiredTotal();
}

}  // namespace

PartyPassiveDB::PartyPassiveDB()
{
    add<Op::GetData>("GetDataById", &PartyPassiveDB::find, "Id");
    add<Op::GetData>("GetTypeData", &PartyPassiveDB::findKind, "PassiveType");
    add<Op::GetData>("GetInitDataBySortlineX", &PartyPassiveDB::findAt, "PassiveType", "SortLineX", "SortLineLevel");
    add<Op::GetList>("GetListByType", &PartyPassiveDB::listByType, "PassiveType");
    add<Op::CallbackData>("Buildup", &PartyPassiveDB::callbackPassiveBuildup, "Id");
    add<Op::Sync>("SyncDataList", &PartyPassiveDB::syncPassiveList);
}

void PartyPassiveDB::load(const TSqliteConnection& connection)
{
    prices_.load(connection, "SELECT * FROM tb_item_passive_upgrade", kPriceColumns);
    kinds_.load(connection, "SELECT * FROM tb_item_passive_type", kKindColumns);
    passives_.load(connection, "SELECT * FROM tb_item_passive", kPassiveColumns);

    // Needs kinds_ and prices_ loaded already: Type points into the first, and setLevel looks up
    // the second.
    for (Passive& passive : passives_) {
        passive.Type = findKind(passive.PassiveType);
        StatManager::getInstance()->addStatContainer(STAT::Group::Item, STAT::Category::PartyPassive, &passive);
        // BuildUp is not a loaded column and is still 0, so this only fills in the price of level
        // 1; setLevel returns before it reports a change.
        setLevel(passive, 0);
    }
    for (Kind& kind : kinds_) linkColumns(kind);
    // Comes after the linking because unlocking depends on Prev as well as on Type.
    reloadStates();
    UserResourceManager::getInstance()->addResDelegate(this);
}

void PartyPassiveDB::clear()
{
    passives_.clear();
    kinds_.clear();
    prices_.clear();
    // Lets the next affordable level count as a new one for the mark.
    canRaise_ = false;
}

void PartyPassiveDB::linkColumns(Kind& kind)
{
    // Holds the passive seen last in each column. The list comes sorted by place, so that one is
    // directly above the next of the same column, even when columns alternate in the list. The
    // first of a column finds null here.
    std::map<int, Passive*> lastOfColumn;
    for (Passive* passive : listByType(kind.Id)) {
        Passive* above = std::exchange(lastOfColumn[passive->SortLineX], passive);
        passive->Prev = above;
        if (above) above->Next = passive;

        // A column outside 1 to 4 is still linked, but has no field for its end.
        if (passive->SortLineX < 1 || passive->SortLineX > Kind::kColumns) continue;
        int& end = kind.*kColumnEnds[passive->SortLineX - 1];
        // The first passive of a column discards the value loaded from the table, and the rest
        // raise it to the largest row. Rows 1, 2 and 4 give 4. A column without passives keeps the
        // loaded value.
        end = std::max(above ? end : 0, passive->SortLineY);
    }
}

InfoData* PartyPassiveDB::findAt(int passiveType, int column, int placeInColumn)
{
    const auto found = passives_.where([&](const Passive& passive) {
        return passive.PassiveType == passiveType && passive.SortLineX == column && passive.SortLineLevel == placeInColumn;
    });
    return found.empty() ? nullptr : found.front();
}

std::vector<InfoData*> PartyPassiveDB::listByType(int passiveType)
{
    return sortedBy(passives_.where([&](const Passive& passive) { return passive.PassiveType == passiveType; }), &Passive::SortLineLevel);
}

// ---- Levels

void PartyPassiveDB::setLevel(Passive& passive, int level)
{
    // Done before the early return, so that Upgrade is filled even if the level stays the same. At
    // level 4 it is the row whose BuildUp is 5; without such a row it is null, which isFinished
    // takes as the top.
    passive.Upgrade = prices_.find(passive.Id, level + 1);
    if (std::exchange(passive.BuildUp, level) == level) return;

    StatManager::getInstance()->enabledStatContainer(STAT::Category::PartyPassive, passive.Id, level > 0);
    StatManager::getInstance()->buildup(STAT::Category::PartyPassive, passive.Id);
    // Callers follow up with one updateServer after all their changes, instead of one for each
    // passive.
    CollectStatManager::getInstance()->updateStatWithoutSendServer(passive.Id, kCollectGrade, level, kCollectState);
}

void PartyPassiveDB::reloadStates()
{
    // Two passes: the totals must be complete before isUnlocked compares them, since one passive's
    // level can open others anywhere in its tree.
    for (Kind& kind : kinds_) kind.totalBuildCount = 0;
    for (const Passive& passive : passives_) {
        if (passive.Type) passive.Type->totalBuildCount += passive.BuildUp;
    }
    for (Passive& passive : passives_) passive.active = isUnlocked(passive);
}

void PartyPassiveDB::syncPassiveList(const engine::json::Value& list)
{
    // Unknown ids are skipped, and passives that the list doesn't mention keep their level.
    for (const auto& record : engine::json::items(list)) {
        if (Passive* passive = find(engine::json::getInt(record, "PassiveId")))
            setLevel(*passive, std::clamp(engine::json::getInt(record, "BuildUp"), 0, 1'000'000));
    }
    reloadStates();
    CollectStatManager::getInstance()->updateServer();
}

void PartyPassiveDB::callbackPassiveBuildup(int id, Done done)
{
    const Passive* passive = find(id);
    // isFinished also covers a null Upgrade, so the price can be dereferenced below.
    if (!passive || !passive->active || passive->isFinished()) return done(nullptr);
    const Payment payment = Payment::take({costOf(*passive->Upgrade)});
    if (!payment) return done(nullptr);

    // Captures the id, not the pointer, since the reply comes later; applyBuildup looks the
    // passive up again and gives null if it is gone.
    V2SM::getInstance()->send(V2Type::ItemPassiveBuildUp, {{"Id", id}}, [this, id, payment, done](int code) {
        // After a shortage the payment is kept, not returned, and done waits until the resources
        // have been read anew.
        if (!isShortage(code)) return done(payment.settle(code) ? applyBuildup(id) : nullptr);
        payment.keep();
        SyncResController::getInstance()->syncResourceByV2Type(V2Type::ItemPassiveBuildUp, [done] { done(nullptr); });
    });
}

InfoData* PartyPassiveDB::applyBuildup(int id)
{
    Passive* passive = find(id);
    if (!passive) return nullptr;
    // Adds one to the level held now; the reply is used only for its result code.
    setLevel(*passive, passive->BuildUp + 1);
    reportGoal(GoalType::PassiveBuildUps);
    reloadStates();
    CollectStatManager::getInstance()->updateServer();
    return passive;
}

// ---- The mark on the party's button

bool PartyPassiveDB::areAtTop() { return std::all_of(passives_.begin(), passives_.end(), std::mem_fn(&Passive::isFinished)); }

bool PartyPassiveDB::canAffordNextLevel()
{
    // Compares each price with the whole purse on its own, so one affordable passive is enough.
    return std::any_of(passives_.begin(), passives_.end(), [](const Passive& passive) {
        return passive.active && !passive.isFinished() && Payment::canAfford({costOf(*passive.Upgrade)});
    });
}

/// Shows the mark only when the K-Coins become enough: a player who has looked doesn't have to buy.
void PartyPassiveDB::update(int itemId, int, FloatsInteger, FloatsInteger, bool)
{
    if (itemId != ItemId::KCoin) return;
    const bool canRaise = UIMenuStateController::getInstance()->isMenuState(SubMenu::PartyBuff) && canAffordNextLevel();
    // Stores the new state before deciding, so only a change from false to true shows the mark.
    // Further gains leave it true and do nothing; dropping below the price makes it false, and the
    // next rise counts again. A rise while the party menu is open is used up without a mark.
    if (std::exchange(canRaise_, canRaise) || !canRaise || MenuMemory::getBottomMenu() == MainMenu::Party) return;
    UIMenuNoticeController::getInstance()->setNotice(MainMenu::Party, true);
}

}  // namespace DB
