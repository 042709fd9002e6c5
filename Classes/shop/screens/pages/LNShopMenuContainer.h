#pragma once

#include "menu/MenuDelegates.h"
#include "shop/screens/pages/LinkedListNode.h"

#include <array>

/// The shop's pages as a ring of buttons, with the chosen one in the middle. A tap or a sideways swipe anywhere turns it.
class LNShopMenuContainer : public engine::Layout {
public:
    static LNShopMenuContainer* create() { return engine::make<LNShopMenuContainer>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setBMContentDelegate(BMContentDelegate* screen) { screen_ = screen; }  ///< its reloadUI() gets the chosen page
    void menuSelect(int page);  ///< for a page that isn't in the ring, reports the current one again

private:
    static constexpr int kPages = 5;

    void swiped(engine::Vec2 way);
    void moveTo(LinkedData* entry);
    void changeMenuUI();
    void markGift();

    std::array<LinkedData, kPages> ring_;
    std::array<LinkedListNode*, kPages> slots_{};
    LinkedData* current_ = ring_.data();
    engine::Node* strip_ = nullptr;
    engine::Weak<engine::Node> swipeArea_;
    engine::Weak<BMContentDelegate> screen_;
    bool moving_ = false;
};
