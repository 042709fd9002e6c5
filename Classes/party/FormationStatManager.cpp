/*
 * Remembers which formation group each mode has equipped, gives its bonuses to the heroes in
 * battle, and buys or raises groups. The choice lies in PlayerPrefs, while levels live in
 * FormationStatDB and change when the server's records are synced. Equipping for the stage
 * replaces the buffs at once. After a level change, FormationStatDB calls
 * setActiveFormationStat(), which updates the owned stats and the buffs that are already running.
 */
#include "party/FormationStatManager.h"

#include "app/PlayerPrefs.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharObject.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "foundation/KorvoObjectController.h"
#include "items/data/Payment.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuStateController.h"
#include "net/V2SM.h"
#include "party/FormationStatDB.h"
#include "party/ModeKeys.h"
#include "stats/BTSManager.h"
#include "stats/StatManager.h"

using DB::Struct::FormationStat::Line;
using GameServer::V2Type;
using STAT::Category;
using Bonus = DB::Struct::FormationStat::StatData;
using Group = FormationStatManager::Group;

namespace {

// The choices on players' devices are stored under these names, so a changed string makes a mode
// fall back to kDefaultGroup.
constexpr std::pair<ModeType, const char*> kEquipKeys[] = {
    {ModeType::Stage, "equip.formation.stage"},           {ModeType::BossDungeon, "equip.formation.boss"},
    {ModeType::DailyDungeon, "equip.formation.daily_%d"}, {ModeType::RelicDungeon, "equip.formation.artifact"},
    {ModeType::Tower, "equip.formation.tower"},           {ModeType::WorldBoss, "equip.formation.worldboss.%d"},
};

/// Empty for a mode that equips nothing.
std::string equipKey(ModeType mode, int leagueIndex)
{
    // Only the battle league uses leagueIndex: index 2 gives the key ending in "_2". Other modes
    // ignore it.
    if (mode == ModeType::BattleLeague) return engine::format("SaveEquipFormationBattleLeauge_%d", leagueIndex);
    for (const auto& [keyed, pattern] : kEquipKeys) {
        if (keyed == mode) return keyForMode(mode, pattern);
    }
    return "";
}

DB::FormationStatDB& groups() { return DB::table<DB::FormationStatDB>(); }
bool isUsable(const Group& group) { return group.Bought && group.BuildUp > 0; }

/// By the time of the callback, the answer has updated the table.
void purchase(V2Type request, int groupId, const Cost& cost, FormationStatManager::Done done)
{
    // If the cost can't be taken, the callback gets null at once and nothing is sent.
    const Payment payment = Payment::take({cost});
    if (!payment) return done(nullptr);
    // The payment is copied into the callback so that it can be settled with the answer's code.
    // The group is looked up again by id, since a pointer taken now would not outlive a reload of
    // the table.
    V2SM::getInstance()->send(request, {{"FormationGroupId", groupId}},
                              [payment, groupId, done](int code) { done(payment.settle(code) ? groups().find(groupId) : nullptr); });
}

}  // namespace

bool FormationStatManager::enabledFormationStat() const
{
    // While this is false, no group counts as equipped, no choice is saved and no bonus is given.
    // Buying doesn't depend on it.
    return UIMenuStateController::getInstance()->isMenuState(SubMenu::PartyFormation);
}

int FormationStatManager::getFormationStatType(int position)
{
    // Pass only a fighter's cell. Support slots 2 and 4 have the same numbers as cells and would
    // be taken for front and centre.
    return position == 2 ? Line::Front : position == 4 || position == 6 ? Line::Center : position == 8 ? Line::Rear : Line::None;
}

std::vector<Group*> FormationStatManager::getGroupList() const { return groups().all(); }
Group* FormationStatManager::getGroupData(int groupId) const { return groups().find(groupId); }

int FormationStatManager::getFormationStatCount(bool boughtOnly) const
{
    return int(std::ranges::count_if(getGroupList(), [&](const Group* group) { return group->Bought || !boughtOnly; }));
}

// ---- The equipped group

Group* FormationStatManager::getEquipFormationGroupData(ModeType mode, int leagueIndex)
{
    const std::string key = equipKey(mode, leagueIndex);
    if (!enabledFormationStat() || key.empty()) return nullptr;
    // A mode that has never saved a choice starts with kDefaultGroup.
    Group* group = getGroupData(PlayerPrefs::getInstance()->getForKey(key, kDefaultGroup));
    if (group && !group->Bought && group->BuildUp > 0) {
        PlayerPrefs::getInstance()->setForKey(key, kDefaultGroup);
        group = getGroupData(kDefaultGroup);
    }
    // Even the default group is returned only once it is bought and has reached level 1, so
    // callers must expect null.
    return group && isUsable(*group) ? group : nullptr;
}

