#pragma once

#include "app/GameController.h"
#include "battle/stage/BattleController.h"
#include "foundation/UIComponentBase.h"
#include "modes/ModeType.h"

class OwedRewards;

class UIBossComponent;
class UIScoreComponent;

/// Base of what runs the fight of a play scene: it hears the outcomes, brings both sides onto the field, and holds play in between.
class UIBattleComponent : public UIComponentBase, public Battle::ResultDelegate {
public:
    enum class Side { Both = 0, Heroes = 1, Monsters = 2 };

    virtual void initUI() {}  ///< sets the field, before the curtain opens

    // The driver has one hold on play: however often it has stopped, one start() ends that.
    void start();  ///< the scene calls it when the curtain is open
    void stop();

    bool init() override;
    void onAdd() override;
    void onRemove() override;

protected:
    void createBossUI();  ///< once; the score panel for the world boss

    void reloadObject(Side side);  ///< anew; play waits until they stand
    void resetObject(Side side);   ///< off the field
    void idleObject(Side side);

    void createResultPopup(float playTime, int rank, const OwedRewards& paid);

    ModeType modeType_ = ModeType::None;
    bool resultHandled_ = false;  ///< further outcomes of the same fight don't count
    UIBossComponent* bossUI_ = nullptr;
    UIScoreComponent* scoreUI_ = nullptr;

private:
    void startByBattleLeague();
    template <class Action>
    void withMonsters(Side side, Action action) const;

    PlayHold hold_;
    bool leagueStarted_ = false;
};
