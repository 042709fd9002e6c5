#pragma once

#include "items/data/RewardList.h"
#include "shop/screens/draw/SlotCardDraw.h"
#include "ui/popups/PopupInterface.h"

class HighGradeCardAction;

/// The full-screen entrance of heroes, one per tap, while the music is silent. Its data is a DrawnItem.
class PopupHighGradeCardAction : public PopupInterface {
public:
    PopupHighGradeCardAction() : PopupInterface({.dimming = 0, .opening = ShowPopupType::Normal}) {}

    /// Null if none has opened: no known hero is among them, or another one is open.
    static PopupHighGradeCardAction* open(const std::vector<DrawnItem>& heroes, int order = UIOrder::Reward);

    /// The heroes of these rewards that get an entrance: rare ones, and a single new one. Call it before they are granted.
    static std::vector<DrawnItem> heroesIn(const RewardList& rewards);

    void addData(const DrawnItem& hero);
    void startAction();                                 ///< shows the next hero, or closes after the last
    void setPause(float seconds) { pause_ = seconds; }  ///< after that time it goes on without a tap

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
    engine::Text* hint_ = nullptr;  ///< shown between the entrances
};
