#pragma once

#include "events/missions/GoalWidgets.h"
#include "events/missions/QuestData.h"

/// One daily quest or achievement in the quest popup, with the server's last count.
class SlotQuest : public engine::Layout {
public:
    static SlotQuest* create(engine::Size size);

    void setData(DB::Struct::QuestData* quest);

private:
    void createUI();
    void setUI();
    void reward();

    DB::Struct::QuestData* quest_ = nullptr;
    engine::Sprite* background_ = nullptr;
    goalUI::Emblem emblem_;
    engine::Text* title_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    CustomButton* button_ = nullptr;
};
