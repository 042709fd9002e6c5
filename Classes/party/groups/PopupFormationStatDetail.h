#pragma once

#include "party/groups/FormationStatSlots.h"
#include "ui/popups/ReportingPopup.h"

class PLoadingBar;

/// Where a formation group is bought, built up and equipped for the stage. Its data is the group, which it reports too.
class PopupFormationStatDetail : public ReportingPopup {
public:
    PopupFormationStatDetail();

protected:
    void createUI() override;
    void setData(const engine::Payload& group) override;

private:
    using Group = DB::Struct::FormationStat::GroupData;

    void createInfo();
    void createButtons();
    void reloadUI();
    void setActionButton();
    bool isEquipped() const;

    void buy();
    void buildup();
    void equip();

    const Group* group_ = nullptr;
    PartyFormationStatGroupSlot* badge_ = nullptr;
    engine::Text* name_ = nullptr;
    PLoadingBar* levelBar_ = nullptr;
    CustomButton* material_ = nullptr;
    PartyFormationStatValueSlot* ownedEffect_ = nullptr;
    engine::Node* statsBox_ = nullptr;
    std::vector<PartyFormationStatSlot*> lines_;
    CustomButton* action_ = nullptr;
    CustomButton* equip_ = nullptr;
    engine::Text* status_ = nullptr;
};
