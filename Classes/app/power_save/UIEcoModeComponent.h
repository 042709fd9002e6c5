#pragma once

#include "app/TimeEventDelegate.h"
#include "app/power_save/EcoModeScreen.h"
#include "foundation/UIComponentBase.h"
#include "items/data/UserResDelegate.h"

/// Power-save mode: the stage plays on behind a black screen, silent and at twenty frames a second, while this counts what it achieves.
class UIEcoModeComponent : public UIComponentBase, public TimeEventDelegate, public UserResDelegate {
public:
    static UIEcoModeComponent* create() { return engine::make<UIEcoModeComponent>(); }

    static bool canStart();  ///< only on the stage
    static void start();     ///< called for the player; does nothing outside the stage

    void onEcoMode();  ///< enters the mode, or continues it in a new scene
    void offEcoMode();
    bool isActive() const { return screen_ != nullptr; }

    // Reports from the stage.
    void setWaveNavi(bool first);  ///< true: a new row of waves; false: a wave was cleared
    void setStageBoss();
    void updateStageDropEquipment();

    void onAdd() override;
    void onRemove() override;
    void timeUpdate(float seconds) override;
    void update(int id, int, int, int change, bool gain) override { countResource(id, change, gain); }
    void update(int id, int, FloatsInteger, FloatsInteger change, bool gain) override { countResource(id, change, gain); }
    void updateItem(int category, int id) override;
    using UIComponentBase::update;

private:
    void createUI() override;
    void removeEcoModeUI();
    void count(int& counter);
    void countResource(int id, FloatsInteger change, bool gain);

    engine::Hold<EcoModeScreen> screen_;
    EcoModeTally tally_;
};
