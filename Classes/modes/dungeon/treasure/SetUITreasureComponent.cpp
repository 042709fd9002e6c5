/*
 * Sets up the screen of a treasure game from the level selected in ModeDataManager. When none is
 * selected, the first level of the first coin group is selected there, so the game added later
 * finds it too. The level's type picks a component from a table, and a level without an entry
 * sends the player back to the stage. The background and the start overlay are added before the
 * game itself, which looks them up.
 */
#include "app/AudioManager.h"
#include "battle/stage/SetUIBase.h"
#include "engine/core/Format.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/UIDungeonBackgroundComponent.h"
#include "scenes/KorvoSceneController.h"

#include <algorithm>

/// Builds the screen of the chosen treasure game.
class SetUITreasureComponent : public SetUIBase {
protected:
    void setContentUI() override;
};

namespace {

const ComponentClass<SetUITreasureComponent> componentClass("SetUITreasureComponent");

constexpr struct Game {
    TreasureDungeonType type;
    std::string_view component;
} kGames[] = {
    {TreasureDungeonType::Gold, "UITGoldDungeonComponent"},
    {TreasureDungeonType::Key, "UITKeyDungeonComponent"},
    {TreasureDungeonType::Ruby, "UITRubyDungeonComponent"},
    {TreasureDungeonType::Coin, "UITKCoinDungeonComponent"},
};

void chooseEasiestCoinLevel()
{
    for (const auto* dungeon : ModeDataManager::getTreasureDungeonGroupList()) {
        if (dungeon->getType() != TreasureDungeonType::Coin) continue;
        ModeDataManager::getInstance()->setSelectedTreasureDungeon(dungeon);
        return ModeDataManager::getInstance()->setSelectedTreasure(ModeDataManager::getTreasureDungeonList(dungeon->DungeonId).front());
    }
}

}  // namespace

void SetUITreasureComponent::setContentUI()
{
    const auto* modes = ModeDataManager::getInstance();
    if (!modes->getSelectedTreasure()) chooseEasiestCoinLevel();
    const auto* level = modes->getSelectedTreasure();
    // Without a level the search is for None, which has no row, so level is not null below the
    // check.
    const Game* game = std::ranges::find(kGames, level ? level->getType() : TreasureDungeonType::None, &Game::type);
    if (game == std::end(kGames)) return KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage);

    addToMenu("UIInGameLoadingComponent");
    AudioManager::getInstance()->stopBGM();
    if (auto* background = dynamic_cast<UIDungeonBackgroundComponent*>(addToField("UIDungeonBackgroundComponent"))) {
        background->setBackgroundSpine(level->Background);
        background->playBackgroundAnim(engine::format("create_%02d", level->Difficulty), false);
    }
    addToField("UIScreenTouch");
    addToMenu("UIModeStartComponent");
    // Comes last: its onAdd() hooks onto the start overlay, and the coin game measures the
    // background.
    addToField(game->component);
}
