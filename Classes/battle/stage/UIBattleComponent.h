#pragma once

#include "app/GameController.h"
#include "battle/stage/BattleController.h"
#include "foundation/UIComponentBase.h"
#include "modes/ModeType.h"

class MonsterSpawner;

/// Base of the components that run a play scene's fight: receives the outcomes, spawns both sides, and holds play between fights.
class UIBattleComponent : public UIComponentBase, public Battle::ResultDelegate {
public:
    enum class Side { Both = 0, Heroes = 1, Monsters = 2 };

    virtual void initUI() {}  ///< prepares the field before the curtain opens

    // It has a single hold on play, so one start() is enough after any number of stops.
    virtual void start() { hold_.release(); }  ///< called by the scene when the curtain is open
    virtual void stop() { hold_.take(); }

    bool init() override;
    void onAdd() override;
    void onRemove() override;

protected:
    void reloadObject(Side side, int keys = 0, int kcoins = 0);  ///< respawns them with these drops; play waits until they are in place
    void resetObject(Side side);                                 ///< removes them from the field
    void idleObject(Side side);
    virtual std::string_view getMonsters() const { return "UIMobFormationComponent"; }  ///< the component that spawns them

    ModeType modeType_ = ModeType::None;
    bool resultHandled_ = false;  ///< any further outcomes of the same fight are ignored

private:
    MonsterSpawner* monstersOf(Side side) const;

    PlayHold hold_;
};
