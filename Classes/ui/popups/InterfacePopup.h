#pragma once

namespace engine {
class Node;
}

/// Whatever covers the stage, or a part of a menu, and hears of the back key when it lies on top: popups, menus and the panels that
/// open within them, stories, the black screen of power saving.
class InterfacePopup {
public:
    virtual void closeBack(bool close) = 0;

    static InterfacePopup* findTopmost(engine::Node* root);  ///< of all that is visible below it; may be null

protected:
    ~InterfacePopup() = default;
};
