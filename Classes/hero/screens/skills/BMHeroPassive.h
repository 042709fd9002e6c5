#pragma once

#include "hero/screens/skills/PassiveTrack.h"
#include "menu/MenuContentInterface.h"

namespace engine {
class ScrollView;
}

/// The second tab of a hero's screen: the skills of each grade, on a track that is filled up to the next one.
class BMHeroPassive : public MenuContentInterface, public UpdateUIDelegate {
public:
    static BMHeroPassive* create() { return engine::make<BMHeroPassive>(); }
    bool init() override;
    void setData(const engine::Payload&) override;
    void updateUI(UpType kind, const engine::Payload& data) override;  ///< the skill with the map's "ReqGrade" was raised

private:
    PassiveTrack track_;
};
