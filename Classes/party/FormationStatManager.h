#pragma once

#include "engine/core/Callback.h"
#include "foundation/Singleton.h"
#include "modes/ModeType.h"
#include "party/FormationStatData.h"

class CharObject;

/// Formation groups in use: the one that each mode has equipped (kept on the device), its bonuses in battle, buying and building up.
/// A league index is 1 for the attack party and 2 for the defence; other modes ignore it.
class FormationStatManager : public Singleton<FormationStatManager> {
public:
    using Group = DB::Struct::FormationStat::GroupData;
    using Done = engine::Callback<void(const Group*)>;  ///< null after a refusal

    static constexpr int kDefaultGroup = 51001001;

    bool enabledFormationStat() const;              ///< false while locked, when nothing is equipped
    static int getFormationStatType(int position);  ///< the FormationStat::Line of a cell
    std::vector<Group*> getGroupList() const;       ///< by id
    int getFormationStatCount(bool boughtOnly) const;
    Group* getGroupData(int groupId) const;

    Group* getEquipFormationGroupData(ModeType mode, int leagueIndex = 0);
    void saveEquipFormationGroupData(ModeType mode, int groupId, int leagueIndex = 0);  ///< 0 is the default group
    void equipFormationGroup(ModeType mode, int groupId, int leagueIndex, Done done);   ///< calls back at once with the equipped group
    void equipFormationGroup(ModeType mode, int groupId, Done done) { equipFormationGroup(mode, groupId, 0, std::move(done)); }

    void equipFormationStat(ModeType mode, int leagueIndex = 0);                    ///< reapplies it to all heroes on the field
    void equipFormationStat(ModeType mode, CharObject* hero, int leagueIndex = 0);  ///< for one that has just spawned

    /// Switches on or raises the effect of owning a group. Null means all owned groups, for when the feature is unlocked.
    void setActiveFormationStat(const Group* group, bool newlyBought);

    void buyFormationGroup(int groupId, Done done);
    void buildupFormationGroup(int groupId, Done done);

    void dailyReset() {}
};
