#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "foundation/ComponentDelegates.h"

#include <utility>

/// One step of a scene that takes time: starts in onAdd(), and calls end() when the scene may go on.
class StepComponent : public engine::Component {
protected:
    void end()  ///< only the first call counts
    {
        auto* scene = dynamic_cast<SceneStepDelegate*>(getOwner());
        if (scene && !std::exchange(ended_, true)) scene->nextStep();
    }

private:
    bool ended_ = false;
};
