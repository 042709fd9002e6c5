#include "items/screens/ItemGrid.h"

#include "engine/ui/ScrollView.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kRowGap = 26;

}  // namespace

ItemGrid* ItemGrid::create(Size size, Size cell)
{
    auto* grid = make<ItemGrid>();
    grid->setContentSize(size);

    const Size margin{size.width * 0.04f + 20, 30};
    const float gap = (size.width - margin.width - kColumns * cell.width) / (kColumns - 1);
    grid->grid_ = {kColumns, cell, {gap, std::min(gap, kRowGap)}, margin};

    grid->view_ = ui::addScroll(grid, size, {.name = "scrollView"});
    grid->startUpdates();
    return grid;
}

void ItemGrid::show(int count, MakeTile makeTile)
{
    if (emptyBox_) std::exchange(emptyBox_, nullptr)->remove();
    view_->removeAll();
    tiles_.clear();
    count_ = count;
    makeTile_ = std::move(makeTile);
    ui::setGrid(view_, grid_, count);
    makeTilesInView();
}

void ItemGrid::showEmpty(std::string_view why)
{
    show(0, {});
    const Size size{getContentSize().width * 0.9f, 60};
    emptyBox_ = ui::addPicture(this, "res/dev/ui/common/base/img/img_bg_textbox_06.png", {.size = size, .border = 13, .name = "none"});
    ui::addText(emptyBox_, why, {.size = 32, .area = size * 0.9f, .align = AlignX::Center, .alignY = AlignY::Center});
}

void ItemGrid::makeTilesInView()
{
    if (std::ssize(tiles_) == count_) return;
    const float step = grid_.cell.height + grid_.gap.height;
    const float bottom = view_->getInnerSize().height + view_->getInnerPosition().y;  // the view's bottom, measured from the content's top
    const int firstRow = std::max(int((bottom - getContentSize().height) / step) - 1, 0);
    const int end = std::min((int(bottom / step) + 2) * kColumns, count_);

    for (int index = firstRow * kColumns; index < end; ++index) {
        if (tiles_.contains(index)) continue;
        Node* tile = tiles_[index] = makeTile_(index);
        view_->addChild(tile, index, format("slot_%d", index));
        const ui::Place place = ui::gridPlace(grid_, index);
        tile->setAnchorPoint(place.anchor);
        tile->setPosition(place.pixels + Vec2{0, view_->getInnerSize().height});
    }
}

Node* ItemGrid::findTile(int index) const
{
    const auto tile = tiles_.find(index);
    return tile == tiles_.end() ? nullptr : tile->second;
}

int ItemGrid::indexAt(Vec2 worldPoint) const
{
    if (!view_->contains(worldPoint)) return -1;
    const auto tile = std::ranges::find_if(tiles_, [=](const auto& each) { return each.second->contains(worldPoint); });
    return tile == tiles_.end() ? -1 : tile->first;
}
