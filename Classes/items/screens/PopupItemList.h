#pragma once

#include "items/screens/ItemListSlot.h"
#include "ui/popups/ReportingPopup.h"

class ItemGrid;

/// A grid to pick one thing from. Its map holds "UIDispType" and whatever that kind of list needs.
class PopupItemList : public ReportingPopup, public UpdateUIDelegate {
public:
    enum DisplayType : int {
        Heroes = 1,     ///< rare ones with stones, except "HeroId"; reports UpType::Refresh with the hero's id
        Equipment = 2,  ///< of "EquipmentType" for "HeroId"; opens the piece's popup, which reports to the opener
        Material = 3,   ///< for "RecordId"; on closing it reports UpType::BuildUp with the chosen id, or 0
        Artifacts = 4,  ///< only to look at
    };

    PopupItemList();

    void updateUI(UpType kind, const engine::Payload& data) override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    using Items = std::vector<ItemListSlot::Item*>;
    using Fill = engine::Callback<void(ItemListSlot*, const ItemListSlot::Item&)>;

    void setHeroList(int excludedHeroId);
    void setEquipmentList(int heroId, int equipmentType);
    void setEquipmentBuildList();
    void setArtifactList();
    void showItems(std::string_view title, engine::Size cell, const Items& items, Fill fill);
    void showTiles(std::string_view title, engine::Size cell, int count, engine::Callback<void(ItemListSlot*, int index)> fill);

    int displayType_ = 0;
    int recordId_ = 0;
    int chosenId_ = 0;
    ItemGrid* grid_ = nullptr;
};