void FormationStatManager::saveEquipFormationGroupData(ModeType mode, int groupId, int leagueIndex)
{
    if (groupId == 0) groupId = kDefaultGroup;
    const std::string key = equipKey(mode, leagueIndex);
    const Group* group = getGroupData(groupId);
    // A group that is still at level 0 can't be equipped; the former choice stays, without any
    // message.
    if (!enabledFormationStat() || key.empty() || (group && group->BuildUp < 1)) return;
    PlayerPrefs::getInstance()->setForKey(key, groupId);
    if (mode == ModeType::Stage) equipFormationStat(mode);
}

void FormationStatManager::equipFormationGroup(ModeType mode, int groupId, int leagueIndex, Done done)
{
    saveEquipFormationGroupData(mode, groupId, leagueIndex);
    // Saving may have been refused, so the callback gets what is really equipped now: perhaps the
    // former group, or null.
    done(getEquipFormationGroupData(mode, leagueIndex));
}

// ---- Its bonuses

void FormationStatManager::equipFormationStat(ModeType mode, int leagueIndex)
{
    if (!enabledFormationStat()) return;
    // Removes the former group's buffs from everyone before the new ones are given. The overload
    // for one hero doesn't remove any.
    BTSManager::getInstance()->removeContainerMap(Category::Formation);
    for (CharObject* hero : KorvoObjectController::getInstance()->findCharBattle(IdentityType::Hero))
        equipFormationStat(mode, hero, leagueIndex);
}

void FormationStatManager::equipFormationStat(ModeType mode, CharObject* hero, int leagueIndex)
{
    const Group* group = getEquipFormationGroupData(mode, leagueIndex);
    const int line = hero ? getFormationStatType(hero->getInfoData().position) : Line::None;
    if (!group || line == Line::None) return;
    for (const Bonus* stat : group->Stats) {
        // Each bonus is for one line. A hero on cell 6 stands in the centre, so only stats with
        // FormationType 2 reach him.
        if (stat->FormationType == line)
            BTSManager::getInstance()->giveBuff(Category::Formation, BTSManager::getParam(Category::Formation, stat), {hero});
    }
}

void FormationStatManager::setActiveFormationStat(const Group* group, bool newlyBought)
{
    if (!enabledFormationStat()) return;
    // Null means all groups that are bought and above level 0. Each of them comes back here as a
    // real group, so the recursion is one level deep.
    if (!group) {
        for (const Group* each : getGroupList()) {
            if (isUsable(*each)) setActiveFormationStat(each, newlyBought);
        }
        return;
    }

    StatManager::getInstance()->enabledStatContainer(Category::Owned, group->Id, true);
    // For a new group it ends with switching on its owned stat; the steps below are for a level
    // that has changed.
    if (newlyBought) return;
    StatManager::getInstance()->buildup(Category::Owned, group->Id);
    for (const Bonus* stat : group->Stats) {
        // Only bonuses that are in effect have a container. Those get the new level's values in
        // place; the rest are skipped, so raising a group that isn't equipped gives no buffs.
        BTSContainer* buff = BTSManager::getInstance()->findContainer(Category::Formation, stat);
        if (!buff) continue;
        buff->setParam(BTSManager::getParam(Category::Formation, stat));
        buff->buildup();
    }
}

// ---- Buying

void FormationStatManager::buyFormationGroup(int groupId, Done done)
{
    const Group* group = getGroupData(groupId);
    // A group whose BuildMaximum is 0 can't be bought either, since level 0 already reaches it.
    if (!group || group->BuildUp >= group->BuildMaximum) return done(nullptr);
    purchase(V2Type::UserBuyFormationGroup, groupId, {group->ItemCategory, group->CostItemId, group->Quantity}, done);
}

void FormationStatManager::buildupFormationGroup(int groupId, Done done)
{
    // The price is that of the next level, not the group's own, which only buying uses. A group at
    // level 3 pays the row for level 4, and after the sync NextUpgrade points to level 5. An
    // unknown group or one at its maximum gives null without a request.
    const Group* group = getGroupData(groupId);
    const auto* next = group ? group->NextUpgrade : nullptr;
    if (!next) return done(nullptr);
    purchase(V2Type::UserBuildUpFomrationStat, groupId, {next->ItemCategory, next->CostItemId, next->Quantity}, done);
}
