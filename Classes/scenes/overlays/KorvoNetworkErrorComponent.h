#pragma once

#include "engine/scene/Component.h"

class SceneNotice;

/// The panel that offers a retry after a failed connection. FailedRequests says what waits, and outlives the scene.
class KorvoNetworkErrorComponent : public engine::Component {
public:
    void show(bool isTryingAgain);  ///< with a spinner then, else with its button
    void hide();

private:
    SceneNotice* panel_ = nullptr;
};
