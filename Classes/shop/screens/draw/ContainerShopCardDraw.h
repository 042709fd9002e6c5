#pragma once

#include "shop/screens/draw/SlotCardDraw.h"
#include "ui/Sound.h"

/// The board of one draw: its cards pop in face down, wait for a tap, and turn over one after another. A rare hero interrupts
/// that with a reveal. The skip button ends it at any moment.
class ContainerShopCardDraw : public engine::Layout {
public:
    static ContainerShopCardDraw* create(engine::Size size, ui::Sound skipSound = ui::Sound::None);

    void start(const std::vector<DrawnItem>& items);  ///< lays them out, still hidden; without any, the last ones again
    void playAction();                                ///< they pop in
    void skipCardSlots();
    bool IsEnabledSkip() const { return !complete_; }

    engine::Callback<void()> onComplete;  ///< all cards lie face up

    static float getCardSlotScale(int count);
    static engine::Vec2 getCardSlotPosition(engine::Size room, float cardHeight, int index, int count);  ///< counted from 0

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
