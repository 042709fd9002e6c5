#pragma once

#include "items/data/UserResDelegate.h"
#include "menu/side/UISideMenuBase.h"

// The side buttons that others talk to. Those that only work out their own mark stand in SideButtons.cpp.

/// Switches the automatic challenge of bosses. It is there only in the highest zone.
class UISideMenuStageAuto : public UISideMenuBase {
public:
    void playStageAutoAnim();         ///< shows the state anew, or hides the button
    void playRelayAutoAnim(bool on);  ///< only the look

protected:
    void setUI() override;
    void slotTouchEvent() override;

private:
    AnimComponent* animation_ = nullptr;
};

/// Opens the inventory. Gained equipment flies into it.
class UISideMenuUserInven : public UISideMenuBase, private UserResDelegate {
public:
    void setCollectAnimation(bool on) { showsGains_ = on; }

    void onEnter() override;
    void onExit() override;

protected:
    void setUI() override;

private:
    void update(int, int, int, int, bool) override {}
    void update(int, int, FloatsInteger, FloatsInteger, bool) override {}
    void updateItem(int category, int id) override;
    using UISideMenuBase::update;

    AnimComponent* animation_ = nullptr;
    bool showsGains_ = true;
};
