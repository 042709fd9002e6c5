#pragma once

#include "engine/scene/Component.h"

class SceneNotice;

/// The panel that offers a retry after a failed connection. Its button sends the event "RetryRequest" with
/// FailedRequests::first(); that list says what waits, and outlives the scene.
class KorvoNetworkErrorComponent : public engine::Component {
public:
    void show();  ///< opens the panel, or takes an open one back to its retry button
    void hide();

private:
    void retry();

    SceneNotice* panel_ = nullptr;
};
