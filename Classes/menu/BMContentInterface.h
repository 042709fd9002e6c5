#pragma once

#include "menu/MenuDelegates.h"
#include "menu/MenuIds.h"
#include "ui/Screen.h"
#include "ui/popups/InterfacePopup.h"

#include <initializer_list>
#include <vector>

class ContainerTip;
namespace GameServer {
class V2HttpData;
}

/// The base of the screens that the bottom menu shows. A screen registers itself in its own file:
///
///     const ContentScreenClass<BMContentParty> screenClass({MainMenu::Party});
///
/// When it enters, it calls loadAtlas(), loadData() and createContentUI(), in this order. The opener's data is the node's user data; a
/// pointer in it is valid only during these three calls. The menu slides in at loadComplete(), and disappears at closeComplete().
class BMContentInterface : public engine::Node, public InterfacePopup, protected ui::Parts {
public:
    static constexpr engine::Size kSize{720, 1000};

    static BMContentInterface* create(int mainMenu);  ///< null for a menu without a screen

    void setBottomMenuDelegate(BottomMenuDelegate* frame) { frame_ = frame; }
    virtual void completeShowContentUI() {}  ///< called after the slide
    virtual void reloadContentUI() {}
    void closeBack(bool back) override;        ///< closes the whole menu; a screen that belongs to a list returns to the list instead
    virtual void close() { closeComplete(); }  ///< must end in closeComplete()

    void onEnter() override;
    void onExit() override;

protected:
    virtual void loadAtlas() {}
    virtual void loadData() {}
    virtual void createContentUI() = 0;  ///< adds to getMainContent()

    void loadComplete();  ///< a screen that waits for the server calls it when the answer comes, whatever the answer
    void closeComplete();

    engine::Layout* getMainContent() const { return mainContent_; }
    void addAtlas(std::string_view sheet);
    void loadTip(int contentId);  ///< the "?" button
    void setVisibleTip(bool visible);

    // Requests that must not run twice, by their tags. When the screen leaves, their callbacks are dropped.
    void addDoHttpAry(engine::Weak<GameServer::V2HttpData> request);
    bool isDoHttpAry(int tag) const;
    void removeDoHttp(int tag);
    void removeDoHttpAry();

private:
    template <class>
    friend struct ContentScreenClass;
    static void addClass(int mainMenu, BMContentInterface* (*create)());

    engine::Weak<BottomMenuDelegate> frame_;
    engine::Layout* mainContent_ = nullptr;
    ContainerTip* tip_ = nullptr;
    std::vector<engine::Weak<GameServer::V2HttpData>> requests_;
};

/// Defining one makes the class the screen of some main menus.
template <class Screen>
struct ContentScreenClass {
    explicit ContentScreenClass(std::initializer_list<int> mainMenus)
    {
        for (const int menu : mainMenus) BMContentInterface::addClass(menu, []() -> BMContentInterface* { return engine::make<Screen>(); });
    }
};
