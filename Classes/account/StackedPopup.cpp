/*
 * Collects rows and lays them out as a stack in a box that grows with them. The add methods create
 * a node and note it in rows_, in the order of the calls; uiReload() then measures the rows, sizes
 * the box and places them. A row added later needs another uiReload().
 */
#include "account/StackedPopup.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kGap = 30;
constexpr float kSideMargin = 40;

}  // namespace

StackedPopup::StackedPopup(float leastWidth)
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_option.plist"},
                      .dimming = 0.75f,
                      .backgroundCloses = false,
                      .area = kDesignSize,
                      .box = {480, 500}}),
      leastWidth_(leastWidth)
{
}

void StackedPopup::setTitleText(std::string_view title)
{
    if (!title.empty()) reloadBasicPopupUI(title, 36);
}

Layout* StackedPopup::addRow(Size size)
{
    auto* row = ui::addBox(getBox(), size);
    rows_.push_back({row});
    return row;
}

Text* StackedPopup::addBodyText(std::string_view body, Size area)
{
    auto* label = ui::addText(getBox(), body, {.size = 26, .area = area, .align = AlignX::Center, .name = "body"});
    rows_.push_back({label});
    return label;
}

Text* StackedPopup::addTipText(std::string_view tip, Size area)
{
    auto* label = ui::addText(getBox(), tip, {.size = 20, .area = area, .align = AlignX::Left, .name = "tip"});
    rows_.push_back({label, UIPoint::TopLeft});
    return label;
}

Layout* StackedPopup::addButtonRow()
{
    // Made only to read the height of a standard button; it isn't put into the box.
    auto* sample = CustomButton::create();
    sample->initButtonTexture(ButtonLook::Yellow);
    return addRow({leastWidth_, sample->getContentSize().height});
}

void StackedPopup::uiReload()
{
    float width = leastWidth_;
    // Half of the title plate reaches down into the box, so the rows start below that half.
    float down = getTitlePlate()->getContentSize().height / 2 + kGap;
    float height = down;
    // Each row brings its own gap, and the last gap is the lower margin. A plate of 60 and rows of
    // 120 and 80 give 60 + 150 + 110 = 320.
    for (const Row& row : rows_) {
        width = std::max(width, row.node->getContentSize().width);
        height += row.node->getContentSize().height + kGap;
    }
    getBox()->setContentSize({width + 2 * kSideMargin, height});
    reloadBasicPopupUI();
    ui::place(getTitlePlate(), UIPoint::OnTop);

    // A second pass, because the rows are placed relative to the box, whose size is final only
    // now.
    for (const Row& row : rows_) {
        ui::place(row.node, ui::at(row.side, {row.side == UIPoint::TopLeft ? kSideMargin : 0, -down}));
        down += row.node->getContentSize().height + kGap;
    }
}
