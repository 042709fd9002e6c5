#pragma once

#include "shop/screens/PopupShopBase.h"

struct TimeRewardData;

/// The present of the time window in its data, in a box that springs open.
class PopupTimeReward : public PopupShopBase {
protected:
    void setData(const engine::Payload& window) override;

private:
    void setContainerBody();
    void setContainerBottom();
    void reloadButton();
    void showActionLayout();
    void doUserTimeReward();
    void completeActionLayout(bool isTaken);

    const TimeRewardData* window_ = nullptr;
    engine::Text* title_ = nullptr;
    CustomButton* collectButton_ = nullptr;
    engine::Node* overlay_ = nullptr;  // while the box opens
};
