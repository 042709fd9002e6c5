/*
 * Moves the tutorial scene on to the stage. SetUITutorialComponent adds the other component to the
 * menu by name, and that one's onAdd() starts a timer of 0.2 seconds on its owner, which then
 * changes the scene.
 */
#include "battle/stage/SetUIBase.h"
#include "engine/action/Actions.h"
#include "engine/scene/Node.h"
#include "foundation/FindComponent.h"
#include "foundation/UIComponentBase.h"
#include "scenes/KorvoSceneController.h"

using namespace engine;

/// The tutorial scene only switches to the stage, where the first guide plays.
class UITutorialComponent : public UIComponentBase {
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
        getOwner()->runAction(
            sequence({wait(0.2f), call([] { KorvoSceneController::getInstance()->changeScene(KorvoSceneController::Stage); })}));
    }
};

class SetUITutorialComponent : public SetUIBase {
protected:
    // The string has to equal the name that componentClass registers below.
    void setContentUI() override { addToMenu("UITutorialComponent"); }
};

namespace {

const ComponentClass<UITutorialComponent> componentClass("UITutorialComponent");
const ComponentClass<SetUITutorialComponent> composerClass("SetUITutorialComponent");

}  // namespace
