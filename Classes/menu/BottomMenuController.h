#pragma once

#include "engine/core/Payload.h"
#include "foundation/Singleton.h"
#include "menu/MenuIds.h"

#include <deque>
#include <map>
#include <string>

class BottomMenuBase;

/// Opens, switches and closes the bottom menu, and remembers what belongs to it from one opening to the next.
/// It leaves the buttons of the bar alone: from outside, a menu is opened with UIBottomMenuComponent::setBottomMenu() and closed with
/// MenuEvent::Close. A screen goes to another of its own button with change().
class BottomMenuController : public Singleton<BottomMenuController> {
public:
    static constexpr int kNone = MainMenu::None;

    // All three are refused while the menu slides. The data becomes the screen's user data.
    bool show(int menu, const engine::Payload& data = {});
    bool change(int menu, const engine::Payload& data = {});  ///< closes the open one first
    bool close();
    bool back();  ///< as the screen understands it; false when no menu is open
    void reload();
    void setMenuIcon();  ///< titles the menu anew, by its content id

    bool isRunning() const { return busy_; }
    bool isShown() const { return shown_; }  ///< some menu of this scene has slid in

    /// Set while no menu is open, it is the one that the next stage screen opens with.
    int getBottomMenu() const { return bottomMenu_; }
    void setBottomMenu(int menu) { bottomMenu_ = menu; }
    const engine::Payload& getMenuData() const { return menuData_; }  ///< a pointer is good only while the menu is being opened
    void setMenuData(const engine::Payload& data) { menuData_ = data; }
    int getContentID() const { return contentId_; }  ///< the menu, or the tab that it shows
    void setContentID(int content) { contentId_ = content; }

    // The tab that a menu opens on. With kNone as the content, that is its default tab again.
    static int getInitSubMenuContent(int menu);
    int getSubMenuContent(int menu) const;
    void setSubMenuContent(int menu, int content);

    /// The next press of that button goes straight to a content that has just been unlocked.
    void setPendingTarget(int button, int content) { pendingTargets_[button] = content; }
    int takePendingTarget(int button);  ///< the button itself when there is none

    /// A popup that waits until the menu has closed.
    struct QueuedPopup {
        std::string name;
        engine::Payload data = {};  ///< a pointer must be a table's row: the queue is emptied before those go
        int dataId = 0;             ///< tells entries of one name apart
        int order = 0;
        int tag = 0;
    };
    void addPopup(QueuedPopup popup);  ///< unless it is queued already
    bool findPopup(std::string_view name) const;
    void shopwPopup();  ///< shows the next, and the one after when that closes
    void resetPopupData() { popups_.clear(); }

    // From the frame.
    void showComplete();
    void closeComplete();

    void clear();  ///< when a scene is left
    void dailyReset();

private:
    bool busy_ = false;
    bool shown_ = false;
    engine::Weak<BottomMenuBase> frame_;
    int bottomMenu_ = kNone;
    engine::Payload menuData_;
    int contentId_ = 0;
    std::map<int, int> pendingTargets_;
    std::map<int, int> lastTabs_;
    std::deque<QueuedPopup> popups_;
};
