#include "account/terms/PopupBasicTerms.h"

#include "account/terms/SlotTerms.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr ui::Grid kRows{.cell = {400, 50}, .gap = {0, 10}};

const PopupClass<PopupBasicTerms> popupClass("PopupBasicTerms");

}  // namespace

PopupBasicTerms::PopupBasicTerms() : StackedPopup(kRows.cell.width) {}

void PopupBasicTerms::createUI()
{
    setTitleText(text("ui_0000_07"));
    addBodyText(text("ui_0000_08"), {400, 400});

    auto* panel = addRow({kRows.cell.width, 2 * kRows.cell.height + kRows.gap.height});
    rows_ = SlotTerms::addAll(panel, kRows, [this] { checkTerms(); });

    ui::addButton(addButtonRow(),
                  {.sign = ui::Sign::Cancel, .caption = text("ui_0037_01"), .tap = {.sound = ui::Sound::None}, .name = "btn_quit"},
                  [] { KorvoSceneController::closeApp(); });
}

void PopupBasicTerms::setAction()
{
    uiReload();
    show(ShowPopupType::InOut, [this] { checkTerms(); });  // by then, a quick player may have ticked them all
}

void PopupBasicTerms::checkTerms()
{
    if (!isOpened() || !SlotTerms::areAllAgreed(rows_)) return;
    if (agreed_)
        agreed_();
    else
        closePopup();
}
