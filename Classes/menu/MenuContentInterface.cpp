#include "menu/MenuContentInterface.h"

#include "tutorial/ContainerTip.h"

using namespace engine;

void MenuContentInterface::loadCsb(std::string_view layoutFile)
{
    if (layoutFile.empty()) return createArea();
    area_ = find<Node>(loadLayout(layoutFile, this), "area");
    if (auto* widget = dynamic_cast<Widget*>(area_)) widget->setTouchEnabled(false);
}

void MenuContentInterface::createArea()
{
    setPartsRoot(ui::add(this, Node::create(), UIPoint::BottomLeft));
    area_ = ui::addBox(getRoot(), {720, 620}, {.at = UIPoint::TopLeft, .name = "area"});
}

void MenuContentInterface::loadTip(int contentId)
{
    if (!area_) return;
    if (!tip_) tip_ = ui::add(area_, ContainerTip::create(), ui::at(UIPoint::TopRight, {-30, -5}), UIOrder::Topmost);
    tip_->setContentID(contentId);
    tip_->setNotice();
}
