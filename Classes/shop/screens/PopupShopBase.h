#pragma once

#include "shop/screens/ShopUpdateDelegate.h"
#include "ui/popups/ReportingPopup.h"

class RewardItemSlot;
class ShopButton;

namespace DB::Struct::Shop {
struct Product;
}

/// The frame of popups that offer one thing: its picture and name above a row of rewards, followed by a description and the buttons.
/// A derived popup fills these in setData(), and then calls uiReload().
class PopupShopBase : public ReportingPopup {
public:
    void setShopDelegate(ShopUpdateDelegate* delegate) { shopDelegate_ = delegate; }

    virtual bool getTouchAction() const { return touchAction_; }
    virtual void setTouchAction(bool playing);  ///< while an animation is playing, a tap on the background doesn't close it

protected:
    PopupShopBase();

    void createUI() override;
    void setData(const engine::Payload& data) override = 0;

    void createContainerBottomRewardSlots(int count);  ///< only the first call has an effect
    CustomButton* createContainerBottomRewardButton();
    /// One of several, at that x of the reward view. The caller sets its data.
    ShopButton* createContainerBottomRewardShopButton(const DB::Struct::Shop::Product& product, int count = 1, float x = 0);
    void uiReload();

    engine::Layout* bodyContainer_ = nullptr;
    CustomUI* bodyWidget_ = nullptr;  ///< picture, clipping frame and name
    engine::ScrollView* rewardView_ = nullptr;
    std::vector<RewardItemSlot*> rewardSlots_;

    engine::Layout* bottomContainer_ = nullptr;
    engine::Sprite* bottomBackground_ = nullptr;
    engine::Text* bottomText_ = nullptr;
    engine::Text* bottomSubText_ = nullptr;

    engine::Weak<ShopUpdateDelegate> shopDelegate_;

private:
    void createContainerBody();
    void createContainerBottom();
    void uiReloadContentBodySize();
    void uiRelaodPosition();

    CustomUI* cornerButton_ = nullptr;
    bool touchAction_ = false;
};
