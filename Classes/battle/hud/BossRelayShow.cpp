#include "battle/hud/BossRelayShow.h"

#include "battle/hud/HudLayer.h"
#include "battle/stage/StageController.h"
#include "menu/UISideMenuFactory.h"
#include "menu/side/SideButtons.h"
#include "scenes/overlays/KorvoScreenFrameComponent.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

bool BossRelayShow::init(Size screen)
{
    if (!Layout::init()) return false;
    setContentSize(screen);

    banner_ = UIAnimPanel::create();
    banner_->setName("UIRelayBoss");
    banner_->setContentSize({300, 150});
    banner_->loadAnimation("res/local/spine/ui/btn_boss/");
    ui::add(this, banner_, ui::atShare(UIPoint::Center, {0, 0.25f}, {0, 40}));
    ui::addText(banner_, text("ui_0042_14"), {.size = 28, .at = UIPoint::BottomCenter, .order = 1})->runAction(blinkSlowly());

    autoButton_ = dynamic_cast<UISideMenuStageAuto*>(UISideMenuFactory::create(SideMenu::StageAuto, UISideMenuFactory::kNoSide));
    ui::add(this, autoButton_, ui::atShare(UIPoint::TopLeft, {0.01f, -0.055f}));

    warp_ = ui::add(this, UIAnimPanel::create(), UIPoint::Center, 1);
    Skeleton* rings = warp_->loadAnimation("res/local/spine/scene_warp/");
    KorvoScreenFrameComponent::followDusk(rings);
    const BonePose textPlace = rings ? rings->getBone("4_text_01") : BonePose();
    zone_ = ui::addText(warp_, "", {.size = 42, .at = ui::at({textPlace.x, textPlace.y}), .order = 1});
    zone_->getLabel()->setShadow();

    reset();
    return true;
}

void BossRelayShow::playBanner(Done done)
{
    autoButton_->setVisible(true);
    autoButton_->playRelayAutoAnim(StageController::getInstance()->isAutoMode());
    if (banner_->isVisible()) return done();

    banner_->setVisible(true);
    const float length = banner_->playAnimation("create_relay", false).length;
    banner_->runAction(sequence({wait(length), call([this] { banner_->playAnimation("idle_relay", true); }), call(std::move(done))}));
}

void BossRelayShow::playWarp(Done done)
{
    warp_->setVisible(true);
    const float length = warp_->playAnimation("warp_active", false).length;
    warp_->runAction(sequence({wait(length), call([this] { warp_->stopAnimation({}, true); }), hide(), call(std::move(done))}));

    zone_->setString(text("data_0022_02", StageController::getInstance()->getPlayZoneNum()));
    zone_->setVisible(false);
    zone_->stopActions();
    zone_->runAction(sequence({wait(1), show(), fadeIn(0), tintTo(0.2f, {51, 51, 51}), wait(0.2f), tintTo(0.2f, Color::white), wait(0.4f),
                               fadeOut(0.2f), hide()}));
}

void BossRelayShow::reset()
{
    autoButton_->setVisible(false);
    for (UIAnimPanel* panel : {banner_, warp_}) {
        panel->stopActions();
        panel->stopAnimation({}, true);
        panel->setVisible(false);
    }
}
