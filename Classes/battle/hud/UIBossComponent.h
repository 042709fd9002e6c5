#pragma once

#include "battle/hud/BossHPBar.h"
#include "foundation/UIComponentBase.h"

class BossRelayShow;
class BossTimeBar;
class UIModeExit;

/// The panel of a boss fight: name, health, time and the exit button.
class UIBossComponent : public UIComponentBase, public BossPanel {
public:
    using Done = engine::Callback<void()>;

    void showBossUI();  ///< for the boss of the running mode, with the full time
    void hideBossUI();
    void start();
    void stop();
    void setExitVisible(bool visible);
    void setRelayBossArrowVisible();

    // For the boss's character.
    void showHPBar() override { hpBar_->show(); }
    void resetHPBar() override { hpBar_->reset(); }
    void deathHPBar() override { hpBar_->death(); }
    void updateHPBar(HPType type, const FloatsInteger& value, const FloatsInteger& full) override { hpBar_->update(type, value, full); }
    void playActionHPBar(HPActionType type, const FloatsInteger& amount) override { hpBar_->playAction(type, amount); }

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
