/*
 * Declares the bag popup, which listens to two sources: resource changes through UserResDelegate,
 * and popups opened from it or its tiles through UpdateUIDelegate. Both end in a redraw of the
 * group in group_, either of one tile or of the whole view.
 */
#pragma once

#include "items/data/UserResDelegate.h"
#include "items/screens/inventory/ContainerUserInventory.h"
#include "ui/popups/PopupInterface.h"

class SlotGroupInventory;

/// The bag: equipment by type, hero stones and everything else. Its map may name the tab to show, as "Type".
class PopupUserInventory : public PopupInterface, public UserResDelegate, public UpdateUIDelegate {
public:
    static constexpr const char* kClosedEvent = "ClosePopupUserInventory";

    static void open(int group);
    PopupUserInventory();

    void changeInventoryGroup(int group);

    void updateUI(UpType kind, const engine::Payload& data) override;
    // Both overloads reduce the new quantity to whether something remains, since the grid reads
    // the number itself. A value of 0 makes the tile disappear.
    void update(int itemId, int, int value, int, bool) override { updateResource(itemId, value > 0); }
    void update(int itemId, int, FloatsInteger value, FloatsInteger, bool) override { updateResource(itemId, value > 0); }
    void updateItem(int, int) override {}
    using PopupInterface::update;

    void onEnter() override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void createInventoryGroup();
    void createCornerButtons();
    CustomButton* addBoxButton(std::string_view name, std::string_view picture, std::string_view caption, std::string_view scriptHook,
                               Done tapped);
    void reloadUI();
    void updateResource(int itemId, bool remains);

    void askToBuildUp();
    void autoBuildup();
    void createPopupAutoExtractHeroStone();

    // The tab shown unless the data names a valid one.
    int group_ = InventoryGroup::Resources;
    engine::Text* count_ = nullptr;
    CustomButton* autoBuildupButton_ = nullptr;
    CustomButton* extractStonesButton_ = nullptr;
    // In group order, as created by createInventoryGroup. They are children of the popup's area.
    std::vector<SlotGroupInventory*> tabs_;
    std::map<int, ContainerUserInventory*> containers_;  ///< of the groups that have been shown
};
