#pragma once

#include "engine/scene/Node.h"
#include "menu/MenuDelegates.h"
#include "menu/MenuIds.h"
#include "ui/popups/InterfacePopup.h"

class BMContentInterface;
class BottomMenuController;
namespace engine {
class Sprite;
class Text;
}  // namespace engine

/// The frame of an open bottom menu: dims the play screen, and slides in with title, back and close buttons around one content screen.
class BottomMenuBase : public engine::Node, public InterfacePopup, public BottomMenuDelegate {
public:
    static BottomMenuBase* create() { return engine::make<BottomMenuBase>(); }
    bool init() override;

    void setControllerDelegate(BottomMenuController* controller) { controller_ = controller; }  ///< null: it reports to nobody
    void setMainMenu(int menu, const engine::Payload& data);                                    ///< call it once, on the scene
    void setMenuUI(int contentId);                                                              ///< the title

    // Passed on to the screen.
    void completeShowContentUI();
    void reloadMenuUI();
    void closeContent();
    void closeBack(bool) override;  ///< the screen decides what that means

    void loadComplete() override;
    void closeComplete() override;

private:
    void createButtons();
    void initMenuPosition();
    void showMenu();

    int menu_ = MainMenu::None;
    BottomMenuController* controller_ = nullptr;
    BMContentInterface* screen_ = nullptr;
    engine::Node* area_ = nullptr;
    engine::Node* content_ = nullptr;
    engine::Sprite* background_ = nullptr;
    engine::Text* title_ = nullptr;
};
