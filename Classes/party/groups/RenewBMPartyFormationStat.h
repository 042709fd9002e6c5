#pragma once

#include "menu/MenuContentInterface.h"
#include "party/groups/FormationStatSlots.h"

/// The card of one group. A tap opens its popup; its button equips it for the stage.
class SlotPartyFormationStat : public engine::Layout {
public:
    using Group = DB::Struct::FormationStat::GroupData;
    static constexpr engine::Size kSize{180, 404};

    bool init(const Group* group, UpdateUIDelegate* owner);

    void reloadUI(const Group* equipped);
    const Group* getGroup() const { return group_; }

private:
    void setButton(bool isEquipped);
    void equip();
    void showPopup();

    const Group* group_ = nullptr;
    engine::Weak<UpdateUIDelegate> owner_;
    PartyFormationStatGroupSlot* badge_ = nullptr;
    engine::Text* level_ = nullptr;
    engine::Sprite* detailsMark_ = nullptr;
    std::vector<PartyFormationStatValueSlot*> values_;
    CustomButton* button_ = nullptr;
};

/// The strip of all groups' cards.
class ContainerPartyFormationStat : public engine::Layout, public UpdateUIDelegate, public UIPartyFormationStatInterface {
public:
    static ContainerPartyFormationStat* create() { return engine::make<ContainerPartyFormationStat>(); }
    bool init() override;

    void setData(const Group* equipped) override;  ///< also scrolls to it
    void updateUI(UpType kind, const engine::Payload& group) override;

private:
    engine::ScrollView* strip_ = nullptr;
    std::vector<SlotPartyFormationStat*> cards_;
};

/// The party screen's tab of formation groups.
class RenewBMPartyFormationStat : public MenuContentInterface {
public:
    void onEnter() override;
    void setData(const engine::Payload&) override {}
};
