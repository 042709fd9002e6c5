#pragma once

#include "app/TimeEventDelegate.h"
#include "battle/characters/FightPanels.h"
#include "foundation/UIComponentBase.h"

namespace DB::Struct::Renew {
struct BossModeData;
}
namespace engine {
class LoadingBar;
class Sprite;
}  // namespace engine

/// The boss dungeon's gauge: dealing a fifth of the boss's health fills it, then the wisp hits twice as hard for a while.
class UIFeverComponent : public UIComponentBase, public TimeEventDelegate, public FeverPanel {
public:
    void setFeverData(const DB::Struct::Renew::BossModeData* level);  ///< prepares it for a fight
    void onDamage(FloatsInteger damage) override;
    void reset();

    void timeUpdate(float seconds) override;
    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    void setFeverUI();
    void onFever();
    void offFever();
    void showFever(bool on);

    FloatsInteger gauge_;
    FloatsInteger goal_;
    bool fever_ = false;
    bool countingDown_ = false;
    float elapsed_ = 0;
    float duration_ = 0;

    engine::Hold<engine::Sprite> frame_;
    engine::Sprite* caption_ = nullptr;
    engine::LoadingBar* bar_ = nullptr;
};
