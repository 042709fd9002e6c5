#pragma once

#include "app/GameController.h"
#include "scenes/KorvoSceneBase.h"

#include <string_view>

class UIBattleComponent;

/// Base of the scenes in which heroes fight. Each builds its screen behind the closed curtain, holds play until that has opened,
/// and then starts its battle.
class KorvoScenePlay : public KorvoSceneBase {
public:
    void onExit() override;

protected:
    /// What sets one apart from another. Components go by their class names.
    struct Setup {
        std::string_view cache{};     ///< its key in the list of what is loaded ahead
        std::string_view composer{};  ///< builds the screen
        std::string_view battle{};    ///< runs the fight, on the game layer
        bool dungeonObjects = false;  ///< on the field, in place of fighters
        int menuContent = 0;          ///< what the bottom menu shows afterwards
    };

    explicit KorvoScenePlay(const Setup& setup) : setup_(setup) {}

    void startScene() override;
    virtual void startBattle();
    UIBattleComponent* findBattle() const;

private:
    void setComponent();
    void poolingObject() const;
    void openCurtain();

    Setup setup_;
    PlayHold hold_;
};
