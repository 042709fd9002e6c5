#pragma once

#include "ui/widgets/CardSlot.h"

/// One drawn or crafted thing, as its card needs it. Cards keep a copy: the next draw replaces the table's records.
struct DrawnItem {
    int ItemId = 0;
    int ItemCategory = 0;  ///< only heroes and equipment have a face
    int Grade = 1;
    bool IsNew = false;

    bool isRareHero() const;  ///< worth a reveal of its own
};

/// A card that lies face down until turnOver() or showFace(). A tap, once its button is on, tells about the item.
class SlotCardDraw : public CardSlot {
public:
    static SlotCardDraw* create() { return engine::make<SlotCardDraw>(); }
    bool init() override;

    void setData(const DrawnItem& item);
    const DrawnItem& getItem() const { return item_; }

    void turnOver();  ///< animCompleteCallback() hears "press" when it is done
    void showFace();

    // A hero whom the player had already shows the stones that it has become: steadily at first, then now and then.
    void playStoneQuantityAction();
    void stopStoneQuantityAction();

private:
    void reloadStoneQuantity();

    DrawnItem item_;
    engine::Node* newMark_ = nullptr;
    engine::Node* stoneBadge_ = nullptr;
};
