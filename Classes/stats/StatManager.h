#pragma once

#include "foundation/Singleton.h"
#include "stats/StatContainer.h"

#include <map>

namespace DB::Struct::Skill {
struct SetData;
}

/// Owns the stat containers of everything that the player can have. A table adds one for each record and says when the record
/// has changed; heroes and displays are delegates of the containers. An operation on a missing container does nothing.
class StatManager : public Singleton<StatManager> {
public:
    using Category = STAT::Category;
    using Group = STAT::Group;
    using ContainerMap = std::map<int, StatContainer*>;

    /// Finds or creates the record's container; for a hero, skin or formation also that of its owned effect.
    /// Null if the record is not of that category. The record must exist until the container is removed.
    StatContainer* addStatContainer(Group group, Category category, STAT::Source record);
    void removeStatContainer(Group group, Category category, int id);  ///< withdraws its stats and its battle power first

    StatContainer* findStatContainer(Category category, int ownerId, Group group = {}) const;
    StatContainer* findStatContainer(Category category, const STAT::Source& record, Group group = {}) const;
    const ContainerMap& findContainerMap(Group group, Category category) const;
    std::vector<StatContainer*> getOwnedGroupList(int ownedGroup) const;  ///< containers of Category::Owned, enabled or not

    // After a change to the record.
    void reload(Category category, int id, Group group = {});
    void buildup(Category category, int id, Group group = {}) { reload(category, id, group); }
    void gradeup(Category category, int id, Group group = {}) { reload(category, id, group); }
    void enabledStatContainer(Category category, int id, bool enabled, Group group = {});
    void releaseStatContainer(Category category, int id, Group group = {});                   ///< withdraws its stats until the next reload
    void updateSkillCombat(int heroId, const DB::Struct::Skill::SetData* changed = nullptr);  ///< reads all the hero's skills again

    void setDelegate(Category category, int id, STAT::ReloadDelegate* delegate, Group group = {});
    void removeDelegate(Category category, int id, STAT::ReloadDelegate* delegate, Group group = {});
    void addUICombatDelegate(UICombatDelegate* display, Category category, int id, Group group = {});
    void removeUICombatDelegate(UICombatDelegate* display, Category category, int id, Group group = {});

    // For display. A hero's own stat is `absolute`: attack and health are amounts, the interval is in seconds. The rest is in percent.
    static const DB::Struct::StatTypeData* getStatUIData(int statType);
    static float convertStatValue(int statType, FloatsInteger value, bool absolute);
    static std::string convertStrStatValue(int statType, FloatsInteger value, bool absolute);  ///< without a unit

    void dailyReset();  ///< deletes all containers without notifying anybody or reading the records

private:
    using Kind = std::pair<Group, Category>;

    StatContainer* create(Group group, Category category, int id);
    void addOwnedEffect(const STAT::Source& record);

    std::map<Kind, ContainerMap> index_;
    std::unordered_map<const StatContainer*, std::unique_ptr<StatContainer>> containers_;
};
