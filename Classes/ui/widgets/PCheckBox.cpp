#include "ui/widgets/PCheckBox.h"

#include "engine/ui/ImageView.h"
#include "items/data/UserResourceManager.h"
#include "ui/Screen.h"

namespace {

constexpr std::string_view kMark = "res/dev/ui/common/icon/img/img_btn_confirm_01.png";
constexpr std::string_view kUnknownItemIcon = "res/dev/ui/common/icon/img/qmv_error.png";

}  // namespace

bool PCheckBox::init()
{
    setAnchorPoint({0, 0.5f});
    box_ = ui::add(this, engine::ImageView::create(Custom::kEmptyPicture), UIPoint::BottomLeft);
    box_->setSlices({});
    box_->setTouchEnabled(true);
    box_->setSwallowTouches(false);
    mark_ = ui::addPicture(box_, kMark, {.order = UIOrder::Topmost, .name = "mark"});
    mark_->setVisible(false);
    setContentSize(box_->getContentSize());
    return true;
}

void PCheckBox::setIcon(std::string_view picture) { ui::addPicture(box_, picture, {.name = "icon"}); }

void PCheckBox::selectedCheckBox(bool on) { mark_->setVisible(on); }

PCheckBox* PCheckBox::addTouchEventListener(CustomUI::TouchListener listener)
{
    box_->onTouch(std::move(listener));
    return this;
}

void PCheckBox::setContentSize(engine::Size size)
{
    Node::setContentSize(size);
    box_->setContentSize(size);
    for (Node* child : box_->getChildren()) ui::place(child, UIPoint::Center);
}

// ---- A row

bool PCheckBoxLayout::init()
{
    if (!Layout::init()) return false;
    box_ = ui::add(this, PCheckBox::create(), UIPoint::Left, UIOrder::Topmost);
    box_->addTouchEventListener(ScrollGuard::around([this] {
        if (delegate_) delegate_->selected(getTag());
    }));
    label_ = ui::addText(this, "", {.size = 26, .align = engine::AlignX::Right, .at = UIPoint::Right, .order = UIOrder::Topmost});
    return true;
}

void PCheckBoxLayout::onEnter()
{
    Layout::onEnter();
    if (!std::exchange(showsItem_, true)) showItem();
    setTouchEnabled(true);
}

void PCheckBoxLayout::showItem()
{
    const auto* item = UserResourceManager::getInstance()->getItemViewData(0, getTag());
    box_->setTag(getTag());
    box_->setIcon(item->Icon == kUnknownItemIcon ? Custom::kEmptyPicture : item->Icon);
    setString(dbText(item->Name));
    setBoxSize(getContentSize());
}

void PCheckBoxLayout::setBoxSize(engine::Size size)
{
    setContentSize(size);
    ui::place(box_, UIPoint::Left);
    ui::place(label_, UIPoint::Right);
    label_->setArea({std::max(size.width - box_->getContentSize().width, 0.f), size.height});
}

void PCheckBoxLayout::setString(std::string_view text) { label_->setString(text); }

void PCheckBoxLayout::setFontSize(float size) { label_->setFontSize(size); }
