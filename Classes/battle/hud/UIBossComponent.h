#pragma once

#include "battle/hud/BossHPBar.h"
#include "foundation/UIComponentBase.h"

class BossRelayShow;
class BossTimeBar;
class UIModeExit;

/// The panel over a boss fight: name, health, time and the way out.
class UIBossComponent : public UIComponentBase {
public:
    using Done = engine::Callback<void()>;

    void showBossUI();  ///< for the boss of the running mode, with the full time
    void hideBossUI();
    void start();
    void stop();
    void setExitVisible(bool visible);
    void setRelayBossArrowVisible();

    // For the boss's character.
    void showHPBar() { hpBar_->show(); }
    void resetHPBar() { hpBar_->reset(); }
    void deathHPBar() { hpBar_->death(); }
    void updateHPBar(BossHPBar::HPType type, const FloatsInteger& value, const FloatsInteger& full) { hpBar_->update(type, value, full); }
    void playActionHPBar(BossHPBar::HPActionType type, const FloatsInteger& amount) { hpBar_->playAction(type, amount); }

    // When one stage boss follows another at once.
    void playStageRelayButton(Done done);
    void playStageRelayAction(Done done);
    void resetStageRelayAction();

    void onAdd() override;

protected:
    void createUI() override;

private:
    void setBossInfo();
    BossRelayShow& getRelayShow();

    engine::Node* layout_ = nullptr;
    engine::Node* info_ = nullptr;
    engine::Sprite* element_ = nullptr;
    engine::Text* title_ = nullptr;
    UIModeExit* exit_ = nullptr;
    engine::Hold<BossHPBar> hpBar_;
    BossTimeBar* timeBar_ = nullptr;
    BossRelayShow* relayShow_ = nullptr;
};
