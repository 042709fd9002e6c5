#include "ui/widgets/UINotice.h"

#include "engine/action/Actions.h"
#include "engine/ui/ImageView.h"

using namespace engine;

namespace {
constexpr std::string_view kDotPicture = "res/dev/ui/common/base/img/img_gongyong_hongdian.png";
constexpr std::string_view kArrowPicture = "res/dev/ui/common/base/img/img_zhujiem_jaingli_zhiyinjiantou.png";
constexpr std::string_view kArrowName = "imgArrow";

void placeArrow(Node* notice, Node* arrow)
{
    arrow->stopActions();
    UIPoint::setPosition(notice, arrow, {0.5f, 1}, {0, -30});
    arrow->runAction(repeatForever(jumpBy(1, {}, 20, 1)));
}
}  // namespace

bool UINotice::init()
{
    if (!Layout::init()) return false;
    setVisible(false);
    setAnchorPoint({0.5f, 0.5f});
    dot_ = ImageView::create(kDotPicture);
    addChild(dot_, 0, "dot");
    return true;
}

void UINotice::onEnter()
{
    Layout::onEnter();
    reloadUI();
    setTouchEnabled(false);
}

void UINotice::show(std::string_view kind, UIPoint::ePoint point, Vec2 offset)
{
    setNoticePoint(point == UIPoint::None ? point_ : point, offset);
    setVisible(true);
    dot_->setVisible(kind != kArrow);
    if (kind != kArrow) return;

    auto* arrow = getDirectChild(kArrowName);
    if (!arrow) arrow = createArrow();
    arrow->setVisible(true);
}

Node* UINotice::createArrow()
{
    auto* arrow = Sprite::create(kArrowPicture);
    addChild(arrow, 0, kArrowName);
    arrow->setAnchorPoint({0.5f, 0});
    placeArrow(this, arrow);
    return arrow;
}

void UINotice::confirm()
{
    setVisible(false);
    dot_->setVisible(false);
    if (auto* arrow = getDirectChild(kArrowName)) arrow->setVisible(false);
}

void UINotice::setContainerSize(Size ownerSize)
{
    setContentSize(ownerSize);
    setAnchorPoint({0.5f, 0.5f});
    setPosition(ownerSize.width / 2, ownerSize.height / 2);
    if (auto* arrow = getDirectChild(kArrowName)) placeArrow(this, arrow);  // a mark may be shown before its owner has a size
    reloadUI();
}

void UINotice::setNoticeScale(float scale) { dot_->setScale(scale); }

void UINotice::setNoticePoint(UIPoint::ePoint point, Vec2 offset)
{
    point_ = point;
    if (offset != Vec2{}) offset_ = offset;
    reloadUI();
}

void UINotice::reloadUI() { UIPoint::setPoint(this, dot_, point_, offset_); }
