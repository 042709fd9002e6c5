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
    setIcon("res/dev/ui/common/icon/img/icon_exit.png");
    setScale(Custom::UI::ICON, 0.6f);
    ui::onTap(this, [this] { leave(); });
    hide();
    return true;
}

void UIModeExit::show()
{
    hold_.release();
    setVisible(true);
}

void UIModeExit::leave()
{
    hide();
    if (BattleController::getInstance()->onResult(Battle::ResultType::Exit) || !exitCallback) return;
    hold_.take();
    exitCallback();
}
