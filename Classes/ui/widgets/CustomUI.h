#pragma once

#include "battle/characters/AnimDelegate.h"
#include "engine/ui/Button.h"
#include "ui/UIPoint.h"
#include "ui/widgets/TapGuards.h"
#include "ui/widgets/UINotice.h"

#include <string>
#include <string_view>
#include <vector>

class AnimComponent;

namespace engine {
class ImageView;
class Mask;
class Text;
struct Playback;
struct SkeletonEvent;
}  // namespace engine

namespace Custom {

/// The elements of a CustomUI. The number is also the element's drawing order.
enum class UI : std::int16_t {
    BUTTON = 0,  ///< the widget itself
    CLIPPING = 100,
    ICON = 200,
    SHADOW = 300,
    TEXT = 400,
    ANIMATION = 500,
    NOTICE = 600,
    NOTICE_BUTTON = 1000,  ///< the invisible button that takes the touches while the widget is disabled
    ALL = 1001,
};

/// How to read the name of a picture.
enum class Source { File = 0, Frame = 1, UiPath = 2 /* below "res/dev/ui/" */ };

inline constexpr std::string_view kBlankPicture = "res/dev/ui/common/base/img/img_blank_100.png";
inline constexpr std::string_view kEmptyPicture = "res/dev/ui/common/base/img/img_empty_100.png";

/// The name under which a picture can be shown. One from a file stays loaded as long as its user exists.
std::string resolvePicture(engine::Node* user, std::string_view picture, Source source);

}  // namespace Custom

/// The general widget: a button that may have a mask, an icon, a shadow, a text, skeletons and a notice badge. Each is created on first use
/// and keeps its place when the size changes. A new widget is disabled, and looks it, until setTouchEnabled(true).
class CustomUI : public engine::Button, public RemoveCall {
public:
    using TouchListener = engine::Callback<void(engine::Widget*, Phase)>;
    using Click = engine::Callback<void()>;
    using AnimationEnded = engine::Callback<void(const std::string& animation, const engine::Playback&)>;
    using AnimationEvent = engine::Callback<void(const std::string& name, const engine::SkeletonEvent&)>;

    static CustomUI* create() { return engine::make<CustomUI>(); }
    bool init() override;

    // Elements by kind. A name means a child of the element, or one of the skeletons.
    virtual void setUI(Custom::UI kind, std::string_view picture, Custom::Source source = Custom::Source::Frame);
    virtual void setUI(Custom::UI kind, std::string_view value, std::string_view name);  ///< a text, a skeleton's folder or a badge's kind
    virtual engine::Node* createUI(Custom::UI kind, std::string_view file = {}, std::string_view name = {});
    engine::Node* findUI(Custom::UI kind, std::string_view name = {});
    virtual void setVisible(Custom::UI kind, bool visible, std::string_view name = {});
    using Button::setVisible;

    // Places and sizes.
    void setPoint(Custom::UI kind, UIPoint::ePoint point, engine::Vec2 offset = {}, engine::Vec2 pixels = {});
    void setPoint(Custom::UI kind, std::string_view name, UIPoint::ePoint point, engine::Vec2 offset = {}, engine::Vec2 pixels = {});
    void setSize(Custom::UI kind, engine::Size size);  ///< not for texts, skeletons and the badge
    void setSizeWidth(Custom::UI kind, float width);
    void setSizeHeight(Custom::UI kind, float height);
    void setScale(Custom::UI kind, float factor, std::string_view name = {});
    void setScale(Custom::UI kind, engine::Vec2 factors, std::string_view name = {});
    void setScaleX(Custom::UI kind, float factor, std::string_view name = {});  ///< skeletons and the badge scale in both directions
    void setScaleY(Custom::UI kind, float factor, std::string_view name = {});
    using Button::setScale, Button::setScaleX, Button::setScaleY;
    void setContentSize(engine::Size size) override;
    void reloadUI();  ///< places every element again

    // The remembered places; setting one here moves nothing until the next reloadUI().
    UIPoint::ePoint ePoint(Custom::UI kind) const { return placeOf(kind).point; }
    engine::Vec2 vSpace(Custom::UI kind) const { return placeOf(kind).offset; }
    engine::Vec2 vPosSpace(Custom::UI kind) const { return placeOf(kind).pixels; }
    void ePoint(Custom::UI kind, UIPoint::ePoint point) { placeFor(kind).point = point; }
    void vSpace(Custom::UI kind, engine::Vec2 offset) { placeFor(kind).offset = offset; }
    void vPosSpace(Custom::UI kind, engine::Vec2 pixels) { placeFor(kind).pixels = pixels; }

    // Pictures. An empty name changes nothing.
    void setButton(std::string_view picture, Custom::Source source = Custom::Source::Frame);  ///< for all three states
    virtual void loadTextureNormal(std::string_view picture, Custom::Source source);
    virtual void loadTexturePressed(std::string_view picture, Custom::Source source);
    virtual void loadTextureDisabled(std::string_view picture, Custom::Source source);
    void loadTextureNormal(std::string_view picture) final { loadTextureNormal(picture, Custom::Source::Frame); }
    void loadTexturePressed(std::string_view picture) final { loadTexturePressed(picture, Custom::Source::Frame); }
    void loadTextureDisabled(std::string_view picture) final { loadTextureDisabled(picture, Custom::Source::Frame); }
    void setIcon(std::string_view picture, Custom::Source source = Custom::Source::Frame, std::string_view name = "icon");
    void setShadow(std::string_view picture, std::string_view name = "shadow");
    void setClipping(std::string_view picture, std::string_view name = "clipping_node");  ///< clips an icon that is created after it
    void setClippingSize(engine::Size size);
    void setNotice(std::string_view badgeKind = UINotice::kDot, std::string_view name = "notice");
    void setGray(bool gray);  ///< with everything below it at that moment
    void setGray(Custom::UI kind, bool gray);

