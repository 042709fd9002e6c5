#include "menu/side/ContainerSideMenu.h"

#include "menu/UISideMenuFactory.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "ui/widgets/UINotice.h"

#include <algorithm>
#include <functional>

using namespace engine;

namespace {

constexpr float kWidth = UISideMenuBase::kSize.width;
constexpr float kTopMargin = 6;
constexpr Size kArrow{kWidth, 40};
constexpr float kArrowBelow = 16;  // the touch area reaches this far below the column
constexpr int kMostRows = 6;       // a longer column would cover the wisp and the fighters

Sprite* addBackground(Node* parent)
{
    auto* picture =
        ui::addPicture(parent, "res/dev/ui/common/base/img/img_zhujiem_xiaocaidian_bj.png", {.border = 24, .at = UIPoint::BottomLeft});
    picture->setOpacity(220);
    return picture;
}

/// Stacks the buttons upwards from this height, the last one at the bottom, and returns the height that they reach.
float stack(const std::vector<UISideMenuBase*>& buttons, float left, float height)
{
    for (auto button = buttons.rbegin(); button != buttons.rend(); ++button) {
        ui::place(*button, ui::at({left + kWidth / 2, height}, {0.5f, 0}));
        height += UISideMenuBase::kSize.height;
    }
    return height + kTopMargin;
}

}  // namespace

bool ContainerSideMenu::init(SideType side)
{
    if (!Layout::init()) return false;
    side_ = side;
    setTouchEnabled(true);
    background_ = addBackground(this);
    annex_ = ui::addBox(this, {}, {.shields = true, .at = UIPoint::BottomLeft});
    annexBackground_ = addBackground(annex_);

    arrow_ = ui::addBox(this, {kArrow.width, kArrow.height + kArrowBelow},
                        {.at = ui::at(UIPoint::BottomLeft, {0, -kArrowBelow}), .name = "btn_fold"});
    auto* face = ui::addBox(arrow_, kArrow, {.at = UIPoint::TopCenter});
    arrowSign_ = ui::addPicture(face, "res/dev/ui/common/icon/img/icon_arrow_small_up.png");
    arrowNotice_ = ui::add(face, UINotice::create());
    arrowNotice_->setName("badge");
    arrowNotice_->setContainerSize(kArrow);
    arrowNotice_->setNoticeScale(0.65f);
    arrowNotice_->setNoticePoint(UIPoint::Right, {-0.08f, 0});
    ui::onTap(arrow_, [this] { setSideMenuOpen(!isOpen()); });
    arrow_->setDimsWhenPressed(true);
    return true;
}

void ContainerSideMenu::setSideMenu(const std::vector<SideMenu>& ids)
{
    const auto before = std::exchange(buttons_, {});
    for (const SideMenu id : ids) {
        const auto known = std::ranges::find(before, id, &UISideMenuBase::getSideMenu);
        if (auto* button = known != before.end() ? *known : UISideMenuFactory::create(id, int(side_))) buttons_.push_back(button);
    }
    for (auto* button : before) {
        if (std::ranges::count(buttons_, button) == 0) button->remove();
    }
    for (auto* button : buttons_) {
        if (!button->getParent()) addChild(button);
    }
    reloadUI();
}

void ContainerSideMenu::removeMenu(SideMenu id)
{
    const auto button = std::ranges::find(buttons_, id, &UISideMenuBase::getSideMenu);
    if (button == buttons_.end()) return;
    (*button)->remove();
    buttons_.erase(button);
    reloadUI();
}

bool ContainerSideMenu::isOpen() const
{
    const auto* root = UIController::getInstance();
    return side_ == SideType::Left ? root->getShowLeftMenu() : root->getShowRightMenu();
}

void ContainerSideMenu::setSideMenuOpen(bool open)
{
    auto* root = UIController::getInstance();
    side_ == SideType::Left ? root->setShowLeftMenu(open) : root->setShowRightMenu(open);
    reloadUI();
}

void ContainerSideMenu::reloadUI()
{
    std::vector<UISideMenuBase*> column, beside;
    int freeRows = kMostRows - int(std::ranges::count_if(buttons_, std::not_fn(&UISideMenuBase::isSeldomUsed)));
    for (auto* button : buttons_) {
        const bool isSeldom = button->isSeldomUsed();
        button->setVisible(isOpen() || !isSeldom);
        if (!button->isVisible()) continue;
        (!isSeldom || freeRows > 0 ? column : beside).push_back(button);
        if (isSeldom && freeRows > 0) --freeRows;
    }
    arrow_->setVisible(std::ranges::any_of(buttons_, &UISideMenuBase::isSeldomUsed));
    setContentSize({kWidth, stack(column, 0, arrow_->isVisible() ? kArrow.height : kTopMargin)});
    background_->setContentSize(getContentSize());

    const Vec2 corner{side_ == SideType::Left ? kWidth : -kWidth, kArrow.height - kTopMargin};
    annex_->setVisible(!beside.empty());
    annex_->setPosition(corner);
    annex_->setContentSize({kWidth, stack(beside, corner.x, kArrow.height) - corner.y});
    annexBackground_->setContentSize(annex_->getContentSize());

    arrowSign_->setRotation(isOpen() ? 0 : 180);
    setSideMenuNotice();
}

void ContainerSideMenu::setSideMenuNotice()
{
    const auto isHiddenNews = [](const UISideMenuBase* button) { return !button->isVisible() && button->hasBadge(); };
    std::ranges::any_of(buttons_, isHiddenNews) ? arrowNotice_->show() : arrowNotice_->confirm();
}
