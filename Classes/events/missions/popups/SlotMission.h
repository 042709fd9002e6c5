#pragma once

#include "events/missions/GoalWidgets.h"
#include "events/missions/MissionData.h"
#include "ui/UpdateUIDelegate.h"

/// One row of the mission popup. Its delegate is told when the mission has been collected.
class SlotMission : public engine::Layout {
public:
    static SlotMission* create(engine::Size size, UpdateUIDelegate* delegate);

    void setData(DB::Struct::MissionData* mission);
    void setUI();

private:
    void createUI();
    void reward();

    engine::Weak<UpdateUIDelegate> delegate_;
    DB::Struct::MissionData* mission_ = nullptr;
    engine::Sprite* background_ = nullptr;
    engine::Sprite* icon_ = nullptr;
    engine::Text* title_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    CustomButton* button_ = nullptr;
};
