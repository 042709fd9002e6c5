#pragma once

#include "stats/StatClass.h"
#include "stats/StatDelegates.h"
#include "stats/StatSource.h"

/// The stats of one owner: a hero, an item, a party passive or an owned effect. It always has its values,
/// but passes them to its reload delegates only while it is enabled. A new one is disabled.
class StatContainer : public STAT::Container {
public:
    using Stats = std::vector<const StatClass*>;  ///< valid until the next reload

    explicit StatContainer(STAT::Group group = STAT::Group::None, STAT::Category category = STAT::Category::None, int id = 0);
    ~StatContainer() override;

    Stats getStatList() const;  ///< by stat type
    Stats getStatListBySortNum(bool descending) const;

    void setData(STAT::Source record) { source_ = record; }
    /// Null if its record is of another kind.
    template <class Record>
    const Record* getData() const
    {
        const auto ofThatKind = []<class Held>(Held held) -> const Record* {
            if constexpr (std::is_convertible_v<Held, const Record*>) return held;
            return nullptr;
        };
        return std::visit(ofThatKind, source_);
    }

    void reload();   ///< reads the record again and notifies everything that depends on it
    void release();  ///< withdraws its stats until the next reload
    bool isEnabledStat() const { return enabled_; }
    void setEnabledStat(bool enabled) { enabled_ = enabled; }  ///< notifies nobody until the next reload

    // Battle power. For a hero's basic container it is the hero's total, for any other container its share in a hero's.
    FloatsInteger getCombat() const { return combat_; }
    void addCombatDelegate(StatContainer* basicContainer);
    void removeCombatDelegate(StatContainer* basicContainer);
    void addUICombatDelegate(UICombatDelegate* display) { displays_.add(display); }
    void removeUICombatDelegate(UICombatDelegate* display) { displays_.remove(display); }

    // For showing an item that the player may not own. Only for equipment and artifacts.
    void setGroup(STAT::Group group) { group_ = group; }
    void setCategory(STAT::Category category) { category_ = category; }
    void setInterfaceData();  ///< from the table row that is its data
    void setInterfaceData(int id, int statGroup, int grade, int buildUp);

private:
    friend class StatManager;

    bool isBasic() const { return category_ == STAT::Category::Basic; }
    void setGrouping(int grouping);
    void rebuild(const STAT::Reading& reading);
    void setCounted(bool counted);
    FloatsInteger getStrength() const;  ///< how much its bonuses strengthen a hero, as a rate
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
    bool counted_ = false;  // its stats have been passed on and not withdrawn

    FloatsInteger combat_;
    FloatsInteger skillCombat_;
    DelegateList<UICombatDelegate> displays_;

    // Items and passives are parts of a hero's battle power; an owned effect is a part of its total.
    std::vector<StatContainer*> wholes_;
    std::vector<StatContainer*> parts_;
};
