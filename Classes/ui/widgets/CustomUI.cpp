/*
 * Builds a button out of optional elements that are addressed by kind, made on first use and kept
 * in members. Apart from skeletons, a new element goes through addElement(), which adds it at its
 * drawing order, records a centred place and applies it. When the size changes, followSize() and
 * reloadUI() place the elements again from those records. Skeletons live in a separate component,
 * and the badge keeps its own point inside a container as large as the widget. Touches go to the
 * widget while it is enabled, and otherwise to the overlay button that init() makes.
 */
#include "ui/widgets/CustomUI.h"

#include "battle/characters/AnimComponent.h"
#include "battle/characters/AtlasComponent.h"
#include "engine/graphics/Mask.h"
#include "engine/ui/ImageView.h"
#include "foundation/FindComponent.h"
#include "ui/ColorHelper.h"
#include "ui/FigureSounds.h"
#include "ui/Screen.h"

#include <algorithm>

using Custom::kBlankPicture;
using Custom::Source;
using Custom::UI;
using engine::Node;
using engine::Size;
using engine::Vec2;

namespace {

// Stencil and mask lie between CLIPPING (100) and ICON (200), so shadow, text, skeletons and badge
// are drawn over a masked icon.
constexpr int kStencilOrder = 120;
constexpr int kMaskOrder = 130;
constexpr float kMaskThreshold = 0.1f;
constexpr Vec2 kBadgeOffset{-0.1f, -0.1f};

// Entries whose node is gone are skipped, which frees their name for a new node. If nothing
// matches, the result is null.
template <class T>
T* findNamed(const std::vector<engine::Weak<T>>& nodes, std::string_view name)
{
    for (const auto& node : nodes)
        if (node && node->getName() == name) return node.get();
    return nullptr;
}

}  // namespace

// A frame name is returned as it is. The other sources are registered with the user's
// AtlasComponent, and its name for the picture is returned; a File name is first turned into a
// local item path.
std::string Custom::resolvePicture(Node* user, std::string_view picture, Source source)
{
    if (source == Source::Frame) return std::string(picture);
    auto* atlas = FindComponent::find<AtlasComponent>(user, "AtlasComponent");
    if (source == Source::UiPath) return atlas->addSpriteCache(picture, AtlasComponent::kLocal);
    return atlas->addSpriteCache(atlas->getLocalItemSprite(picture));
}

bool CustomUI::init()
{
    if (!Button::init()) return false;
    // The qualified calls go straight to the engine's button. The unqualified forms would run
    // followSize() and the overrides of a subclass while the widget is still being set up.
    Button::loadTextureNormal(kBlankPicture);
    Button::loadTexturePressed(kBlankPicture);
    Button::loadTextureDisabled(kBlankPicture);
    // The overlay has to exist before the next two calls, because both pass their setting on to
    // it. Made later, it would miss being enabled in place of the disabled widget.
    notificationButtonCreate("btn_notification");
    setTouchEnabled(false);
    setSwallowTouches(true);
    return true;
}

// ---- Elements by kind

void CustomUI::setUI(UI kind, std::string_view picture, Source source)
{
    switch (kind) {
        case UI::BUTTON:
            return setButton(picture, source);
        case UI::CLIPPING:
            return setClipping(picture);
        case UI::ICON:
            return setIcon(picture, source);
        case UI::SHADOW:
            return setShadow(picture);
        default:
            return engine::log::once("an element of kind %d takes no picture: %s", int(kind), picture);
    }
}

void CustomUI::setUI(UI kind, std::string_view value, std::string_view name)
{
    switch (kind) {
        // The name is not passed on: a text created this way is called "label".
        case UI::TEXT:
            return setText(value);
        case UI::ANIMATION:
            return setAnimation(value, name);
        case UI::NOTICE:
            return setNotice(value);
        default:
            return;
    }
}

