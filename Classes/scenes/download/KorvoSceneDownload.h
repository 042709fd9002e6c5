#pragma once

#include "scenes/KorvoSceneBase.h"
#include "scenes/download/DownloadStatus.h"

class ProgressStrip;
namespace engine {
class Text;
}

/// Brings the downloaded content up to date. If there is nothing to download, it only shows the logo's backdrop for a few more frames.
class KorvoSceneDownload : public KorvoSceneBase {
protected:
    void startScene() override;

private:
    void createUI();
    void startUpdate();
    void follow(const DownloadStatus& status);
    void showProgress(const DownloadStatus& status);
    void showFailure(DownloadFault fault);

    ProgressStrip* strip_ = nullptr;  // null until there is something to wait for
    engine::Text* sizes_ = nullptr;
};