    // The text. Its area follows the widget's size, unless that is switched off.
    void setText(std::string_view text, std::string_view name = "label");
    virtual void setString(std::string_view text);
    virtual void setFontSize(int size);
    void setFont(std::string_view file);
    void setFontColor(engine::Color color);
    void enableShadow();
    void setTextHorizontalAlign(engine::AlignX align);
    void setTextVerticalAlign(engine::AlignY align);
    void setTextContentAreaSize(engine::Size area);
    void ignoreTextContentAreaSize(bool ignore) { keepsTextArea_ = ignore; }

    // Skeletons, by the name they were given; no name means the first.
    void setAnimation(std::string_view folder, std::string_view name);
    engine::Playback playAnimation(std::string_view animation, bool loop, std::string_view name = {});
    void stopAnimation(std::string_view name = {}, bool resetPose = false);  ///< no name stops all
    void removeAnimation(std::string_view name);
    void setSkinAnimation(std::string_view skin, std::string_view name = {});
    void animCompleteCallback(std::string_view name, AnimationEnded callback);
    void animCompleteCallback(AnimationEnded callback) { animCompleteCallback({}, std::move(callback)); }
    void animEventCallback(std::string_view name, AnimationEvent callback);  ///< events named "sound" are played, not reported
    void animEventCallback(AnimationEvent callback) { animEventCallback({}, std::move(callback)); }

    // Named extras, centred on top of a parent. If the name is in use, its owner is returned: a sprite with the new picture, a text
    // unchanged.
    engine::Sprite* addSprite(engine::Node* parent, std::string_view name, std::string_view picture,
                              Custom::Source source = Custom::Source::Frame);
    engine::Text* addText(engine::Node* parent, std::string_view name, std::string_view text, float fontSize);
    engine::Sprite* findSprite(std::string_view name) const;
    engine::Text* findText(std::string_view name) const;

    // Touches. Those "by notice" arrive while the widget is disabled. The scroll forms ignore drags and keep the 0.2 s lock.
    void setTouchEnabled(bool enabled) override;
    void setSwallowTouches(bool swallow) override;
    void setTouchEnabledByNotice(bool enabled);
    virtual void addTouchEventListener(TouchListener listener) { onTouch(std::move(listener)); }
    void addTouchEventListenerByNotice(TouchListener listener);
    void addScrollTouchEventListener(Click click) { addScrollButtonEvent(this, std::move(click)); }
    void addScrollTouchEventListenerByNotice(Click click) { addScrollButtonEvent(overlay_, std::move(click)); }
    void addScrollButtonEvent(engine::Widget* button, Click click);
    bool isDelayTouch() { return tapLock_.refuses(); }  ///< true within 0.2 s of the last call that returned false

    void removeCall(engine::Component* component) override;

protected:
    engine::Sprite* getIcon() const { return icon_; }  ///< null until it is created
    engine::Text* getText() const { return text_; }

private:
    struct Placement {
        Custom::UI kind = Custom::UI::BUTTON;
        UIPoint::ePoint point = UIPoint::None;
        engine::Vec2 offset = {};
        engine::Vec2 pixels = {};
    };

    engine::Node* element(Custom::UI kind);
    engine::Node* parentOf(Custom::UI kind);
    Placement placeOf(Custom::UI kind) const;
    Placement& placeFor(Custom::UI kind);
    void placeElement(Custom::UI kind);
    void addElement(Custom::UI kind, engine::Node* node, std::string_view name);
    void followSize();
    void fitIconToMask();
    void fitMaskToStencil();

    engine::Mask* clippingCreate(std::string_view name = "clipping_node");
    engine::Sprite* iconCreate(std::string_view name);
    engine::ImageView* shadowCreate(std::string_view name);
    engine::Text* textCreate(std::string_view name = "label");
    engine::Node* animationCreate(std::string_view folder, std::string_view name);
    UINotice* noticeCreate(std::string_view name);
    engine::Button* notificationButtonCreate(std::string_view name);

    // Held, so that nothing here dangles when a screen removes the widget's children.
    engine::Hold<engine::Sprite> icon_;
    engine::Hold<engine::Text> text_;
    engine::Hold<engine::Mask> mask_;
    engine::Hold<engine::ImageView> stencil_;
    engine::Hold<engine::ImageView> shadow_;
    engine::Hold<UINotice> notice_;
    engine::Hold<engine::Button> overlay_;
    AnimComponent* animations_ = nullptr;
    std::vector<engine::Weak<engine::Sprite>> addedSprites_;
    std::vector<engine::Weak<engine::Text>> addedTexts_;

    std::vector<Placement> placements_;
    engine::Size textArea_;
    bool keepsTextArea_ = false;
    engine::AlignX textAlignX_ = engine::AlignX::None;
    engine::AlignY textAlignY_ = engine::AlignY::None;
    TapLock tapLock_;
    ScrollGuard scrollGuard_;
};
