/*
 * Builds the layers of each scene and keeps the books on what lies in them, with one registry each
 * for field nodes, menu nodes and popups. Menu nodes and popups share the MenuUI layer but are
 * listed apart, so an operation on one registry leaves the other alone. The layers are held weakly
 * and may be missing between scenes, which is why the methods test them before use. changeScene()
 * is the full change: it clears everything before it builds.
 */
#include "ui/UIController.h"

#include "app/FeatureCalls.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Layout.h"
#include "foundation/VisibleRect.h"
#include "ui/popups/PopupInterface.h"

#include <algorithm>

using namespace engine;

namespace {

// This one sorts among the scene's children, the next two among the area's, so the equal numbers
// don't compete.
constexpr int kGameAreaOrder = 10000;
constexpr int kGameUIOrder = 10000;
constexpr int kMenuUIOrder = 20000;

UIController* instance = nullptr;  // not destroyed at exit: the nodes it knows go with the engine

// The layer has the size of the area and is anchored at its middle, so it covers it exactly.
Node* addLayer(Node* area, std::string_view name, int order)
{
    const Size size = area->getContentSize();
    auto* layer = Layout::create(size);
    layer->setAnchorPoint({0.5f, 0.5f});
    layer->setPosition(size.width / 2, size.height / 2);
    area->addChild(layer, order, name);
    return layer;
}

Size sizeOf(const Node* layer) { return layer ? layer->getContentSize() : Size{}; }

}  // namespace

UIController* UIController::getInstance()
{
    if (!instance) {
        // Stored before init() runs, so that code called from there gets this instance and doesn't
        // start another.
        instance = new UIController;
        instance->init();
    }
    return instance;
}

void UIController::deleteInstance()
{
    if (!instance) return;
    instance->removeAll();
    delete std::exchange(instance, nullptr);
}

void UIController::init()
{
    removeAll();
    addEventListener();
    idfa_ = std::string("0");
    savedNode_ = nullptr;
    showLeftMenu_ = false;
    showRightMenu_ = false;
}

// --- The layers

void UIController::changeScene(Node* scene, Size size)
{
    removeAll();
    createGameArea(scene, size);
}

// Replaces only the layers and their contents. Ending the queue's scene and the battle buffs is
// left to removeAll(), which changeScene() calls first.
void UIController::createGameArea(Node* scene, Size size)
{
    removeLayers();
    auto* area = Layer::create();
    area->setPositionByAnchor(true);
    area->setContentSize(size == Size{} ? kDesignSize : size);
    area->setAnchorPoint({0.5f, 0.5f});
    area->setPosition(VisibleRect::center());
    scene->addChild(area, kGameAreaOrder, "GameArea");

    gameArea_ = area;
    gameUI_ = addLayer(area, "GameUI", kGameUIOrder);
    menuUI_ = addLayer(area, "MenuUI", kMenuUIOrder);
}

void UIController::removeAll()
{
    // The queue is told before the popups go, because their exit steps may add to it, as an unread
    // server notice does.
    queue_.sceneEnds();
    features::endBattleBuffs();
    removeAllMenuUI();
    removeAllGameUI();
    allDirectClosePopup();
    removeLayers();
}

void UIController::removeLayers()
{
    // The two inner layers go before the area that holds them.
    for (auto* layer : {&gameUI_, &menuUI_, &gameArea_}) {
        if (*layer) (*layer)->remove();
        *layer = nullptr;
    }
    // Removes whatever an exit step has just opened.
    for (auto* registry : {&gameNodes_, &menuNodes_, &popups_}) registry->removeAll();
}

Size UIController::getGameAreaSize() const { return sizeOf(getGameArea()); }

Size UIController::getGameUISize() const { return sizeOf(getGameUI()); }

Size UIController::getMenuUISize() const { return sizeOf(getMenuUI()); }

void UIController::setVisibleGameUI(bool visible)
{
    if (gameUI_) gameUI_->setVisible(visible);
}

void UIController::setVisibleMenuUI(bool visible)
{
    if (menuUI_) menuUI_->setVisible(visible);
}

void UIController::setVisibleMenuUI(bool visible, const std::vector<std::string>& opposites)
{
    // All menu nodes first, then the exceptions, which would otherwise be overwritten. Names that
    // aren't found are skipped, and popups are not affected.
    for (auto* node : menuNodes_.getNodes()) node->setVisible(visible);
    for (const auto& name : opposites) {
        if (auto* node = findMenuUI(name)) node->setVisible(!visible);
    }
}

void UIController::addGameUI(Node* node, int order)
{
    if (node && gameUI_) gameNodes_.add(getGameUI(), node, order, false);
}

void UIController::addMenuUI(Node* node, int order, int tag)
{
    if (!node || !menuUI_) return;
    node->setTag(tag);
    menuNodes_.add(getMenuUI(), node, order, tag == UITag::Pausing);
}

void UIController::closeOpenPopups()
{
    constexpr int kPopupOrders[] = {UIOrder::Popup, UIOrder::Reward, UIOrder::Tooltip, UIOrder::Tutorial};
    for (auto* node : menuNodes_.getNodes()) {
        if (std::ranges::count(kPopupOrders, node->getOrder()) > 0) removeMenuUI(node);
    }
}

void UIController::setSavedNode(Node* node) { savedNode_ = node; }

// --- Popups

bool UIController::addPopup(PopupInterface* popup, int order, int tag)
{
    // The same popup can't be added twice, nor a second one with a name that is in use. Popups
    // without a name may be open side by side.
    if (!popup || !menuUI_ || popups_.contains(popup)) return false;
    if (!popup->getName().empty() && findPopup(popup->getName())) return false;
    popup->setTag(tag);
    popups_.add(getMenuUI(), popup, order, tag == UITag::Pausing);
    return true;
}

// The cast relies on addPopup() putting nothing but a PopupInterface into this registry.
PopupInterface* UIController::findPopup(std::string_view name) const { return static_cast<PopupInterface*>(popups_.find(name)); }

void UIController::removePopup(PopupInterface* popup)
{
    // Asks the registry before touching the popup, so one that has already left it is not called.
    if (popups_.contains(popup)) popup->closeBack(true);
}

void UIController::renewPopup(PopupInterface* popup)
{
    const int order = popup->getOrder();
    popup->setOrder(order - 1);
    popup->setOrder(order);  // as the last one to arrive there
}

void UIController::allClosePopup()
{
    for (auto* popup : popups_.getNodes()) removePopup(static_cast<PopupInterface*>(popup));
}

void UIController::closePopupsNow()
{
    // A copy, because closing takes popups out of the registry. Closing one may also take others
    // along, so each is looked up again before its turn.
    const auto popups = popups_.getNodes();
    for (auto popup = popups.rbegin(); popup != popups.rend(); ++popup) {
        if (popups_.contains(*popup)) static_cast<PopupInterface*>(*popup)->closeNow();
    }
}

void UIController::erasePopup(PopupInterface* popup)
{
    // From here on the popup no longer counts as open, and its name is free for addPopup(). A
    // pausing one also loses its tag.
    if (!popups_.contains(popup)) return;
    if (popup->getTag() == UITag::Pausing) popup->setTag(UITag::Plain);
    popups_.forget(popup);
}

InterfacePopup* UIController::getTopmost() const { return menuUI_ ? InterfacePopup::findTopmost(getMenuUI()) : nullptr; }

bool UIController::backPopup()
{
    auto* topmost = getTopmost();
    if (topmost) topmost->closeBack(true);
    // True means that something was there to receive the key, not that it has closed.
    return topmost != nullptr;
}
