#include "scenes/boot/KorvoTermsComponent.h"

#include "account/terms/SlotTerms.h"
#include "app/PlayerPrefs.h"
#include "engine/action/Actions.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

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
    Node* rows = parts.part("rows");
    const ui::Grid grid{.cell = {rows->getContentSize().width, kRowHeight}, .gap = {0, kRowGap}};
    rows_ = SlotTerms::addAll(rows, grid, [this] { acceptWhenAllAgreed(); });
    ui::addButton(parts.part("buttons"), {.sign = ui::Sign::Cancel, .caption = text("ui_0037_01"), .name = "btn_quit"},
                  KorvoSceneController::closeApp);
}

void KorvoTermsComponent::acceptWhenAllAgreed()
{
    if (!SlotTerms::areAllAgreed(rows_)) return;
    panel_->setVisible(false);
    PlayerPrefs::getInstance()->setForKey("isTermsAgreed", true);
    Events::send(kAccepted);
    getOwner()->runAction(sequence({wait(0.1f), call([this] { end(); })}));
}
