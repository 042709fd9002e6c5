#pragma once

#include "items/data/OwedRewards.h"
#include "partner/panels/ActivityPanel.h"

struct WheelSpin;

/// The prize wheel. The server draws a prize, then the disc turns until that prize is under the pointer.
class ContainerBreltNewPresent : public ActivityPanel {
public:
    ContainerBreltNewPresent();
    void onExit() override;  ///< shows a pending prize at once

private:
    void createUI() override;
    void reloadUI() override;
    void spin();
    void startRoll(const WheelSpin& spin);
    void endRoll();
    void showPrize();
    static float getTargetAngle(int prizeId);

    std::vector<engine::Text*> countsLeft_;  // in the order of the prizes
    bool isRolling_ = false;
    OwedRewards won_;  // kept while the disc turns
};