// If the element already exists, it is returned and the name is ignored. A skeleton also needs a
// folder, otherwise the result is null.
Node* CustomUI::createUI(UI kind, std::string_view file, std::string_view name)
{
    switch (kind) {
        case UI::BUTTON:
            return this;
        case UI::CLIPPING:
            return clippingCreate(name);
        case UI::ICON:
            return iconCreate(name);
        case UI::SHADOW:
            return shadowCreate(name);
        case UI::TEXT:
            return textCreate(name);
        case UI::ANIMATION:
            return animationCreate(file, name);
        case UI::NOTICE:
            return noticeCreate(name);
        case UI::NOTICE_BUTTON:
            return notificationButtonCreate(name);
        default:
            return nullptr;
    }
}

Node* CustomUI::findUI(UI kind, std::string_view name)
{
    if (kind == UI::ANIMATION) return animations_ ? animations_->getAnimation(name) : nullptr;
    Node* found = element(kind);
    // A name is looked up below the element and is not compared with the element's own. So
    // findUI(UI::ICON, "icon") searches for a child of the icon, not for the icon itself.
    return found && !name.empty() ? found->getDirectChild(name) : found;
}

// Null for an element that has not been created, and for ANIMATION and ALL, which have no single
// node.
Node* CustomUI::element(UI kind)
{
    switch (kind) {
        case UI::BUTTON:
            return this;
        case UI::CLIPPING:
            return mask_.get();
        case UI::ICON:
            return icon_.get();
        case UI::SHADOW:
            return shadow_.get();
        case UI::TEXT:
            return text_.get();
        case UI::NOTICE:
            return notice_.get();
        case UI::NOTICE_BUTTON:
            return overlay_.get();
        default:
            return nullptr;
    }
}

void CustomUI::setVisible(UI kind, bool visible, std::string_view name)
{
    Node* node = findUI(kind, name);
    if (!node) return;
    // The badge is not simply shown or hidden: showing sets the default dot, whatever kind it had
    // before, and hiding confirms it. A badge that was never created is not created here.
    if (kind != UI::NOTICE)
        node->setVisible(visible);
    else if (visible)
        setNotice();
    else
        notice_->confirm();
}

// ---- Making the elements

void CustomUI::addElement(UI kind, Node* node, std::string_view name)
{
    // The caller must have stored the node in its member already, since placeElement() finds it
    // through element(). The mask has an order of its own; for the other kinds the enum's number
    // is used.
    parentOf(kind)->addChild(node, kind == UI::CLIPPING ? kMaskOrder : int(kind), name);
    placeFor(kind) = {kind, UIPoint::Center};
    placeElement(kind);
}

Node* CustomUI::parentOf(UI kind)
{
    // With a mask, the icon becomes the mask's child and its place is relative to the mask, which
    // is what clips it.
    if (kind == UI::ICON && mask_) return mask_.get();
    return this;
}

engine::Mask* CustomUI::clippingCreate(std::string_view name)
{
    if (mask_) return mask_;
    stencil_ = engine::ImageView::create(kBlankPicture);
    // The stencil only lends the mask its shape, so as a child of the widget it must not be seen
    // itself.
    stencil_->setOpacity(0);
    addChild(stencil_, kStencilOrder, "stencil");
    mask_ = engine::Mask::create(stencil_, kMaskThreshold);
    addElement(UI::CLIPPING, mask_, name);
    fitMaskToStencil();
    return mask_;
}

engine::Sprite* CustomUI::iconCreate(std::string_view name)
{
    if (icon_) return icon_;
    icon_ = engine::Sprite::create();
    icon_->setPicture(kBlankPicture);
    addElement(UI::ICON, icon_, name);
    fitIconToMask();
    return icon_;
}

engine::ImageView* CustomUI::shadowCreate(std::string_view name)
{
    if (shadow_) return shadow_;
    shadow_ = engine::ImageView::create();
    addElement(UI::SHADOW, shadow_, name);
    return shadow_;
}

