#pragma once

#include "engine/core/Callback.h"
#include "foundation/Singleton.h"
#include "modes/ModeType.h"
#include "party/FormationStatData.h"

class CharObject;

/// Formation groups in use: which one each mode has equipped (kept on the device), what it gives in battle, buying and building up.
/// A league index is 1 for the attack party and 2 for the defence; other modes don't read it.
class FormationStatManager : public Singleton<FormationStatManager> {
public:
    using Group = DB::Struct::FormationStat::GroupData;
    using Done = engine::Callback<void(const Group*)>;  ///< null when it was refused

    static constexpr int kDefaultGroup = 51001001;

    bool enabledFormationStat() const;              ///< while the feature is locked, nothing is equipped
    static int getFormationStatType(int position);  ///< the FormationStat::Line of a cell
    std::vector<Group*> getGroupList() const;       ///< by id
    int getFormationStatCount(bool boughtOnly) const;
    Group* getGroupData(int groupId) const;

    Group* getEquipFormationGroupData(ModeType mode, int leagueIndex = 0);
    void saveEquipFormationGroupData(ModeType mode, int groupId, int leagueIndex = 0);  ///< 0 is the default group
    void equipFormationGroup(ModeType mode, int groupId, int leagueIndex, Done done);   ///< calls back at once, with what is equipped
    void equipFormationGroup(ModeType mode, int groupId, Done done) { equipFormationGroup(mode, groupId, 0, std::move(done)); }

    void equipFormationStat(ModeType mode, int leagueIndex = 0);                    ///< anew for all heroes on the field
    void equipFormationStat(ModeType mode, CharObject* hero, int leagueIndex = 0);  ///< for one that has just spawned

    /// Switches a group's owned effect on, or raises it. Null means all that are owned, for the moment when the feature opens.
    void setActiveFormationStat(const Group* group, bool newlyBought);

    void buyFormationGroup(int groupId, Done done);
    void buildupFormationGroup(int groupId, Done done);

    void dailyReset() {}
};
