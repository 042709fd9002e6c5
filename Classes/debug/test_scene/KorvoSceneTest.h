#pragma once

#include "scenes/KorvoSceneBase.h"

/// For developers: offers the tests, one of which can be opened, and a way back to the stage.
class KorvoSceneTest : public KorvoSceneBase {
public:
    static constexpr std::string_view kCloseButton = "SceneTest_Close";  ///< a node of the menu layer

protected:
    void startScene() override;

private:
    void createBtnClose();
    void createChoice();
};