engine::Text* CustomUI::textCreate(std::string_view name)
{
    if (text_) return text_;
    // A text made before any size change has no area yet and takes the widget's current size. If
    // the area is to be kept, even an empty one is passed on unchanged.
    if (!keepsTextArea_ && textArea_ == Size{}) textArea_ = getContentSize();
    text_ = ui::styleText(engine::Text::create(" "), {.size = 22, .area = textArea_});
    addElement(UI::TEXT, text_, name);
    return text_;
}

Node* CustomUI::animationCreate(std::string_view folder, std::string_view name)
{
    if (!animations_) {
        animations_ = FindComponent::find<AnimComponent>(this, "AnimComponent");
        // Registers for removeCall(), which clears the plain pointer when the component is
        // removed.
        animations_->setRemoveCall(this);
    }
    if (folder.empty()) return nullptr;
    // A name that is already loaded returns its skeleton, and the folder is ignored.
    if (Node* known = animations_->getAnimation(name)) return known;
    Node* skeleton = animations_->loadSpineByName(folder, name);
    animations_->setAnimLocalZOrder(int(UI::ANIMATION), name);
    return skeleton;
}

UINotice* CustomUI::noticeCreate(std::string_view name)
{
    if (notice_) return notice_;
    notice_ = UINotice::create();
    addElement(UI::NOTICE, notice_, name);
    notice_->setContainerSize(getContentSize());
    // addElement() has centred the container over the widget. The badge's corner is set inside it
    // and is not part of the remembered places.
    notice_->setNoticePoint(UIPoint::TopRight, kBadgeOffset);
    return notice_;
}

// It is never visible, so it needs no pictures.
engine::Button* CustomUI::notificationButtonCreate(std::string_view name)
{
    if (overlay_) return overlay_;
    overlay_ = engine::Button::create();
    // The overlay gets its size from setContentSize(), which has to repeat the widget's size
    // whenever that changes.
    overlay_->setFitsPicture(false);
    overlay_->setContentSize(getContentSize());
    addElement(UI::NOTICE_BUTTON, overlay_, name);
    return overlay_;
}

// ---- Places and sizes

CustomUI::Placement CustomUI::placeOf(UI kind) const
{
    // A kind without a record yields point None and zero offsets, and no record is added.
    const auto known = std::ranges::find(placements_, kind, &Placement::kind);
    return known != placements_.end() ? *known : Placement{kind};
}

// Adds a record if there is none. The reference points into a vector, so it must not be kept
// across another call that may add one.
CustomUI::Placement& CustomUI::placeFor(UI kind)
{
    const auto known = std::ranges::find(placements_, kind, &Placement::kind);
    return known != placements_.end() ? *known : placements_.emplace_back(Placement{kind});
}

void CustomUI::placeElement(UI kind)
{
    const Placement place = placeOf(kind);
    UIPoint::setPoint(parentOf(kind), element(kind), place.point, place.offset, place.pixels);
}

void CustomUI::setPoint(UI kind, UIPoint::ePoint point, Vec2 offset, Vec2 pixels)
{
    // The widget's own place is up to its parent. For ANIMATION the first skeleton is meant, and
    // for NOTICE the badge moves within its container; neither is recorded here.
    if (kind == UI::BUTTON) return;
    if (kind == UI::ANIMATION) return setPoint(kind, std::string_view(), point, offset, pixels);
    if (kind == UI::NOTICE) {
        if (notice_) notice_->setNoticePoint(point, offset);
        return;
    }
    const bool heldByMask = kind == UI::ICON && mask_;
    // For an icon held by a mask, the requested point is not taken over: the icon is placed again
    // where its record says.
    if (!heldByMask) placeFor(kind) = {kind, point, offset, pixels};
    placeElement(kind);
}

void CustomUI::setPoint(UI kind, std::string_view name, UIPoint::ePoint point, Vec2 offset, Vec2 pixels)
{
    if (kind == UI::ANIMATION && animations_) animations_->setAnchorPoint(point, offset, pixels, name);
}

