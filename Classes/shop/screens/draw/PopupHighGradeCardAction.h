#pragma once

#include "items/data/RewardList.h"
#include "shop/screens/draw/SlotCardDraw.h"
#include "ui/popups/PopupInterface.h"

class HighGradeCardAction;

/// The full-screen entrance of heroes, one for each tap, while the music is silent. Its data is a DrawnItem.
class PopupHighGradeCardAction : public PopupInterface {
public:
    PopupHighGradeCardAction() : PopupInterface({.dimming = 0, .opening = ShowPopupType::Normal}) {}

    /// Null when none has opened: there is no hero among them that the game knows, or another is open.
    static PopupHighGradeCardAction* open(const std::vector<DrawnItem>& heroes, int order = UIOrder::Reward);

    /// Who makes an entrance with these rewards: rare heroes, and a single one who is new. To be asked before they are granted.
    static std::vector<DrawnItem> heroesIn(const RewardList& rewards);

    void addData(const DrawnItem& hero);
    void startAction();                                 ///< the next hero; after the last it closes
    void setPause(float seconds) { pause_ = seconds; }  ///< then it goes on without a tap

    void onEnter() override;
    void onExit() override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    std::vector<HighGradeCardAction*> panels_;
    std::size_t current_ = 0;
    bool playing_ = false;
    float pause_ = 0;
    engine::Text* hint_ = nullptr;  ///< between the entrances
};
