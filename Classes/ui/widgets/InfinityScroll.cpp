#include "ui/widgets/InfinityScroll.h"

#include "battle/characters/AtlasManager.h"
#include "engine/ui/ImageView.h"
#include "foundation/FindComponent.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using engine::Size;
using engine::Vec2;
using engine::Widget;

namespace {

constexpr std::string_view kSheet = "res/dev/ui/common/sheet_common_base.plist";
constexpr float kPageGap = 20;
constexpr float kSwipeDistance = 150;
constexpr int kSwipeAreaOpacity = 80;
constexpr Vec2 kMiddle{0.5f, 0.5f};

bool isEdgeOrMiddle(float share) { return share == 0 || share == 0.5f || share == 1; }

const ComponentClass<InfinityScroll> componentClass("InfinityScroll");

}  // namespace

bool InfinityScroll::init()
{
    setName("InfinityScroll");
    return true;
}

void InfinityScroll::onAdd()
{
    AtlasManager::getInstance()->addAtlas(kSheet);
    list_ = ui::addList(getOwner(), size_, {.sideways = true, .gap = kPageGap, .order = UIOrder::Topmost});
    list_->setMagnet(true);
    list_->setTouchEnabled(false);
    list_->setBackgroundSlices({});
    createSwipeArea();
}

void InfinityScroll::onRemove()
{
    AtlasManager::getInstance()->removeAtlas(kSheet);
    if (list_) list_->remove();
    if (swipeArea_) UIController::getInstance()->removeMenuUI(swipeArea_.get());
    list_ = nullptr;
    currentPage_ = -1;
}

void InfinityScroll::createSwipeArea()
{
    auto* area = engine::Button::create(Custom::kEmptyPicture);
    area->setContentSize(UIController::getInstance()->getMenuUISize());
    area->setOpacity(kSwipeAreaOpacity);
    area->setSwallowTouches(false);
    area->onTouch(engine::ifAlive(this, [this](Widget* touched, Widget::Phase phase) {
        const bool lifted = phase == Widget::Phase::Ended || phase == Widget::Phase::Cancelled;
        if (lifted) swiped(touched->getTouchStart().x - touched->getTouchPosition().x);
    }));
    UIController::getInstance()->addMenuUI(area, UIOrder::Popup);
    ui::place(area, UIPoint::Center);
    swipeArea_ = area;
}

void InfinityScroll::swiped(float leftwards)
{
    if (currentPage_ < 0 || std::abs(leftwards) <= kSwipeDistance) return;
    moveIndex(currentPage_ + (leftwards > 0 ? 1 : -1));
}

void InfinityScroll::addItem(engine::Layout* page, int position)
{
    if (!list_ || !page) return;
    if (position == -1)
        list_->addChild(page);
    else
        list_->insert(page, position);
    currentPage_ = std::max(currentPage_, 0);
}

void InfinityScroll::moveIndex(int page)
{
    if (!list_) return;
    currentPage_ = std::min(std::max(page, 0), list_->getCount() - 1);
    list_->scrollToItem(currentPage_, kMiddle, kMiddle);
    engine::Events::send("move.scroll", page);
}

void InfinityScroll::setScrollSize(Size size)
{
    size_ = size;
    if (list_) list_->setContentSize(size);
}

void InfinityScroll::setScrollAnchorPoint(Vec2 anchor)
{
    if (list_) list_->setAnchorPoint(anchor);
}

void InfinityScroll::setScrollPosition(Vec2 position)
{
    if (list_) list_->setPosition(position);
}

void InfinityScroll::setScrollSpace(float space)
{
    if (list_) list_->setMargin(space);
}

void InfinityScroll::setBackGroundImage(std::string_view picture)
{
    if (!list_) return;
    list_->setBackgroundPicture(picture);
    if (size_ == Size{}) setScrollSize(list_->getBackgroundPictureSize());
}

void InfinityScroll::enabledClipping(bool on)
{
    if (list_) list_->setClipping(on);
}

// ---- A page

bool InfinitySlot::init()
{
    if (!Layout::init()) return false;
    setAnchorPoint(kMiddle);
    picture_ = ui::add(this, engine::ImageView::create(Custom::kEmptyPicture));
    picture_->setSlices({});
    caption_ = ui::addText(this, "Empty", {.size = 24});
    button_ = ui::add(picture_, engine::Button::create(), UIPoint::Center, UIOrder::Topmost);
    button_->setContentSize(picture_->getContentSize());
    button_->setTouchEnabled(false);
    return true;
}

void InfinitySlot::loadTexture(std::string_view picture)
{
    picture_->setPicture(picture);
    setSlotSize(slotSize_.width != 0 && slotSize_.height != 0 ? slotSize_ : picture_->getPictureSize());
}

void InfinitySlot::setSlotSize(Size size)
{
    slotSize_ = size;
    setContentSize(size);
    picture_->setContentSize(size);
    button_->setContentSize(size);
    ui::place(picture_, UIPoint::Center);
    ui::place(caption_, UIPoint::Center);
    ui::place(button_, UIPoint::Center);
}

void InfinitySlot::addTouchEvent(CustomUI::TouchListener listener)
{
    button_->setTouchEnabled(true);
    button_->setSwallowTouches(false);
    button_->onTouch(std::move(listener));
}

void InfinitySlot::setString(std::string_view text) { caption_->setString(text); }

void InfinitySlot::setTextColor(engine::Color color) { caption_->setTextColor(color); }

void InfinitySlot::setFontSize(float size) { caption_->setFontSize(size); }

void InfinitySlot::setTextPoint(Vec2 anchor, float margin)
{
    caption_->setAnchorPoint(anchor);
    if (!isEdgeOrMiddle(anchor.x) || !isEdgeOrMiddle(anchor.y)) return;
    const Vec2 inwards = (kMiddle - anchor) * 2;
    UIPoint::setPosition(this, caption_, anchor, inwards * margin);
}
