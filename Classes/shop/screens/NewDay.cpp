/*
 * Checks once a second whether a daily reset has passed since the screen opened or last asked for
 * the lists, and if so reloads them and shows the screen anew.
 */
#include "shop/screens/NewDay.h"

#include "app/TimeManager.h"
#include "engine/action/Actions.h"
#include "shop/data/ShopAssistant.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

void onNewShopDay(Node* screen, Callback<void()> show)
{
    const auto* time = TimeManager::getInstance();
    const auto check = [screen, show, time, shownAt = std::make_shared<std::int64_t>(time->getTimeStamp())] {
        if (!time->isResetChecker(ResetType::Daily, *shownAt)) return;
        // Returning before shownAt moves keeps the reload due, so the next second tries again.
        if (ItemBuyManager::getInstance()->isBuying() || UIController::getInstance()->findPopup("PopupShopDetail")) return;
        *shownAt = time->getTimeStamp();
        ShopAssistant::reloadShopList(ui::waitFor(screen, show));
    };
    screen->runAction(repeatForever(sequence({wait(1), call(check)})));
}
