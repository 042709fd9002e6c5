#include "account/terms/PopupBasicTerms.h"

#include "account/Addresses.h"
#include "account/terms/SlotTerms.h"
#include "scenes/KorvoSceneController.h"
#include "ui/popups/UIPopupFactory.h"

#include <algorithm>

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
    addAgreement(panel, text("ui_0000_09"), Addresses::privacyPolicy());
    addAgreement(panel, text("ui_0000_10"), Addresses::termsOfUse());

    ui::addButton(addButtonRow(),
                  {.sign = ui::Sign::Cancel, .caption = text("ui_0037_01"), .tap = {.sound = ui::Sound::None}, .name = "btn_quit"},
                  [] { KorvoSceneController::closeApp(); });
}

void PopupBasicTerms::addAgreement(Node* panel, std::string_view caption, std::string_view link)
{
    auto* row = ui::add(panel, SlotTerms::create(), ui::gridPlace(kRows, int(rows_.size())));
    row->setName(format("agreement_%d", rows_.size()));
    row->setContentSize(kRows.cell);
    row->setString(caption);
    row->setURL(link);
    row->addTouchEvent([this](bool) { checkTerms(); });
    rows_.push_back(row);
}

void PopupBasicTerms::setAction()
{
    uiReload();
    show(ShowPopupType::InOut, [this] { checkTerms(); });  // a quick player has ticked them all by then
}

void PopupBasicTerms::checkTerms()
{
    if (!isOpened() || !std::ranges::all_of(rows_, &SlotTerms::isAgreeTerms)) return;
    if (agreed_)
        agreed_();
    else
        closePopup();
}
