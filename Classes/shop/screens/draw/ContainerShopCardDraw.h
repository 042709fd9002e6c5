#pragma once

#include "shop/screens/draw/SlotCardDraw.h"
#include "ui/Sound.h"

/// The board of one draw: its cards pop in face down, wait for a tap, and turn over one after another. Each rare hero interrupts this with
/// a reveal. The skip button ends it at any time.
class ContainerShopCardDraw : public engine::Layout {
public:
    static ContainerShopCardDraw* create(engine::Size size, ui::Sound skipSound = ui::Sound::None);

    void start(const std::vector<DrawnItem>& items);  ///< lays the cards out, still hidden; without items, the last ones again
    void playAction();                                ///< the cards pop in
    void skipCardSlots();
    bool IsEnabledSkip() const { return !complete_; }

    engine::Callback<void()> onComplete;  ///< all cards are face up

    static float getCardSlotScale(int count);
    static engine::Vec2 getCardSlotPosition(engine::Size room, float cardHeight, int index, int count);  ///< the index starts at 0

private:
    void createUI(ui::Sound skipSound);
    void setPrompt(bool shown);
    void playCardSlots();
    void completeCardSlots(const std::vector<DrawnItem>& unrevealed = {});

    std::vector<DrawnItem> items_;
    std::vector<SlotCardDraw*> cards_;
    std::size_t nextCard_ = 0;
    bool complete_ = false;

    engine::Layout* cardLayout_ = nullptr;
    engine::Layout* touchLayer_ = nullptr;
    engine::Node* prompt_ = nullptr;
    engine::Node* skipButton_ = nullptr;
};
