#pragma once

#include "partner/panels/ActivityPanel.h"

/// The prize wheel. The server draws; the disc then turns until that prize stands under the pointer.
class ContainerBreltNewPresent : public ActivityPanel {
public:
    ContainerBreltNewPresent();
    void onExit() override;  ///< a prize that was still to be shown is shown at once

private:
    void createUI() override;
    void reloadUI() override;
    void spin();
    void startRoll();
    void endRoll();
    static float getTargetAngle();

    std::vector<engine::Text*> countsLeft_;  // in the order of the prizes
    bool isRolling_ = false;
};
