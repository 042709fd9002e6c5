/*
 * Builds the exit button, which starts hidden, and on a tap either hands over to exitCallback or
 * hides itself and ends the fight with the Exit result.
 */
#include "battle/hud/UIModeExit.h"

#include "battle/stage/BattleController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

UIModeExit* UIModeExit::addToMenu(int order)
{
    auto* button = create();
    UIController::getInstance()->addMenuUI(button, order);
    ui::place(button, ui::atShare(UIPoint::TopRight, {-0.03f, -0.03f}));
    return button;
}

bool UIModeExit::init()
{
    if (!CustomUI::init()) return false;
    setName("UIModeExit");
    setButton(Custom::kBlankPicture);
    auto* disc = ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiem_gongneneganniu_di.png",
                                {.scale = 0.72f, .at = ui::at(UIPoint::Center, {16, -24})});
    ui::addPicture(disc, "res/dev/ui/common/icon/img/icon_exit.png", {.fit = {58, 58}});
    ui::onTap(this, [this] { leave(); });
    hide();
    return true;
}

void UIModeExit::leave()
{
    // With a callback set, the button stays visible and the fight goes on, unless the callback
    // itself changes that.
    if (exitCallback) return exitCallback();
    hide();
    BattleController::getInstance()->onResult(Battle::ResultType::Exit);
}
