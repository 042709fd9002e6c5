#pragma once

#include "engine/core/Payload.h"
#include "foundation/Singleton.h"
#include "menu/MenuMemory.h"

class BottomMenuBase;

/// Opens, switches and closes the bottom menu.
/// It leaves the buttons of the bar alone: from outside, a menu is opened with UIBottomMenuComponent::setBottomMenu() and closed with
/// MenuEvent::Close. A screen goes to another of its own button with change().
class BottomMenuController : public Singleton<BottomMenuController>, public MenuMemory {
public:
    static constexpr int kNone = MainMenu::None;

    // All three are refused while the menu slides. The data becomes the screen's user data.
    bool show(int menu, const engine::Payload& data = {});
    bool change(int menu, const engine::Payload& data = {});  ///< closes the open one first
    bool close();
    void closeAfterSlide() { closesAfterSlide_ = busy_; }  ///< a menu that is still sliding in
    void reload();
    void setMenuIcon();  ///< titles the menu anew, by its content id

    bool isRunning() const { return busy_; }
    bool isShown() const { return shown_; }  ///< some menu of this scene has slid in

    const engine::Payload& getMenuData() const { return menuData_; }  ///< a pointer is good only while the menu is being opened
    void setMenuData(const engine::Payload& data) { menuData_ = data; }
    int getContentID() const { return contentId_; }  ///< the menu, or the tab that it shows
    void setContentID(int content) { contentId_ = content; }

    // From the frame.
    void showComplete();
    void closeComplete();

    void clear();  ///< when a scene is left
    void dailyReset();

private:
    bool busy_ = false;
    bool shown_ = false;
    bool closesAfterSlide_ = false;
    engine::Weak<BottomMenuBase> frame_;
    engine::Payload menuData_;
    int contentId_ = 0;
};
