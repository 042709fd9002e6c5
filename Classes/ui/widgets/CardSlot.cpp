#include "ui/widgets/CardSlot.h"

#include "battle/characters/AnimComponent.h"
#include "battle/characters/CharElementType.h"
#include "engine/core/Random.h"
#include "engine/graphics/Mask.h"
#include "engine/ui/ImageView.h"
#include "foundation/FindComponent.h"
#include "hero/model/HeroCards.h"
#include "items/data/ItemCards.h"
#include "items/data/Items.h"
#include "items/screens/GradeStars.h"
#include "party/FormationCards.h"
#include "ui/ColorHelper.h"
#include "ui/Screen.h"
#include "ui/popups/PopupCreator.h"

using engine::format;
using engine::ImageView;
using engine::Node;
using engine::Size;

namespace {

constexpr std::string_view kTextBox = "res/dev/ui/common/base/img/img_bg_textbox_05.png";
constexpr std::string_view kUnknownPicture = "res/dev/ui/common/icon/img/icon_artifact_random.png";

constexpr int kRandomStyles = 8;
constexpr float kTextBoxRise = 0.05f;  // in fractions of the card's height
constexpr float kTextInset = 8;
constexpr float kStarsScale = 0.8f;

std::string partPicture(CardUI part, const std::string& style, std::string_view stencilPattern)
{
    constexpr std::string_view kLayer = "res/dev/ui/common/base/img/img_bg_slot_card_%s_%d.png";
    switch (part) {
        case CardUI::Base:
            return format(kLayer, style, 1);
        case CardUI::FrameTop:
            return format(kLayer, style, 2);
        case CardUI::FrameBottom:
            return format(kLayer, style, 3);
        case CardUI::Clipping:
            return format(stencilPattern, style);
        case CardUI::Name:
            return std::string(kTextBox);
        default:
            return {};
    }
}

std::optional<CardFace> describe(CardSlotType type, const engine::Payload& record, bool isTableRow)
{
    switch (type) {
        case CardSlotType::Hero:
            return describeHeroCard(record, isTableRow);
        case CardSlotType::Equipment:
            return describeEquipmentCard(record, isTableRow);
        case CardSlotType::Skin:
            return describeSkinCard(record);
        case CardSlotType::Formation:
            return describeFormationCard(record);
    }
    return {};
}

void showInfo(CardSlotType type, int id)
{
    switch (type) {
        case CardSlotType::Hero:
            PopupCreator::createItemBasicInfoPopup(ItemCategory::Hero, id);
            break;
        case CardSlotType::Equipment:
            PopupCreator::createItemBasicInfoPopup(ItemCategory::Equipment, id);
            break;
        case CardSlotType::Skin:
            PopupCreator::createItemBasicInfoPopup(ItemCategory::Skin, id);
            break;
        case CardSlotType::Formation:
            showFormationInfo(id);
            break;
    }
}

template <class T>
T* addPart(Node* parent, T* node, CardUI layer, std::string_view name)
{
    parent->addChild(node, int(layer), name);
    return node;
}

}  // namespace

std::string CardSlot::getCharResource(CardUI part, int style)
{
    return partPicture(part, format("%02d", style), "res/dev/ui/common/clipping/img/img_clipping_bg_slot_card_%s.png");
}

std::string CardSlot::getEquipmentResource(CardUI part, int element)
{
    constexpr const char* kElements[] = {"fire", "water", "nature"};
    const char* style = element >= 1 && element <= 3 ? kElements[element - 1] : "";
    return partPicture(part, style, "res/dev/ui/common/clipping/img/img_clipping_slot_card_%s.png");
}

