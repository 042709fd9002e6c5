#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/widgets/CustomUI.h"

enum class UIResourceSlotType : std::int16_t { TopBar = 1, Menu = 2 };

/// The counter of one resource: its icon and the player's amount. A tap explains the resource, or leads to where the player can get more.
class UIResourceSlot : public CustomUI {
public:
    static UIResourceSlot* create() { return engine::make<UIResourceSlot>(); }

    void setContentSize(engine::Size size) override;
    void setResourceData(int itemId, int subId, UIResourceSlotType type);  ///< after its size is set; for hero stones, `subId` is the hero
    int getItemId() const { return itemId_; }
    int getSubId() const { return subId_; }
    void setBlackLayout(bool black);  ///< a stripe behind the counter

    void refresh();                                                     ///< reads the count again
    void updateUserResource(const FloatsInteger& change, bool isGain);  ///< reads the count again and marks the change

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
    FloatsInteger untold_;  ///< changes that couldn't be shown yet because of a popup
    float iconScale_ = 1;
};
