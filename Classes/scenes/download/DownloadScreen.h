#pragma once

#include "engine/scene/Node.h"
#include "scenes/download/DownloadStatus.h"

class PLoadingBar;
namespace engine {
class Text;
}

/// What the player sees of an update: a bar with sizes, or what went wrong and a way to try again.
/// Its texts come from the table that ships with the app.
class DownloadScreen : public engine::Node {
public:
    static DownloadScreen* create(engine::Size size) { return engine::make<DownloadScreen>(size); }
    bool init(engine::Size size);

    void show(const DownloadStatus& status);

    engine::Callback<void()> onRetry;
    engine::Callback<void()> onQuit;

private:
    void createProgress(engine::Node* box);
    void createFailure(engine::Node* box);

    engine::Node* progress_ = nullptr;
    engine::Text* step_ = nullptr;
    engine::Text* sizes_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    engine::Node* failure_ = nullptr;
    engine::Text* reason_ = nullptr;
};
