#pragma once

/// Whatever covers the stage and hears of the back key when it lies on top: popups, menus, stories, the black screen of power saving.
class InterfacePopup {
public:
    virtual void closeBack(bool close) = 0;

protected:
    ~InterfacePopup() = default;
};
