#pragma once

#include "events/missions/AdventureManager.h"
#include "events/missions/GoalWidgets.h"

/// A milestone of the adventure pass as a row of a list: the zones beaten on the way to it, and a button for each of its rewards.
/// Nothing uses it yet.
class SlotContentList : public engine::Layout {
public:
    static SlotContentList* create(engine::Size size);

    void setData(const DB::Struct::ContentData* content);
    void reloadUI();
    void reward(AdventureType track);

private:
    void createUI();

    const DB::Struct::ContentData* content_ = nullptr;
    engine::Sprite* background_ = nullptr;
    goalUI::Emblem emblem_;
    engine::Text* title_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    CustomButton* normalButton_ = nullptr;
    CustomButton* vipButton_ = nullptr;
};
