#pragma once

#include "engine/ui/Layout.h"
#include "party/FormationStatData.h"
#include "ui/widgets/CustomButton.h"

// The small widgets that show a formation group anywhere. The table owns the records.

class UIPartyFormationStatInterface {
public:
    using Group = DB::Struct::FormationStat::GroupData;

    virtual ~UIPartyFormationStatInterface() = default;
    virtual void setData(const Group* group) = 0;
};

/// A group's badge; gray until it is bought.
class PartyFormationStatGroupSlot : public CustomUI, public UIPartyFormationStatInterface {
public:
    static PartyFormationStatGroupSlot* create() { return engine::make<PartyFormationStatGroupSlot>(); }
    bool init() override;

    void setData(const Group* group) override;  ///< null refreshes the current group; hidden without a group
    const Group* getGroup() const { return group_; }
    void setEquipTextVisible(bool visible);
    void playFormationStatSlotAction();

private:
    const Group* group_ = nullptr;
    engine::Text* equipped_ = nullptr;
};

/// One bonus of a group: its value and its gain per level. Until the group is bought, its value at the last level, in gray.
class PartyFormationStatValueSlot : public CustomButton {
public:
    static constexpr engine::Size kSize{146, 60};

    static PartyFormationStatValueSlot* create() { return engine::make<PartyFormationStatValueSlot>(); }
    bool init() override;

    void setData(const DB::Struct::FormationStat::StatData& stat);
    void setData(const DB::Struct::FormationStat::GroupData& group);  ///< the bonus for owning it
    void setBuildupRateVisible(bool visible);
    void playAction();

private:
    void setStatValueSlot(const DB::Struct::StatData* row, int level, int maximum);

    engine::Text* gain_ = nullptr;
};

/// A group's bonus for the front, the centre or the rear.
class PartyFormationStatSlot : public engine::Layout {
public:
    using Stat = DB::Struct::FormationStat::StatData;
    static constexpr engine::Size kSize{160, 224};

    static PartyFormationStatSlot* create() { return engine::make<PartyFormationStatSlot>(); }
    static std::string nameOfLine(int line);
    bool init() override;

    void setData(const Stat& stat);
    void playFormationStatSlotAction();

private:
    CustomUI* sign_ = nullptr;
    engine::Text* line_ = nullptr;
    engine::Text* level_ = nullptr;
    PartyFormationStatValueSlot* value_ = nullptr;
};
