/*
 * Shows the wagon before and after a grade-up, side by side with an arrow between. createUI makes
 * the fixed parts and hides the two headings, setData adds a column for each grade, and setAction
 * plays the wagon's animation and stamps the headings in. The old figures come from the caller's
 * map, the new ones from WagonController, so the popup has to be opened after the grade has risen.
 */
#include "wagon/screens/PopupWagonUpgrade.h"

#include "engine/action/Actions.h"
#include "foundation/VMHelper.h"
#include "ui/CustomActionManager.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/TapHint.h"
#include "wagon/WagonController.h"
#include "wagon/screens/WagonPicture.h"

using namespace engine;

namespace {

// PopupWagon::gradeupWagon asks for the popup by this exact name.
const PopupClass<PopupWagonUpgrade> popupClass("PopupWagonUpgrade");

constexpr Size kColumn{290, 170};
// Shared by the arrow and both columns, to keep them on one line.
constexpr float kColumnsUp = 0.37f;

Action* stampIn(float delay)
{
    return sequence({wait(delay), CustomActionManager::createFadeIn(0.05f), scaleTo(0, 2), scaleTo(0.04f, 2.5f), scaleTo(0.0625f, 1),
                     scaleTo(0.04f, 0.8f), scaleTo(0.0625f, 1.05f), scaleTo(0.1f, 1)});
}

}  // namespace

void PopupWagonUpgrade::createUI()
{
    Node* area = getArea();
    const Size size = area->getContentSize();
    ui::addBox(area, {size.width, size.height * 0.82f}, {.color = Color{24, 16, 10}, .order = -1});
    title_ = ui::addText(area, "", {.size = 46, .at = ui::atShare({0.5f, 0.85f})});
    message_ = ui::addText(area, text("ui_0122_09"), {.size = 58, .color = ui::kGold, .bold = true, .at = ui::atShare({0.5f, 0.79f})});
    // Hidden until setAction runs their stamps; otherwise they would already stand there at full
    // size while the popup opens.
    for (auto* label : {title_, message_}) label->setVisible(false);
    picture_ = addWagonPicture(area, {size.width / 2, size.height * 0.6f});
    ui::addPicture(area, "res/dev/ui/common/icon/img/icon_arrow_right_01.png", {.scale = 1.2f, .at = ui::atShare({0.5f, kColumnsUp})});

    ui::addTapHint(area, text("ui_0095_01"), 0.15f);
}

void PopupWagonUpgrade::setData(const Payload& data)
{
    const auto* before = data.as<const ValueMap>();
    const auto* wagon = WagonController::getInstance()->getWagonData();
    // Without the old figures or a wagon there is nothing to compare, so the title stays empty and
    // no columns appear.
    if (!before || !wagon) return;
    // The map holds the figures as text, so they are parsed back into numbers.
    const auto figure = [before](std::string_view key) { return VMHelper::stofi(VMHelper::getString(*before, key)); };
    title_->setString(text("data_0091", wagon->Grade));
    // The controller's wagon already has the new grade: at grade 5 the left column says 4 and the
    // right one 5.
    addColumn("prevInfo", 0.25f, wagon->Grade - 1, figure("Quantity"), figure("QuantityMax"));
    // The span of 60 must match the one gradeupWagon used for "Quantity", or the columns would not
    // be comparable.
    addColumn("curInfo", 0.75f, wagon->Grade, wagon->production(60), wagon->capacity());
}

void PopupWagonUpgrade::addColumn(std::string_view name, float across, int grade, const FloatsInteger& perMinute,
                                  const FloatsInteger& capacity)
{
    auto* column = ui::addPicture(getArea(), "res/dev/ui/common/base/img/img_bg_box_01.png",
                                  {.size = kColumn, .border = 30, .at = ui::atShare({across, kColumnsUp}), .name = name});
    // The y is measured from the column's centre. The name, 40 high at 42, covers 22 to 62, and
    // the figures, 76 high at -22, cover -60 to 16, so they don't overlap within the column's 170.
    const auto addLines = [column](std::string_view label, const std::string& lines, float fontSize, Color color, float height, float y) {
        ui::addText(column, lines,
                    {.size = fontSize,
                     .color = color,
                     .area = {kColumn.width - 36, height},
                     .align = AlignX::Center,
                     .alignY = AlignY::Center,
                     .at = ui::at(UIPoint::Center, {0, y}),
                     .name = label});
    };
    addLines("lbWagonNameLV", text("data_0091", grade), 26, ui::kGold, 40, 42);
    addLines("lbWagonInfo", text("data_0091_11", perMinute.toString()) + "\n" + text("data_0091_04", capacity.toString()), 22, Color::white,
             76, -22);
}

void PopupWagonUpgrade::setAction()
{
    show(ShowPopupType::InOut, [this] {
        picture_->playAnimation("upgrade", false);
        title_->runAction(stampIn(0));
        message_->runAction(stampIn(0.35f));
    });
}
