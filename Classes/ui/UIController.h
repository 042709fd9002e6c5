#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/scene/Events.h"
#include "ui/UILayers.h"
#include "ui/UIRegistry.h"
#include "ui/popups/PopupQueue.h"

#include <string>
#include <string_view>
#include <vector>

class CustomUI;
class InterfacePopup;
class PopupBasicNotice;
class PopupInterface;
class PopupTooltip;
namespace Custom {
enum class Source;
}

/// A message from the server to all players.
struct ServerNotice {
    std::string title, text;
    std::string link;  ///< for a second button; only web addresses are accepted
};

/// The root of the interface. On every scene it builds the "GameUI" layer for the battle field and, above it, the "MenuUI" layer for
/// panels, menus and popups. Without these layers nothing is added or found, and sizes are 0 × 0.
class UIController {
public:
    static UIController* getInstance();
    static void deleteInstance();

    // The layers.
    void changeScene(engine::Node* scene, engine::Size size = {});     ///< clears everything and builds the layers again
    void createGameArea(engine::Node* scene, engine::Size size = {});  ///< 0 × 0 means the design size
    void removeAll();
    engine::Node* getGameArea() const { return gameArea_.get(); }
    engine::Node* getGameUI() const { return gameUI_.get(); }
    engine::Node* getMenuUI() const { return menuUI_.get(); }
    engine::Size getGameAreaSize() const;
    engine::Size getGameUISize() const;
    engine::Size getMenuUISize() const;
    void setVisibleGameUI(bool visible);
    void setVisibleMenuUI(bool visible);
    void setVisibleMenuUI(bool visible, const std::vector<std::string>& opposites);  ///< the named ones get the opposite

    // The battle field.
    void addGameUI(engine::Node* node, int order);
    engine::Node* findGameUI(std::string_view name) const { return gameNodes_.find(name); }
    void removeGameUI(engine::Node* node) { gameNodes_.remove(node); }
    void removeGameUIByName(std::string_view name) { removeGameUI(findGameUI(name)); }
    void removeAllGameUI() { gameNodes_.removeAll(); }

    // Panels and menus. Orders and tags are in UILayers.h.
    void addMenuUI(engine::Node* node, int order, int tag = UITag::Plain);
    engine::Node* findMenuUI(std::string_view name) const { return menuNodes_.find(name); }
    void removeMenuUI(engine::Node* node) { menuNodes_.remove(node); }
    void removeMenuUIByName(std::string_view name) { removeMenuUI(findMenuUI(name)); }
    void removeAllMenuUI() { menuNodes_.removeAll(); }
    void closeOpenPopups();  ///< the menu nodes at the popups' order; the popups themselves stay

    // Popups; PopupCreator opens most of them.
    bool addPopup(PopupInterface* popup, int order, int tag);  ///< false if refused: one with that name is already open
    PopupInterface* findPopup(std::string_view name) const;
    void removePopup(PopupInterface* popup);  ///< asks it to close, as the back key does
    void removePopup(std::string_view name) { removePopup(findPopup(name)); }
    void renewPopup(PopupInterface* popup);  ///< a popup that is used again moves above others of its order
    void allClosePopup();
    void closePopupsNow();                               ///< through each one's own close step, whatever it is doing
    void allDirectClosePopup() { popups_.removeAll(); }  ///< as at the end of their scene: the steps after closing are skipped
    void erasePopup(PopupInterface* popup);              ///< for a popup's own close step
    bool hasPopups() const { return !popups_.isEmpty(); }
    bool isOpenPopup() const { return hasPopups() || menuNodes_.isHoldingPlay(); }

    // Whatever is on top: a popup, a menu, a story or the black screen of power saving.
    InterfacePopup* getTopmost() const;
    bool backPopup();  ///< sends it the back key; false if there is none

    // Popups that open by themselves.
    PopupQueue& getQueue() { return queue_; }
    bool isStageBare() const;  ///< the waves are running, and nothing covers them (UIControllerStage.cpp)

    // The stage's interface (UIControllerStage.cpp). A menu mode is a play mode's number, or one of these.
    enum MenuMode : int { NoMode = 0, StageMode = 1, StageBossMode = 11 };
    void changeMenuUI(int mode, bool reapply = false);
    int getMenuMode() const { return menuMode_; }
    void changeMenuStageUI();
    void changeMenuStageBossUI();
    void setVisibleStageUI(bool visible);
    void setVisibleTopStageUI(bool visible);

    // Tooltips and notices (UIControllerNotices.cpp). No tooltip opens while another is open.
    PopupTooltip* createTooltip(std::string_view icon, Custom::Source iconKind, std::string_view title, std::string_view body,
                                std::string_view bottomText = {});
    PopupTooltip* createTooltip(CustomUI* title, std::string_view body, std::string_view bottomText = {});
    /// Heroes, equipment and skins get their information popup instead, at the given order unless it is 0.
    PopupTooltip* createItemTooltip(int category, int id, bool withExtraLine = false, int order = 0);
    static PopupBasicNotice* showCloseAppPopup();
    void showEmergencyNoticePopup(int state);  ///< asks the server for the notice it has announced
    static PopupBasicNotice* showNotice(const ServerNotice& notice);
    void createDateChangePopup() {}  ///< a new day begins without a message

    // What screens leave here for each other.
    bool getStageVisibleState() const { return stageVisible_; }
    void setStageVisibleState(bool visible) { stageVisible_ = visible; }
    engine::Node* getSavedNode() const { return savedNode_.get(); }  ///< the hero or party top panel that is open
    void setSavedNode(engine::Node* node);
    bool getShowLeftMenu() const { return showLeftMenu_; }
    void setShowLeftMenu(bool unfolded) { showLeftMenu_ = unfolded; }
    bool getShowRightMenu() const { return showRightMenu_; }
    void setShowRightMenu(bool unfolded) { showRightMenu_ = unfolded; }
    const std::string& getIDFA() const { return idfa_; }
    void setIDFA(std::string idfa) { idfa_ = std::move(idfa); }

    void init();

private:
    void addEventListener();
    void removeLayers();

    engine::Weak<engine::Node> gameArea_;
    engine::Weak<engine::Node> gameUI_;
    engine::Weak<engine::Node> menuUI_;
    UIRegistry gameNodes_;
    UIRegistry menuNodes_;
    UIRegistry popups_;
    PopupQueue queue_;
    int menuMode_ = StageMode;

    bool stageVisible_ = true;
    engine::Weak<engine::Node> savedNode_;
    bool showLeftMenu_ = false;
    bool showRightMenu_ = false;
    std::string idfa_;

    engine::Subscription emergencyListener_;
    bool asksAboutEmergency_ = false;
    engine::Subscription itemUseListener_;
};
