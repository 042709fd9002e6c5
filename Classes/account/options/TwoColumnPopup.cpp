#include "account/options/TwoColumnPopup.h"

#include "engine/ui/ScrollView.h"

using namespace engine;

namespace {

constexpr float kRowGap = 10;

}  // namespace

CustomUI* TwoColumnPopup::createPlate(std::string_view name, std::string_view caption, bool lit)
{
    auto* plate = CustomUI::create();
    plate->setName(name);
    light(plate, lit);
    plate->ignoreTextContentAreaSize(true);
    plate->setTextContentAreaSize(plate->getContentSize() * 0.85f);
    plate->setFontSize(26);
    plate->enableShadow();
    plate->setTextHorizontalAlign(AlignX::Center);
    plate->setText(caption);
    plate->setTouchEnabled(true);
    return plate;
}

void TwoColumnPopup::light(CustomUI* plate, bool lit)
{
    plate->setButton(lit ? "res/dev/ui/common/base/img/img_bg_ressult_04.png" : "res/dev/ui/common/base/img/img_bg_ressult_03.png");
}

void TwoColumnPopup::layOut(const std::vector<CustomUI*>& plates)
{
    const Size cell = plates.front()->getContentSize();
    const float rows = float((plates.size() + 1) / 2);
    const float needed = rows * cell.height + (rows - 1) * kRowGap;
    const float margins = getTitlePlate()->getContentSize().height / 2 + 90;

    Size box = getBox()->getContentSize();
    if (needed < box.height * 0.85f) {
        box.height = margins + needed;
        getBox()->setContentSize(box);
        reloadBasicPopupUI();
    }

    auto* view = ui::add(getBox(), ScrollView::create(), ui::at(UIPoint::BottomCenter, {0, 45}));
    view->setClipping(true);
    view->setContentSize({box.width * 0.92f, box.height - margins});
    const ui::Grid grid{.columns = 2, .cell = cell, .gap = {view->getContentSize().width - 2 * cell.width, kRowGap}};
    ui::setGrid(view, grid, int(plates.size()));
    for (int index = 0; auto* plate : plates) ui::add(view, plate, ui::gridPlace(grid, index++));
}
