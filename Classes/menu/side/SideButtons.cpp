#include "menu/side/SideButtons.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "app/PlayerPrefs.h"
#include "battle/characters/AnimComponent.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "events/rewards/RankController.h"
#include "foundation/UIScreenTouch.h"
#include "items/data/UserResourceManager.h"
#include "menu/SideMenuOffer.h"
#include "menu/UIBottomMenuComponent.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UISideMenuFactory.h"
#include "shop/data/ShopAssistant.h"
#include "shop/screens/draw/HundredDrawController.h"
#include "ui/Screen.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"

#include <algorithm>

using namespace engine;

namespace {

void mark(SideMenu id, bool on) { UIMenuNoticeController::getInstance()->setNotice(int(id), on); }

/// Above the wagon, and only while the smithy is open.
class UISideMenuBlackSmith : public UISideMenuBase {
    void setUI() override
    {
        ui::addPicture(this, "res/dev/ui/common/base/img/img_zhujiem_gongneneganniu_di.png", {.order = -1});
        ui::styleText(getTitle(), {.color = ui::kCaption, .at = ui::at(UIPoint::Center, {0, -34})});
    }

    void onMenuState(UIMenuState state) override
    {
        UISideMenuBase::onMenuState(state);
        setVisible(state != UIMenuState::Locked);
        if (auto* bottom = UIBottomMenuComponent::find(); bottom && isVisible()) bottom->reloadStageUIPosition();
    }
};

/// After the first zones, opens a waiting daily gift by itself. But the stage also rebuilds its screen after some fights, and if the phone
/// lies on a table by then, the open popup would stop the heroes for the whole night.
class UISideMenuGift : public UISideMenuBase {
    void setUI() override
    {
        constexpr int kLastQuietZone = 5;
        const bool waits = UIMenuNoticeController::getInstance()->isNotice(int(SideMenu::DailyGift));
        const bool isSeen = GameController::getInstance()->getInitStage() || UIScreenTouch::isPlayerThere();
        if (waits && isSeen && StageController::getInstance()->getHighZoneNum() > kLastQuietZone)
            UIController::getInstance()->getQueue().add("PopupDailyGift");
    }
};

/// Marked while there is a reward in any rank event.
class UISideMenuRanking : public UISideMenuBase {
    void setUI() override
    {
        RankController::getInstance()->callbackRankingInitialize(ui::waitFor(nullptr, [](const RankController::Standings&) {}));
    }
};

/// Marked when the player first sees it, and later while there is a contract's gift to collect.
class UISideMenuShopContract : public UISideMenuBase {
    void setUI() override
    {
        constexpr std::string_view kIsNewKey = "isShopContract";
        const bool isNew = PlayerPrefs::getInstance()->getForKey(kIsNewKey, true);
        if (isNew) PlayerPrefs::getInstance()->setForKey(kIsNewKey, false);
        ShopAssistant::markContracts();
        if (isNew) mark(SideMenu::ShopContract, true);
    }
};

class UISideMenuHundredDraw : public UISideMenuBase {
    void setUI() override { setNotice(HundredDrawController::getInstance()->checkNotice()); }
};

const SideMenuClass<UISideMenuBlackSmith> smithClass({SideMenu::BlackSmith});
const SideMenuClass<UISideMenuGift> giftClass({SideMenu::DailyGift});
const SideMenuClass<UISideMenuRanking> rankingClass({SideMenu::Ranking});
const SideMenuClass<UISideMenuShopContract> contractClass({SideMenu::ShopContract});
const SideMenuClass<UISideMenuHundredDraw> hundredDrawClass({SideMenu::HundredDraw});
const SideMenuClass<UISideMenuStageAuto> stageAutoClass({SideMenu::StageAuto});
const SideMenuClass<UISideMenuUserInven> inventoryClass({SideMenu::UserInventory});

const SideMenuOffer hundredDrawOffer(
    SideMenu::HundredDraw, [] { return !HundredDrawController::getInstance()->isClaimedAll(); }, SideMenuOffer::kShowsItsLock);

}  // namespace

// --- The automatic boss challenge

void UISideMenuStageAuto::setUI()
{
    animation_ = setAnim("res/local/spine/ui/btn_boss_auto/");
    listen(event::kAutoBossChanged, [this](const Payload&) { playRelayAutoAnim(StageController::getInstance()->isAutoMode()); });
    playStageAutoAnim();
}

void UISideMenuStageAuto::slotTouchEvent()
{
    auto* stage = StageController::getInstance();
    if (!stage->isInHighestZone()) return;
    stage->setStageAutoMode(!stage->isAutoMode(), true);
    SimpleNotification::showNoti(stage->isAutoMode() ? text("ui_auto_on") : text("ui_auto_off"), {.sound = ui::Sound::None});
}

void UISideMenuStageAuto::playStageAutoAnim()
{
    setVisible(StageController::getInstance()->isInHighestZone());
    playRelayAutoAnim(StageController::getInstance()->isAutoMode());
}

void UISideMenuStageAuto::playRelayAutoAnim(bool on)
{
    if (animation_) animation_->playAnimation(on ? "active" : "idle", true);
}

// --- The inventory

void UISideMenuUserInven::setUI() { animation_ = setAnim("res/local/spine/ui/btn_inventory/"); }

void UISideMenuUserInven::onEnter()
{
    UISideMenuBase::onEnter();
    UserResourceManager::getInstance()->addResDelegate(this);
}

void UISideMenuUserInven::onExit()
{
    UserResourceManager::getInstance()->removeResDelegate(this);
    UISideMenuBase::onExit();
}

void UISideMenuUserInven::updateItem(int category, int id)
{
    if (category == ItemCategory::Hero || id == 0 || !showsGains_) return;
    const auto* item = UserResourceManager::getInstance()->getItemViewData(ItemCategory::Equipment, id);
    if (item->Id != id) return;

    auto* gain = ui::addPicture(this, Custom::resolvePicture(this, item->Icon, Custom::Source::File),
                                {.fit = {56, 56}, .order = UIOrder::Topmost, .name = "gain"});
    const float scale = gain->getScale();
    gain->runAction(sequence({
        together({moveBy(0.2f, {-140, 0}), scaleTo(0.2f, 1.4f * scale)}),
        moveBy(0.2f, {10, 0}),
        moveBy(0.2f, {-10, 0}),
        wait(0.4f),
        together({moveBy(0.3f, {140, 0}), scaleTo(0.3f, 0.5f * scale), fadeOut(0.3f)}),
        call([this] { animation_->playAnimation("inventory_active", false); }),
        removeSelf(),
    }));
}
