#pragma once

#include "app/TimeEventDelegate.h"
#include "ui/popups/PopupInterface.h"

class AdPButton;
class RewardItemSlot;
class RewardList;
struct DrawnItem;

/// Opened when a zone's boss is defeated: shows the zone's reward, claims it and grants it. If the game is playing unattended, all this
/// happens automatically and the popup closes.
class PopupStageResult : public PopupInterface, public TimeEventDelegate {
public:
    PopupStageResult();

    void playAction();  ///< shows the current zone's reward
    float getFxTime() const { return fxTime_; }
    void setFxTime(float factor) { fxTime_ = factor; }  ///< a factor on the time until it closes by itself
    bool getTest() const { return test_; }
    void setTest(bool on) { test_ = on; }  ///< if on, the next claim only closes it

    // Other ways to claim, which the stage doesn't offer.
    void setAdvButtonAction();
    void setAllButtonAction();
    void waitZoneClear(float seconds);  ///< claims when the countdown ends

    void closeBack(bool) override;
    void timeUpdate(float seconds) override;

protected:
    void createUI() override;

private:
    enum class State { Unclaimed, Claiming, Refused, Finished };

    void createRewardLayout();
    void playZoneRewardAction();
    void playButtonAction();
    void showClaimButtons(bool shown);
    void showAD();
    void rewardZone(int isAdvertise);
    void granted(const RewardList& rewards);
    PopupInterface* welcome(const std::vector<DrawnItem>& heroes);
    void refused();
    void finish();
    void tapped();

    State state_ = State::Unclaimed;
    float fxTime_ = 1;
    bool test_ = false;
    float secondsToClaim_ = 0;

    engine::Node* content_ = nullptr;
    RewardItemSlot* slot_ = nullptr;
    engine::Widget* claim_ = nullptr;
    AdPButton* adButton_ = nullptr;
    engine::Node* countdown_ = nullptr;
};