void CustomUI::reloadUI()
{
    // The area comes first because it can change the text's size, on which its place depends.
    if (text_) text_->setArea(textArea_);
    for (UI kind : {UI::ICON, UI::TEXT, UI::CLIPPING, UI::SHADOW, UI::NOTICE, UI::NOTICE_BUTTON}) placeElement(kind);
    if (animations_) animations_->reloadPoint();
}

void CustomUI::setContentSize(Size size)
{
    Button::setContentSize(size);
    // Overlay and badge container must match the new size before followSize() places the elements.
    // Mask, icon and shadow keep their own sizes.
    if (overlay_) overlay_->setContentSize(size);
    if (notice_) notice_->setContainerSize(size);
    followSize();
}

void CustomUI::followSize()
{
    // This also replaces an area given to setTextContentAreaSize(). To keep such an area through
    // size changes, call ignoreTextContentAreaSize(true).
    if (!keepsTextArea_) textArea_ = getContentSize();
    reloadUI();
}

void CustomUI::setSize(UI kind, Size size)
{
    if (kind == UI::TEXT || kind == UI::ANIMATION || kind == UI::NOTICE) return;
    // The mask takes its size from the stencil, so the size is set there. This creates a missing
    // mask, while setSizeWidth() and setSizeHeight() do nothing without one.
    if (kind == UI::CLIPPING)
        setClippingSize(size);
    else if (Node* node = element(kind))
        node->setContentSize(size);
}

void CustomUI::setSizeWidth(UI kind, float width)
{
    if (const Node* node = element(kind)) setSize(kind, {width, node->getContentSize().height});
}

void CustomUI::setSizeHeight(UI kind, float height)
{
    if (const Node* node = element(kind)) setSize(kind, {node->getContentSize().width, height});
}

void CustomUI::setScale(UI kind, float factor, std::string_view name)
{
    Node* node = findUI(kind, name);
    if (!node) return;
    if (kind == UI::ANIMATION)
        animations_->setAnimScale(factor, factor, name);
    else if (kind == UI::NOTICE)
        notice_->setNoticeScale(factor);
    else
        node->setScale(factor);
}

void CustomUI::setScale(UI kind, Vec2 factors, std::string_view name)
{
    Node* node = findUI(kind, name);
    if (!node) return;
    if (kind == UI::ANIMATION) animations_->setAnimScale(factors.x, factors.y);  // always the first one, and the named one below
    if (kind == UI::NOTICE) notice_->setNoticeScale(factors.x);
    node->setScale(factors.x, factors.y);
}

void CustomUI::setScaleX(UI kind, float factor, std::string_view name)
{
    if (kind == UI::ANIMATION || kind == UI::NOTICE)
        setScale(kind, factor, name);
    else if (Node* node = findUI(kind, name))
        node->setScaleX(factor);
}

void CustomUI::setScaleY(UI kind, float factor, std::string_view name)
{
    if (kind == UI::ANIMATION || kind == UI::NOTICE)
        setScale(kind, factor, name);
    else if (Node* node = findUI(kind, name))
        node->setScaleY(factor);
}

// ---- Pictures

void CustomUI::setButton(std::string_view picture, Source source)
{
    if (picture.empty()) return;
    // Resolved once for all three states. The engine's own loaders are used so that followSize()
    // runs a single time, after the last of them.
    const std::string resolved = Custom::resolvePicture(this, picture, source);
    Button::loadTextureNormal(resolved);
    Button::loadTexturePressed(resolved);
    Button::loadTextureDisabled(resolved);
    followSize();
}

void CustomUI::loadTextureNormal(std::string_view picture, Source source)
{
    if (picture.empty()) return;
    Button::loadTextureNormal(Custom::resolvePicture(this, picture, source));
    // The normal picture can change the widget's size, so text area and places follow it. The
    // pressed and disabled pictures have no such effect here.
    followSize();
}

void CustomUI::loadTexturePressed(std::string_view picture, Source source)
{
    if (!picture.empty()) Button::loadTexturePressed(Custom::resolvePicture(this, picture, source));
}

