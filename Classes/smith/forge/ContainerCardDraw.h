#pragma once

#include "engine/ui/Layout.h"
#include "items/data/ItemData.h"

class ContainerShopCardDraw;

/// The pieces of one craft as cards, on the board that the shop's draws use, in front of a black backdrop.
class ContainerCardDraw : public engine::Layout {
public:
    using Kinds = std::vector<const DB::Struct::Item::BasicData*>;

    /// At first only its skip button shows. The callback runs when all cards are face up.
    static ContainerCardDraw* create(engine::Size size, const Kinds& pieces, engine::Callback<void()> completed);

    void actionCardLayout();  ///< the cards come in, and wait for a tap
    bool IsEnabledSkip() const;
    void skip();

private:
    ContainerShopCardDraw* board_ = nullptr;
    bool isEmpty_ = false;
};
