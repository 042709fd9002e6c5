#pragma once

#include "foundation/Singleton.h"
#include "hero/model/HeroData.h"
#include "hero/model/SkillData.h"
#include "party/FormationStatData.h"
#include "stats/BTSContainer.h"

#include <map>
#include <variant>

class CharObject;

/// The battle-time stats: the buffs of formations, attributes, supporters and skills. They exist in the battle group only.
///
///     buffs->giveBuff(Category::Support, hero, fighters);
class BTSManager : public Singleton<BTSManager> {
public:
    using Category = STAT::Category;
    using Group = STAT::Group;
    using Source = std::variant<const DB::Struct::FormationStat::StatData*, const DB::Struct::Hero::AttributeData*,
                                const DB::Struct::Hero::UserData*, const DB::Struct::Skill::SetData*>;

    static constexpr int kOtherSide = 100'000'000;  ///< added to the ids of the opponent's containers

    /// Describes a record's buff: at the player's level and grade for the player's side, at the given ones for the opponent's.
    /// Empty if the record has no buff of that category.
    static engine::ValueMap getParam(Category category, Source record, bool playerSide = true, int level = 0, int grade = 0);

    /// Finds or creates the container and passes it to the delegate at once. Null for an empty map.
    BTSContainer* addContainer(Group group, Category category, const engine::ValueMap& parameters,
                               STAT::ReloadDelegate* delegate = nullptr);
    void giveBuff(Category category, const engine::ValueMap& buff, const std::vector<CharObject*>& receivers);  ///< in battle
    void giveBuff(Category category, Source record, const std::vector<CharObject*>& receivers);                 ///< the player's

    BTSContainer* findContainer(Category category, int containerId, Group group = Group::Battle) const;
    BTSContainer* findContainer(Category category, Source record, Group group = Group::Battle) const;  ///< the player's

    /// Sets the level of one of the player's buffs. For a skill, the id is that of its own row, not of its buff.
    void buildup(Category category, int id, int level, Group group = Group::Battle);

    // The delegates give up a container's values before it is destroyed.
    void removeContainer(Category category, int containerId, Group group = Group::Battle);
    void removeContainerMap(Category category, Group group = Group::Battle);
    void clearAll();
    void dailyReset() { clearAll(); }

    // For display.
    static FloatsInteger getStatRateValue(int level, FloatsInteger basicRate, FloatsInteger buildUpRate);
    static double getBuffBuildupRate(const DB::Struct::Skill::SetData* skill, int level);
    static std::string getSupportStatView(const DB::Struct::Hero::UserData* hero);  ///< a line for each stat

private:
    std::map<std::pair<Category, int>, std::unique_ptr<BTSContainer>> containers_;
};