void CustomUI::loadTextureDisabled(std::string_view picture, Source source)
{
    if (!picture.empty()) Button::loadTextureDisabled(Custom::resolvePicture(this, picture, source));
}

void CustomUI::setIcon(std::string_view picture, Source source, std::string_view name)
{
    if (picture.empty()) return;
    iconCreate(name)->setPicture(Custom::resolvePicture(this, picture, source));
    // Fitted again because the new picture may have another width than the last one.
    fitIconToMask();
}

void CustomUI::setShadow(std::string_view picture, std::string_view name)
{
    if (!picture.empty()) shadowCreate(name)->setPicture(picture);
}

void CustomUI::setClipping(std::string_view picture, std::string_view name)
{
    if (picture.empty()) return;
    clippingCreate(name);
    stencil_->setPicture(picture);
    fitMaskToStencil();
}

void CustomUI::setClippingSize(Size size)
{
    clippingCreate();
    // From here on the given size counts instead of the picture's. Nothing here switches this
    // back, so it also holds for pictures that setClipping() loads later.
    stencil_->setFitsPicture(false);
    stencil_->setContentSize(size);
    fitMaskToStencil();
}

void CustomUI::fitMaskToStencil()
{
    const Size size = stencil_->getContentSize();
    // A stencil of 100 x 80 is put at (50, 40), so that it covers the mask's area starting at (0,
    // 0).
    stencil_->setPosition(size.width / 2, size.height / 2);
    mask_->setContentSize(size);
    placeElement(UI::CLIPPING);
    // The icon's place depends on the mask's size. Its scale is not adapted here, but only when it
    // is created or gets a picture.
    placeElement(UI::ICON);
}

void CustomUI::fitIconToMask()
{
    if (mask_) ui::stretchToWidth(icon_, mask_->getContentSize().width);
}

void CustomUI::setNotice(std::string_view badgeKind, std::string_view name)
{
    // An empty kind does not even create the badge.
    if (!badgeKind.empty()) noticeCreate(name)->show(badgeKind);
}

void CustomUI::setGray(bool gray) { ::Color::ColorHelper::setGrayAll(this, gray); }

void CustomUI::setGray(UI kind, bool gray) { ::Color::ColorHelper::setGray(findUI(kind), gray); }

// ---- The text

void CustomUI::setText(std::string_view text, std::string_view name) { textCreate(name)->setString(text); }

// The virtual way to the text: CustomButton overrides it to arrange itself again, whereas a direct
// setText() changes the text alone.
void CustomUI::setString(std::string_view text) { setText(text); }

// This setter and those below create the text if necessary, so it can be styled before it has a
// string.
void CustomUI::setFontSize(int size) { textCreate()->setFontSize(float(size)); }

void CustomUI::setFont(std::string_view file) { textCreate()->setFont(file); }

void CustomUI::setFontColor(engine::Color color) { textCreate()->setTextColor(color); }

void CustomUI::enableShadow() { textCreate()->setShadow(); }

void CustomUI::setTextHorizontalAlign(engine::AlignX align)
{
    // The engine takes both directions at once, so each is remembered and setting one does not
    // reset the other.
    textAlignX_ = align;
    textCreate()->setAlignment(textAlignX_, textAlignY_);
}

void CustomUI::setTextVerticalAlign(engine::AlignY align)
{
    textAlignY_ = align;
    textCreate()->setAlignment(textAlignX_, textAlignY_);
}

void CustomUI::setTextContentAreaSize(Size area)
{
    textCreate()->setArea(area);
    // Remembered because reloadUI() applies it again.
    textArea_ = area;
}

// ---- Skeletons

void CustomUI::setAnimation(std::string_view folder, std::string_view name)
{
    if (!folder.empty()) animationCreate(folder, name);
}

engine::Playback CustomUI::playAnimation(std::string_view animation, bool loop, std::string_view name)
{
    // Before the first skeleton there is no component, and the result is an empty Playback.
    return animations_ ? animations_->playAnimation(animation, loop, name) : engine::Playback();
}

