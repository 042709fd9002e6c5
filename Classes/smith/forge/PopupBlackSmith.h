#pragma once

#include "smith/craft/CraftData.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/popups/PopupInterface.h"

class ContainerBlackSmith;
class ContainerBlackSmithReqItem;
class ContainerCardDraw;

/// Where equipment is crafted: the player pays, the smith works in the dark, and the pieces come as cards.
class PopupBlackSmith : public PopupInterface, public UpdateUIDelegate {
public:
    PopupBlackSmith() : PopupInterface({.dimming = 0.75f}) {}

    void updateUI(UpType kind, const engine::Payload& data) override;
    void closeBack(bool close) override;  ///< during a craft: skips it, then puts its cards away
    bool getActionRunning() const;

    int returnInventoryType = 0;  ///< the tab of the bag that opens again when it closes; 0 for none

protected:
    void createUI() override;
    void setData(const engine::Payload&) override { reloadUI(); }

private:
    void createPage();
    void createBSmithExtractButton();
    void reloadUI();
    void leave();

    void makeAction(const DB::Struct::Craft::LevelData& level);
    void completeAction();
    void removeCardDraw();
    void tellOfPromotion(int formerLevel);  ///< the smith's, if the craft has brought one

    ContainerBlackSmith* smith_ = nullptr;
    ContainerBlackSmithReqItem* costs_ = nullptr;
    engine::Text* chances_ = nullptr;
    engine::Text* bagCount_ = nullptr;
    engine::Layout* darkness_ = nullptr;
    engine::Text* hint_ = nullptr;
    ContainerCardDraw* cards_ = nullptr;  ///< null between crafts
    int craftedAtLevel_ = 0;
};
