/*
 * A popup of offline earnings whose fixed parts are built once, while the rest is replaced
 * whenever setData runs again.
 */
#pragma once

#include "ui/popups/PopupInterface.h"

class AdPButton;
class ContainerRewardItem;

/// The player's earnings while away.
class PopupOfflineReward : public PopupInterface {
public:
    PopupOfflineReward() : PopupInterface({.dimming = 0.75f, .backgroundCloses = false}) {}

protected:
    void createUI() override;
    void setData(const engine::Payload&) override;

private:
    void createRewardUI();
    void createOfflineInfoUI();
    void createWagonLine();
    void setBtnUI();
    void showAdv();

    engine::Node* frame_ = nullptr;
    engine::Node* fill_ = nullptr;  // replaced with each reward
    engine::Text* time_ = nullptr;
    CustomButton* collectButton_ = nullptr;
    AdPButton* adButton_ = nullptr;
    // Amount of wood as text, read in setData; the reward slots, the ad check and showAdv all use
    // it.
    std::string wood_;
};