void CustomUI::stopAnimation(std::string_view name, bool resetPose)
{
    if (animations_) animations_->stopAinimation(name, resetPose);
}

void CustomUI::removeAnimation(std::string_view name)
{
    if (animations_) animations_->removeSpine(name);
}

void CustomUI::setSkinAnimation(std::string_view skin, std::string_view name)
{
    if (animations_) animations_->setSkin(skin, name);
}

// The callback is attached to the skeleton itself, so that must be loaded first; without it the
// callback is dropped.
void CustomUI::animCompleteCallback(std::string_view name, AnimationEnded callback)
{
    auto* skeleton = animations_ ? animations_->getAnimation(name) : nullptr;
    if (skeleton) skeleton->onComplete([callback](const engine::Playback& played) { callback(played.animation, played); });
}

void CustomUI::animEventCallback(std::string_view name, AnimationEvent callback)
{
    auto* skeleton = animations_ ? animations_->getAnimation(name) : nullptr;
    if (!skeleton) return;
    skeleton->onEvent(ui::playSoundsOf(skeleton, [callback](const engine::SkeletonEvent& event) { callback(event.name, event); }));
}

// Later skeleton calls then do nothing, until animationCreate() looks the component up again.
void CustomUI::removeCall(engine::Component*) { animations_ = nullptr; }

// ---- Named extras

engine::Sprite* CustomUI::addSprite(Node* parent, std::string_view name, std::string_view picture, Source source)
{
    // If the name is in use, the sprite stays under its old parent and the given one is ignored.
    engine::Sprite* sprite = findSprite(name);
    if (!sprite) {
        sprite = ui::add(parent, engine::Sprite::create(), UIPoint::Center, UIOrder::Topmost);
        sprite->setName(name);
        addedSprites_.push_back(sprite);
    }
    if (!picture.empty()) sprite->setPicture(Custom::resolvePicture(this, picture, source));
    return sprite;
}

engine::Text* CustomUI::addText(Node* parent, std::string_view name, std::string_view text, float fontSize)
{
    if (engine::Text* known = findText(name)) return known;
    return addedTexts_.emplace_back(ui::addText(parent, text, {.size = fontSize, .order = UIOrder::Topmost, .name = name})).get();
}

engine::Sprite* CustomUI::findSprite(std::string_view name) const { return findNamed(addedSprites_, name); }

engine::Text* CustomUI::findText(std::string_view name) const { return findNamed(addedTexts_, name); }

// ---- Touches

void CustomUI::setTouchEnabled(bool enabled)
{
    // Overlay and widget are switched in opposite ways, so exactly one of them takes touches until
    // setTouchEnabledByNotice() is called separately.
    setTouchEnabledByNotice(!enabled);
    Button::setTouchEnabled(enabled);
    setBright(enabled);
}

void CustomUI::setSwallowTouches(bool swallow)
{
    // Both get the same setting, so touches are swallowed alike whether the widget is enabled or
    // not.
    if (overlay_) overlay_->setSwallowTouches(swallow);
    Button::setSwallowTouches(swallow);
}

void CustomUI::setTouchEnabledByNotice(bool enabled)
{
    if (overlay_) overlay_->setTouchEnabled(enabled);
}

// Needs init() to have run, which creates the overlay.
void CustomUI::addTouchEventListenerByNotice(TouchListener listener) { overlay_->onTouch(std::move(listener)); }

// The button may belong to another widget, and outlive this one.
void CustomUI::addScrollButtonEvent(Widget* button, Click click)
{
    if (!button) return;
    button->onTouch(engine::ifAlive(this, [this, click](Widget* touched, Phase phase) {
        // The guard comes first because it must see every phase, and because isDelayTouch() starts
        // the 0.2 s lock when it returns false. Asked first, it would start the lock on touching
        // down, and a quick release would be refused. Guard and lock are shared by all buttons
        // registered through this widget.
        if (scrollGuard_.endsInTap(*touched, phase) && !isDelayTouch()) click();
    }));
}
