#include "scenes/boot/KorvoTermsComponent.h"

#include "account/Addresses.h"
#include "account/terms/SlotTerms.h"
#include "app/PlayerPrefs.h"
#include "engine/action/Actions.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float kRowHeight = 57.5f;
constexpr float kRowGap = 5;

}  // namespace

void KorvoTermsComponent::onAdd()
{
    if (PlayerPrefs::getInstance()->getForKey("isTermsAgreed", false)) return end();
    createUI();
}

void KorvoTermsComponent::createUI()
{
    auto* layer = UIController::getInstance()->getMenuUI();
    panel_ = ui::addBox(layer, layer->getContentSize(),
                        {.color = Color{0, 0, 0, 150}, .shields = true, .order = UIOrder::Popup, .name = "Terms"});

    ui::Parts parts;
    ui::place(parts.loadLayout("res/dev/csb/scene/terms.csb", panel_), UIPoint::Center);
    parts.writeText("lbl_title", text("ui_0000_07"));
    parts.writeText("lbl_body", text("ui_0000_08"));
    addRow(parts.part("rows"), "row_privacy", text("ui_0000_09"), Addresses::privacyPolicy());
    addRow(parts.part("rows"), "row_service", text("ui_0000_10"), Addresses::termsOfUse());
    ui::addButton(parts.part("buttons"), {.sign = ui::Sign::Cancel, .caption = text("ui_0037_01"), .name = "btn_quit"},
                  KorvoSceneController::closeApp);
}

void KorvoTermsComponent::addRow(Node* area, std::string_view name, std::string_view caption, const std::string& address)
{
    auto* row = SlotTerms::create();
    row->setName(name);
    row->setContentSize({area->getContentSize().width, kRowHeight});
    ui::add(area, row, ui::at(UIPoint::TopCenter, {0, -(kRowHeight + kRowGap) * float(rows_.size())}));
    row->setString(caption);
    row->setURL(address);
    row->addTouchEvent([this](bool) { acceptWhenAllAgreed(); });
    rows_.push_back(row);
}

void KorvoTermsComponent::acceptWhenAllAgreed()
{
    if (!std::ranges::all_of(rows_, &SlotTerms::isAgreeTerms)) return;
    panel_->setVisible(false);
    PlayerPrefs::getInstance()->setForKey("isTermsAgreed", true);
    Events::send(kAccepted);
    getOwner()->runAction(sequence({wait(0.1f), call([this] { end(); })}));
}
