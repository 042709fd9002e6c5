#pragma once

#include "stats/StatClass.h"
#include "stats/StatDelegates.h"
#include "stats/StatSource.h"

/// The stats of one owner: a hero, an item, a party passive, an owned effect. It has its values whether it is enabled or not,
/// but only an enabled one hands them to its reload delegates. A new one is disabled.
class StatContainer : public STAT::Container {
public:
    using Stats = std::vector<const StatClass*>;  ///< good until its next reload

    explicit StatContainer(STAT::Group group = STAT::Group::None, STAT::Category category = STAT::Category::None, int id = 0);
    ~StatContainer() override;

    Stats getStatList() const;  ///< by stat type
    Stats getStatListBySortNum(bool descending) const;

    void setData(STAT::Source record) { source_ = record; }
    /// Null when it follows another kind of record.
    template <class Record>
    const Record* getData() const
    {
        const auto ofThatKind = []<class Held>(Held held) -> const Record* {
            if constexpr (std::is_convertible_v<Held, const Record*>) return held;
            return nullptr;
        };
        return std::visit(ofThatKind, source_);
    }

    void reload();   ///< reads the record again and tells all that depends on it
    void release();  ///< takes its stats back until the next reload
    bool isEnabledStat() const { return enabled_; }
    void setEnabledStat(bool enabled) { enabled_ = enabled; }  ///< tells nobody; the next reload does

    // Battle power. That of a hero's basic container is the hero's; any other's is what it adds to a hero's.
    FloatsInteger getCombat() const { return combat_; }
    void addCombatDelegate(StatContainer* basicContainer);
    void removeCombatDelegate(StatContainer* basicContainer);
    void addUICombatDelegate(UICombatDelegate* display) { displays_.add(display); }
    void removeUICombatDelegate(UICombatDelegate* display) { displays_.remove(display); }

    // To show an item that nobody need own. Only for equipment and artifacts.
    void setGroup(STAT::Group group) { group_ = group; }
    void setCategory(STAT::Category category) { category_ = category; }
    void setInterfaceData();  ///< of the table row that is its data
    void setInterfaceData(int id, int statGroup, int grade, int buildUp);

private:
    friend class StatManager;

    bool isBasic() const { return category_ == STAT::Category::Basic; }
    void setGrouping(int grouping);
    void rebuild(const STAT::Reading& reading);
    void setCounted(bool counted);
    FloatsInteger getStrength() const;  ///< what its bonuses add to a hero's strength, as a rate
    void setCombat(FloatsInteger combat);
    void setSkillCombat(FloatsInteger combat);
    void updateHeroTotalCombat();
    void onUICombatDelegate();
    void sumParts();

    void join(StatContainer* whole);
    void leave(StatContainer* whole);
    void leaveAll();
    void tellWholes();
    void partChanged();

    STAT::Source source_;
    STAT::Reading reading_;
    std::vector<StatClass> stats_;
    bool enabled_ = false;
    bool counted_ = false;  // its stats have been handed out and not taken back

    FloatsInteger combat_;
    FloatsInteger skillCombat_;
    DelegateList<UICombatDelegate> displays_;

    // Items and passives are parts of heroes' battle powers; an owned effect is a part of its total.
    std::vector<StatContainer*> wholes_;
    std::vector<StatContainer*> parts_;
};
