#pragma once

#include "engine/ui/Layout.h"
#include "events/missions/MissionData.h"

class CustomButton;
class PLoadingBar;

namespace engine {
class Sprite;
class Text;
}  // namespace engine

/// The mission strip: one mission's name and reward, with its progress or the button that collects it.
class ContainerMission : public engine::Layout {
public:
    static ContainerMission* create() { return engine::make<ContainerMission>(); }
    bool init() override;

    void setData(DB::Struct::MissionData* mission);  ///< null means the controller's choice; without a mission, the strip is hidden
    bool hasMission() const { return mission_ != nullptr; }

private:
    void showMission();
    void showProgress();
    void collect();

    DB::Struct::MissionData* mission_ = nullptr;
    engine::Text* name_ = nullptr;
    engine::Sprite* rewardIcon_ = nullptr;
    engine::Text* rewardCount_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    engine::Text* count_ = nullptr;
    CustomButton* collectButton_ = nullptr;
};
