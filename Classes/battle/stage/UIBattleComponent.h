#pragma once

#include "app/GameController.h"
#include "battle/stage/BattleController.h"
#include "foundation/UIComponentBase.h"
#include "modes/ModeType.h"

class MonsterSpawner;

/// Base of what runs the fight of a play scene: it hears the outcomes, brings both sides onto the field, and holds play in between.
class UIBattleComponent : public UIComponentBase, public Battle::ResultDelegate {
public:
    enum class Side { Both = 0, Heroes = 1, Monsters = 2 };

    virtual void initUI() {}  ///< sets the field, before the curtain opens

    // The driver has one hold on play: however often it has stopped, one start() ends that.
    virtual void start() { hold_.release(); }  ///< the scene calls it when the curtain is open
    virtual void stop() { hold_.take(); }

    bool init() override;
    void onAdd() override;
    void onRemove() override;

protected:
    void reloadObject(Side side, int keys = 0, int kcoins = 0);  ///< anew, with these drops; play waits until they stand
    void resetObject(Side side);                                 ///< off the field
    void idleObject(Side side);
    virtual std::string_view getMonsters() const { return "UIMobFormationComponent"; }  ///< what brings them in

    ModeType modeType_ = ModeType::None;
    bool resultHandled_ = false;  ///< further outcomes of the same fight don't count

private:
    MonsterSpawner* monstersOf(Side side) const;

    PlayHold hold_;
};
