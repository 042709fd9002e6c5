#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/widgets/CustomUI.h"

enum class UIResourceSlotType : std::int16_t { TopBar = 1, Menu = 2 };

/// The counter of one resource: its icon and how much the player has. A tap explains the resource, or leads to where there is more.
class UIResourceSlot : public CustomUI {
public:
    static UIResourceSlot* create() { return engine::make<UIResourceSlot>(); }

    void setContentSize(engine::Size size) override;
    void setResourceData(int itemId, int subId, UIResourceSlotType type);  ///< once it has its size; `subId` is the hero of hero stones
    int getItemId() const { return itemId_; }
    int getSubId() const { return subId_; }
    void setBlackLayout(bool black);  ///< a stripe behind it

    void refresh();                                                     ///< reads the count again
    void updateUserResource(const FloatsInteger& change, bool isGain);  ///< and marks the change

    void update(float seconds) override;

private:
    std::string getStringQnty() const;
    void uiReload(float iconInset, float textInset);
    void tellChange();
    void userResourceTouchEvent() const;
    void menuResourceTouchEvent() const;

    int itemId_ = 0;
    int subId_ = 0;
    UIResourceSlotType type_ = UIResourceSlotType::TopBar;
    engine::Sprite* picture_ = nullptr;
    engine::Text* count_ = nullptr;
    engine::Text* income_ = nullptr;
    FloatsInteger untold_;  ///< the changes that a popup has covered so far
    float iconScale_ = 1;
};
