#pragma once

namespace engine {
class Node;
}

/// Anything that covers the stage or a part of a menu, and gets the back key when it is on top: popups, menus and the panels inside them,
/// stories, the black screen of power saving.
class InterfacePopup {
public:
    virtual void closeBack(bool close) = 0;

    static InterfacePopup* findTopmost(engine::Node* root);  ///< of everything visible below the root; may be null

protected:
    ~InterfacePopup() = default;
};
