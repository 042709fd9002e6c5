/*
 * Puts the screen of a league fight together from components that are added by name, and supplies
 * its background. The order of adding matters, as a component may look for one that was added
 * earlier. The background component takes the picture and the music from the league's data.
 */
#include "app/AudioManager.h"
#include "battle/characters/AtlasComponent.h"
#include "battle/stage/SetUIBase.h"
#include "foundation/FindComponent.h"
#include "league/core/PvPController.h"
#include "menu/UIBottomMenuComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

/// The screen of a league fight.
class SetUIBattleLeagueComponent : public SetUIBase {
protected:
    void setContentUI() override
    {
        addToMenu("UIInGameLoadingComponent");
        addToField("UIPvPBackgroundComponent");
        addToMenu("UIResourceComponent");
        addToMenu("UISkillCutComponent");
        addToMenu("PvPBattleScore");  // before the parties, which register with it
        addToMenu("PvPBattleTime");
        // Loads both parties from its onAdd().
        addToField("UIBattleLeagueComponent");
        addToMenu("UISystemBuffComponent");
        // The cast gives null if the component is missing or of another type, and the animation
        // setting is then skipped.
        if (auto* bottom = dynamic_cast<UIBottomMenuComponent*>(addToMenu("UIBottomMenuComponent")))
            bottom->setEnabledBottomHeroAnim(false);
    }
};

/// The arena and its music.
class UIPvPBackgroundComponent : public UIComponentBase {
public:
    void onAdd() override
    {
        UIComponentBase::onAdd();
        createUI();
        complete();
    }

protected:
    void createUI() override
    {
        constexpr int kBehindFighters = 2000;
        const auto* league = PvPController::getInstance()->getBasicData();
        // Without league data there is neither arena nor music, but onAdd() still calls
        // complete().
        if (!league) return;
        auto* arena = Sprite::create(getAtlas()->addSpriteCache(format("res/local/sprite/bg_mode/%s", league->Background)));
        arena->setName("SpBackground");
        UIController::getInstance()->addGameUI(arena, kBehindFighters);
        ui::place(arena, UIPoint::Center);
        AudioManager::getInstance()->playBGM(league->BGM, true);
    }
};

namespace {

// These names must match the text by which the components are added, such as the one in
// setContentUI().
const ComponentClass<SetUIBattleLeagueComponent> composerClass("SetUIBattleLeagueComponent");
const ComponentClass<UIPvPBackgroundComponent> backgroundClass("UIPvPBackgroundComponent");

}  // namespace
