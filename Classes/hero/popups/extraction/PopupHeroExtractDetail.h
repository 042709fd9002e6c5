#pragma once

#include "ui/popups/ReportingPopup.h"

class SlotReqItem;
namespace engine {
class Slider;
}

/// Lets the player choose how many of a hero's stones to turn into level stones, and extracts them. Its map holds the hero's "Id".
/// It reports UpType::Remove with that "Id" and the remaining "Quantity".
class PopupHeroExtractDetail : public ReportingPopup {
public:
    PopupHeroExtractDetail();

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void createSlider();
    void choose(int stones);
    void stonesChanged();
    void askToExtract();
    void extractHero();

    int heroId_ = 0;
    int quantity_ = 0;
    engine::Text* heroLine_ = nullptr;
    SlotReqItem* stones_ = nullptr;
    SlotReqItem* yield_ = nullptr;
    engine::Slider* slider_ = nullptr;
    engine::Text* quantityLabel_ = nullptr;
    CustomButton* extractButton_ = nullptr;
};
