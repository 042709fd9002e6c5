#pragma once

#include "app/GameController.h"
#include "scenes/KorvoSceneBase.h"

#include <string_view>

class UIBattleComponent;

/// The base of the scenes in which heroes fight. Each builds its screen behind the closed curtain, holds play until the curtain has opened,
/// and then starts its battle.
class KorvoScenePlay : public KorvoSceneBase {
public:
    void onExit() override;

protected:
    /// The differences between play scenes. Components are named by their classes.
    struct Setup {
        std::string_view cache{};     ///< its key in the list of files to load in advance
        std::string_view composer{};  ///< builds the screen
        std::string_view battle{};    ///< runs the fight, on the game layer
        bool dungeonObjects = false;  ///< on the field, instead of fighters
        int menuContent = 0;          ///< the bottom menu's content afterwards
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
