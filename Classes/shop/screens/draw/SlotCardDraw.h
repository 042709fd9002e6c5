#pragma once

#include "ui/widgets/CardSlot.h"

/// The data that a card needs about one drawn or crafted item. Cards keep a copy, because the next draw replaces the table's records.
struct DrawnItem {
    int ItemId = 0;
    int ItemCategory = 0;  ///< only heroes and equipment have a face
    int Grade = 1;
    bool IsNew = false;

    bool isRareHero() const;  ///< gets its own reveal
};

/// A card that is face down until turnOver() or showFace(). When its button is enabled, a tap explains the item.
class SlotCardDraw : public CardSlot {
public:
    static SlotCardDraw* create() { return engine::make<SlotCardDraw>(); }
    bool init() override;

    void setData(const DrawnItem& item);
    const DrawnItem& getItem() const { return item_; }

    void turnOver();  ///< animCompleteCallback() gets "press" at the end
    void showFace();

    // If the player already had the hero, the card shows the stones that it turned into: permanently at first, and then now and then.
    void playStoneQuantityAction();
    void stopStoneQuantityAction();

private:
    void reloadStoneQuantity();

    DrawnItem item_;
    engine::Node* newMark_ = nullptr;
    engine::Node* stoneBadge_ = nullptr;
};
