#pragma once

#include "items/data/ItemData.h"
#include "ui/popups/ReportingPopup.h"

class ContainerEquipmentInfo;
class PLoadingBar;

/// One piece of equipment in detail, with its build-up. Its map holds the piece's "ItemId", and perhaps "HeroId".
class PopupEquipmentInfo : public ReportingPopup {
public:
    PopupEquipmentInfo();

    void setUpdateUIDelegate(UpdateUIDelegate* opener) override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    using Piece = DB::Struct::Item::UserData;

    void setEquipmentBuild(const Piece& piece);
    void setEquipmentButton(const Piece& piece);
    void buildup();

    int recordId_ = 0;
    ContainerEquipmentInfo* panel_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    CustomButton* buildupButton_ = nullptr;
    CustomButton* requirement_ = nullptr;
};
