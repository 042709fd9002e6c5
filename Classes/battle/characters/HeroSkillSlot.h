#pragma once

#include "battle/characters/SkillDelegate.h"
#include "ui/widgets/CustomUI.h"

class CharSkill;
namespace engine {
class LoadingBar;
}

/// The button of a hero's active skill: counts down its cool time, and glows when it is ready. The portrait handles its touches.
class HeroSkillSlot : public CustomUI, public SkillDelegate {
public:
    static HeroSkillSlot* create() { return engine::make<HeroSkillSlot>(); }

    void setSkillUI(int heroId);  ///< empty unless that hero is alive on the field
    void setUsedSkillCallback(engine::Callback<void(float coolTime)> used) { used_ = std::move(used); }
    void deathSkillSlot(bool dead);
    void reset();

    bool isReadySkill() const { return ready_; }
    bool isDead() const { return dead_; }
    void onTouchSkillSlot();

    void timeUpdate(float elapsed) override;
    void changeState(bool ready) override;
    bool init() override;
    void onExit() override;

private:
    const CharSkill* getSkill() const;
    void showSeconds(int seconds);

    engine::LoadingBar* coolTimeBar_ = nullptr;
    engine::Callback<void(float)> used_;
    int shownSeconds_ = 0;
    bool ready_ = false;
    bool dead_ = false;
};

/// The dark cover on the icon of a skill or a buff, which fills from the bottom up.
engine::LoadingBar* addTimeSweep(engine::Node* slot, std::string_view name, engine::Size size, int order);
