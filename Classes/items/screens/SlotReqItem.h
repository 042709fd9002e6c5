#pragma once

#include "items/screens/ItemTile.h"

class CustomButton;

/// One material of a price: how much the player owns of it, and on a plate below how much it takes. It enters the scene hidden.
class SlotReqItem : public ItemTile {
public:
    static SlotReqItem* create() { return engine::make<SlotReqItem>(); }
    bool init() override;
    void onEnter() override;

    bool updateUI(int category, int itemId, int required);  ///< whether there is enough; hero stones go by their hero's id
    void show(bool shown) { setVisible(shown); }
    void setReqQuantity(std::string_view text, std::string_view icon = {});
    void setReqQuantityVisible(bool visible);

    engine::Vec2 getInitPos() const { return home_; }
    void setInitPos(engine::Vec2 home) { home_ = home; }

private:
    CustomButton* plate_ = nullptr;
    engine::Vec2 home_;
};
