/*
 * Builds a bar with a label, fits it to its text and puts it on the menu layer of UIController.
 * The type of the bar decides how it lives: a PassingBar makes room for others, waits, drifts off
 * and removes itself, while a plain Layout stays until deleteNoti(). The message is also the bar's
 * name, by which repeated toasts are replaced and lasting ones are found again.
 */
#include "ui/SimpleNotification.h"

#include "app/FeatureCalls.h"
#include "app/LanguageManager.h"
#include "engine/action/Actions.h"
#include "foundation/VisibleRect.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr Size kBarSize{720, 64};
constexpr int kBarOpacity = 235;
constexpr float kExitSeconds = 0.5f;
constexpr float kSecondsPerFurtherLine = 1;
constexpr Vec2 kExitDrift{0, 25};

/// A bar that disappears by itself.
class PassingBar : public Layout {};

/// A new toast hides none that can still be read: it appears above them. Only one with the same text is replaced.
void makeRoom(PassingBar* bar)
{
    // Collected first, because remove() below changes the list of children that is being walked.
    std::vector<PassingBar*> others;
    if (!UIController::getInstance()->getMenuUI()) return;
    for (Node* node : UIController::getInstance()->getMenuUI()->getChildren()) {
        if (auto* other = dynamic_cast<PassingBar*>(node)) others.push_back(other);
    }
    // From bottom to top, so that one pass is enough: a bar that has been pushed up is then
    // compared with the next higher one. With bars of height 64 at 640 and 704, a new one at 640
    // moves to 704 and then to 768.
    std::ranges::sort(others, {}, &Node::getPositionY);
    for (PassingBar* other : others) {
        const float top = other->getPositionY() + other->getContentSize().height;
        if (other->getName() == bar->getName())
            other->remove();
        else if (top > bar->getPositionY() && other->getPositionY() < bar->getPositionY() + bar->getContentSize().height)
            bar->setPositionY(top);
    }
}

Size measure(std::string_view message)
{
    // The label is only made to be measured. A text of 400 × 50 gives a bar of 500 × 55.
    const Size size = Label::create(message, 40, LanguageManager::getInstance()->getFont())->getContentSize();
    return {size.width * 1.25f, size.height * 1.1f};
}

}  // namespace

void SimpleNotification::showNoti(std::string_view message, const Toast& toast)
{
    if (message.empty()) return;
    ui::play(toast.sound);

    auto* root = UIController::getInstance();
    const Size screen = root->getMenuUISize();
    auto* bar = toast.seconds == 0 ? Layout::create() : make<PassingBar>();
    bar->setContentSize(kBarSize);
    bar->setName(message);
    bar->setBackground(Color::black, kBarOpacity);
    // Lets the label fade out together with the bar.
    bar->setCascadeOpacity(true);
    bar->setPosition(toast.position);
    // A size with only one side given counts as none.
    const bool hasOwnSize = toast.size.width != 0 && toast.size.height != 0;
    if (hasOwnSize) {
        bar->setContentSize(toast.size);
        bar->setAnchorPoint({0.5f, 0.5f});
        // Replaces the x of the toast's position; only its height is used for such a bar.
        bar->setPositionX(screen.width / 2);
    }

    auto* label = ui::addText(
        bar, message,
        {.size = float(toast.fontSize), .area = screen * 0.95f, .align = AlignX::Center, .alignY = AlignY::Center, .name = "label_value"});
    // A text that wraps gets the bar and the time that it needs.
    const float lineHeight = label->getFontSize() * 1.2f;
    // What the label needs beyond one line. At font size 34 a line counts as 40.8, so a label 81.6
    // high overflows by 40.8: the bar grows from 64 to 104.8 and stays one second longer.
    const float overflow = label->getContentSize().height - lineHeight;
    const float seconds = toast.seconds + kSecondsPerFurtherLine * std::round(overflow / lineHeight);
    if (!hasOwnSize && overflow > 1) {
        bar->setContentSize(kBarSize + Size{0, overflow});
        ui::place(label, UIPoint::Center);
    }

    // Must come before the bar is added. Otherwise it would find itself among the children, with
    // its own name, and be removed.
    if (auto* passing = dynamic_cast<PassingBar*>(bar)) makeRoom(passing);
    root->addMenuUI(bar, UIOrder::Toast + toast.orderOffset);
    // Tests the toast's own value, since further lines may have made the computed time more than
    // 0.
    if (toast.seconds == 0) return;
    bar->runAction(sequence({wait(seconds), together({moveBy(kExitSeconds, kExitDrift), fadeOut(kExitSeconds)}), removeSelf()}));
}

bool SimpleNotification::isAnyPassing()
{
    const Node* menu = UIController::getInstance()->getMenuUI();
    return menu && std::ranges::any_of(menu->getChildren(), [](const Node* node) { return dynamic_cast<const PassingBar*>(node); });
}

void SimpleNotification::showNotiPosY(std::string_view message, float heightShare, ui::Sound sound)
{
    showNoti(message, {.position = {0, heightShare * kDesignSize.height}, .sound = sound});
}

void SimpleNotification::showNotiTimeForever(std::string_view message, float heightShare, int orderOffset, Size size)
{
    // The constant is a mark and not a real size, so it has to be replaced before showNoti() sees
    // it.
    if (size == kAsLargeAsTheText) size = measure(message);
    showNoti(message, {.seconds = 0, .position = {0, heightShare * kDesignSize.height}, .orderOffset = orderOffset, .size = size});
}

// An empty text was never shown, and as a name it would match any panel without a name.
void SimpleNotification::deleteNoti(std::string_view message)
{
    if (!message.empty()) UIController::getInstance()->removeMenuUIByName(message);
}

void SimpleNotification::showSingedState(Node* scene)
{
    constexpr std::string_view kName = "singed.login";
    // May be called repeatedly for a scene: the name keeps a second mark from being added.
    if (!features::isSignedOut() || !scene || scene->getDirectChild(kName)) return;

    // The part of the visible area beyond the design size, per side. If the screen shows 100 more
    // in width, the mark starts at x = 53.
    const Size margin = (VisibleRect::getVisibleRect().size() - kDesignSize) / 2;
    const auto corner = ui::at(Vec2{margin.width + 3, margin.height + 3}, {0, 0});
    ui::addText(scene, text("ui_0080_06"), {.size = 22, .outline = 1, .at = corner, .order = UIOrder::Topmost, .name = kName})->setFont({});
}
