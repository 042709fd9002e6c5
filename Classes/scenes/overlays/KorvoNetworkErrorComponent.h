#pragma once

#include "engine/scene/Component.h"

class SceneNotice;

/// The panel that offers a retry after a failed connection. The waiting requests are in FailedRequests, which outlives the scene.
class KorvoNetworkErrorComponent : public engine::Component {
public:
    void show(bool isTryingAgain);  ///< if true, with a spinner instead of the button
    void hide();

private:
    SceneNotice* panel_ = nullptr;
};