bool CardSlot::init()
{
    if (!Layout::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    createUI();
    const int style = engine::sharedRandom().integer(1, kRandomStyles);
    setFrame(style);
    setGradeIcon(style);
    return true;
}

void CardSlot::createUI()
{
    base_ = addPart(this, ImageView::create(), CardUI::Base, "baseBG");
    frameTop_ = addPart(this, ImageView::create(), CardUI::Base, "frameTop");
    frameBottom_ = addPart(this, ImageView::create(), CardUI::FrameBottom, "frameBottom");

    stencil_ = addPart(this, ImageView::create(), CardUI::Stencil, "stencil");
    stencil_->setOpacity(0);
    maskHolder_ = addPart(this, Node::create(), CardUI::Clipping, "clpNode");
    mask_ = addPart(maskHolder_, engine::Mask::create(stencil_), CardUI::Base, "clippingNode");
    icon_ = ui::addPicture(mask_, kUnknownPicture, {.order = int(CardUI::Icon), .name = "icon"});

    badge_ = addPart(this, CharElementType::create(), CardUI::Element, {});
    badge_->setUIAnchor({0, 1});
    badge_->setElementType(1, 1);
    stars_ = addPart(this, GradeStars::create(), CardUI::Grade, "gradeContainer");
    stars_->setScale(kStarsScale);
    textBox_ = addPart(this, ImageView::create(kTextBox), CardUI::Name, "textbox");
    name_ = ui::addText(textBox_, "", {.align = engine::AlignX::Center, .name = "name"});

    button_ = addPart(this, engine::Button::create(), CardUI::Button, "button");
}

// ---- What it shows

CardSlot* CardSlot::setCardSlotType(CardSlotType type)
{
    type_ = type;
    return this;
}

void CardSlot::setData(const engine::Payload& record, bool isTableRow)
{
    if (const auto face = describe(type_, record, isTableRow)) setFace(*face);
}

void CardSlot::setCardSlot(const engine::Payload& record, bool isTableRow, CustomUI::TouchListener listener)
{
    setData(record, isTableRow);
    addTouchEventListener(std::move(listener));
}

void CardSlot::setFace(const CardFace& face)
{
    setGrade(type_ == CardSlotType::Formation ? 1 : face.grade);
    setIcon(face.picture);
    setString(dbText(face.nameKey));
    setElementType(face.element, face.heroClass);
    badge_->setVisible(type_ == CardSlotType::Hero || type_ == CardSlotType::Equipment);
    addTouchEventListener([type = type_, id = face.id] { showInfo(type, id); });
}

void CardSlot::setGrade(int grade)
{
    grade_ = grade;
    setFrame(grade);
    setGradeIcon(grade);
}

void CardSlot::setFrame(int style)
{
    base_->setPicture(getCharResource(CardUI::Base, style));
    frameTop_->setPicture(getCharResource(CardUI::FrameTop, style));
    frameBottom_->setPicture(getCharResource(CardUI::FrameBottom, style));
    stencil_->setPicture(getCharResource(CardUI::Clipping, style));
    resizeSlot();
}

void CardSlot::setGradeIcon(int stars) { stars_->setGrade(stars); }

void CardSlot::setIcon(std::string_view picture, Custom::Source source)
{
    icon_->setPicture(Custom::resolvePicture(this, picture, source == Custom::Source::Frame ? source : Custom::Source::File));
    ui::stretchToWidth(icon_, mask_->getContentSize().width);
}

void CardSlot::setElementType(int element, int heroClass) { badge_->setElementType(element, heroClass); }

void CardSlot::setString(std::string_view name) { name_->setString(name); }

void CardSlot::setFontSize(float size) { name_->setFontSize(size); }

void CardSlot::setTextContentAreaSize(Size area)
{
    textArea_ = area;
    name_->setArea(area);
}

void CardSlot::resizeSlot()
{
    const Size size = base_->getContentSize();
    setContentSize(size);
    button_->setContentSize(size);
    for (Node* part : std::initializer_list<Node*>{base_, maskHolder_, button_}) ui::place(part, UIPoint::Center);
    ui::place(frameTop_, UIPoint::TopCenter);
    ui::place(frameBottom_, UIPoint::BottomCenter);
    ui::place(badge_, UIPoint::TopLeft);

    // The stencil's position is in the mask's space.
    mask_->setContentSize(stencil_->getContentSize());
    UIPoint::setPoint(mask_, stencil_, UIPoint::Center);
    ui::place(mask_, UIPoint::Center);
    ui::place(icon_, UIPoint::Center);

    const float boxHeight = textBox_->getContentSize().height;
    textBox_->setContentSize({size.width, boxHeight});
    ui::place(textBox_, ui::atShare(UIPoint::BottomCenter, {0, kTextBoxRise}));
    setTextContentAreaSize(keepsTextArea_ ? textArea_ : Size{size.width - kTextInset, boxHeight});
    ui::place(name_, UIPoint::Center);

    stars_->setPosition(size.width / 2, textBox_->getBoundingBox().maxY());
    centerAnimation();
}

Node* CardSlot::getUI(CardUI part) const
{
    switch (part) {
        case CardUI::Base:
            return base_;
        case CardUI::Stencil:
            return stencil_;
        case CardUI::Clipping:
            return mask_;
        case CardUI::Icon:
            return icon_;
        case CardUI::FrameTop:
            return frameTop_;
        case CardUI::FrameBottom:
            return frameBottom_;
        case CardUI::Element:
            return badge_;
        case CardUI::Grade:
            return stars_;
        case CardUI::Name:
            return name_;
        case CardUI::Animation:
            return animations_ ? animations_->getAnimation() : nullptr;
        case CardUI::Button:
            return button_;
    }
    return nullptr;
}

void CardSlot::setGray(CardUI part, bool gray) { ::Color::ColorHelper::setGray(getUI(part), gray); }

void CardSlot::setGrayAll(bool gray) { ::Color::ColorHelper::setGrayAll(this, gray); }

// ---- Touches

void CardSlot::enabledButton(bool enabled)
{
    button_->setTouchEnabled(enabled);
    button_->setBright(enabled);
}

void CardSlot::swallowTouches(bool swallow) { button_->setSwallowTouches(swallow); }

void CardSlot::addTouchEventListener(CustomUI::TouchListener listener) { button_->onTouch(std::move(listener)); }

void CardSlot::addTouchEventListener(CustomUI::Click click) { button_->onTouch(ScrollGuard::around(std::move(click))); }

// ---- Skeletons

void CardSlot::addSpineAnimation(std::string_view folder, std::string_view name)
{
    if (folder.empty()) return;
    animations_ = FindComponent::find<AnimComponent>(this, "AnimComponent");
    animations_->loadSpineByName(folder, name);
    animations_->setAnimLocalZOrder(int(CardUI::Animation), name);
    centerAnimation();
}

void CardSlot::centerAnimation() { setAnimPoint({0.5f, 0.5f}, base_->getPosition()); }

void CardSlot::playAnimation(std::string_view animation, bool loop, std::string_view name, int track)
{
    if (animations_) animations_->playAnimation(animation, loop, name, track);
}

void CardSlot::stopAnimation(std::string_view name)
{
    if (animations_) animations_->stopAinimation(name);
}

void CardSlot::removeAnimation(std::string_view name)
{
    if (animations_) animations_->removeSpine(name);
    animations_ = nullptr;
}

void CardSlot::setAnimPoint(engine::Vec2 anchor, engine::Vec2 position)
{
    if (animations_) animations_->setAnchorPoint(anchor, position);
}

void CardSlot::setAnimScale(float scale, std::string_view name)
{
    if (animations_) animations_->setAnimScale(scale, scale, name);
}

void CardSlot::setSkin(std::string_view skin, std::string_view name)
{
    if (animations_) animations_->setSkin(skin, name);
}

void CardSlot::setAnimDelegate(AnimDelegate* delegate)
{
    if (animations_) animations_->setAnimDelegate(delegate);
}

void CardSlot::animCompleteCallback(CustomUI::AnimationEnded callback)
{
    auto* skeleton = animations_ ? animations_->getAnimation() : nullptr;
    if (skeleton) skeleton->onComplete([callback](const engine::Playback& played) { callback(played.animation, played); });
}
