#pragma once

#include "items/data/UserResDelegate.h"
#include "menu/side/UISideMenuBase.h"

// The side buttons that other code needs. Those that only have their own mark are in SideButtons.cpp.

/// Switches the automatic boss challenge on and off. It is visible only in the highest zone.
class UISideMenuStageAuto : public UISideMenuBase {
public:
    void playStageAutoAnim();         ///< updates the look, or hides the button
    void playRelayAutoAnim(bool on);  ///< only changes the look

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
