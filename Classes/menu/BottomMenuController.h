#pragma once

#include "engine/core/Payload.h"
#include "foundation/Singleton.h"
#include "menu/MenuMemory.h"

class BottomMenuBase;

/// Opens, switches and closes the bottom menu, but doesn't change the buttons of the bar: other code opens a menu with
/// UIBottomMenuComponent::setBottomMenu() and closes it with MenuEvent::Close. A screen switches to another one of the same button with
/// change().
class BottomMenuController : public Singleton<BottomMenuController>, public MenuMemory {
public:
    static constexpr int kNone = MainMenu::None;

    // These three are refused while the menu is sliding. The data becomes the screen's user data.
    bool show(int menu, const engine::Payload& data = {});
    bool change(int menu, const engine::Payload& data = {});  ///< closes the open one first
    bool close();
    void closeAfterSlide() { closesAfterSlide_ = busy_; }  ///< for a menu that is still sliding in
    void reload();
    void setMenuIcon();  ///< updates the menu's title from its content id

    bool isRunning() const { return busy_; }
    bool isShown() const { return shown_; }  ///< whether any menu of this scene has slid in

    const engine::Payload& getMenuData() const { return menuData_; }  ///< a pointer in it is valid only while the menu is being opened
    void setMenuData(const engine::Payload& data) { menuData_ = data; }
    int getContentID() const { return contentId_; }  ///< the menu, or its open tab
    void setContentID(int content) { contentId_ = content; }

    // Called by the frame.
    void showComplete();
    void closeComplete();

    void clear();  ///< called when a scene is left
    void dailyReset();

private:
    bool busy_ = false;
    bool shown_ = false;
    bool closesAfterSlide_ = false;
    engine::Weak<BottomMenuBase> frame_;
    engine::Payload menuData_;
    int contentId_ = 0;
};
