#pragma once

/// Whatever the back key can close: popups, the menus' content screens, tutorial layers.
class InterfacePopup {
public:
    virtual void closeBack(bool close) = 0;

    /// On when it opens and off when it leaves, for a layer over which the back key asks whether to quit.
    void enabledBackButton(bool on);

protected:
    ~InterfacePopup() = default;
};
