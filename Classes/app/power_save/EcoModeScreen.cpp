#include "app/power_save/EcoModeScreen.h"

#include "app/GameEvents.h"
#include "app/PlayerPrefs.h"
#include "app/power_save/EcoDropList.h"
#include "app/power_save/EcoModeController.h"
#include "app/power_save/EcoSlideControl.h"
#include "battle/stage/StageController.h"
#include "engine/action/Actions.h"
#include "engine/ui/LoadingBar.h"
#include "menu/UISideMenuFactory.h"
#include "ui/Screen.h"
#include "ui/Shade.h"
#include "ui/UIController.h"
#include "wagon/buffs/ContainerSystemBuff.h"

#include <cmath>

using namespace engine;

namespace {

constexpr std::string_view kAutoBossKey = "sfae.mode.auto.boss";
constexpr std::string_view kSleeper = "powersave";
constexpr int kShortZone = 5;  // waves

struct Counter {
    std::string_view name;
    std::string_view icon;
    float iconScale;
    std::string (*text)(const EcoModeTally&);
};

// The left box from the top, then the right one.
constexpr Counter kCounters[] = {
    {"kills", "res/dev/ui/common/icon/img/icon_monsters_01.png", 0.55f, [](const EcoModeTally& t) { return toText(t.monsterKills); }},
    {"waves", "res/dev/ui/common/icon/img/icon_stages_01.png", 0.55f, [](const EcoModeTally& t) { return toText(t.clearedWaves); }},
    {"deaths", "res/dev/ui/common/icon/img/img_death_01.png", 0.55f, [](const EcoModeTally& t) { return toText(t.heroDeaths); }},
    {"wood", "res/dev/ui/common/icon/img/icon_lumber.png", 0.6f, [](const EcoModeTally& t) { return t.wood.toString(); }},
    {"keys", "res/dev/ui/common/icon/img/icon_key.png", 0.65f, [](const EcoModeTally& t) { return toText(t.dungeonKeys); }},
    {"kcoin", "res/dev/ui/common/icon/img/icon_kcoin.png", 0.6f, [](const EcoModeTally& t) { return t.kcoin.toString(); }},
};

int numberOf(const StageController::Zone* zone) { return zone ? zone->ZoneNum : 1; }

std::string zoneText() { return text("data_0022_02", numberOf(StageController::getInstance()->getPlayStageData())); }

int wavesOfZone()
{
    const auto* zone = StageController::getInstance()->getPlayStageData();
    return zone && zone->StageCount > 0 ? zone->StageCount : kShortZone;
}

}  // namespace

EcoModeScreen* EcoModeScreen::create(Size size, Callback<void()> leave)
{
    auto* screen = make<EcoModeScreen>();
    screen->setName("UIEcoMode");
    screen->setContentSize(size);
    screen->setBlackBackGround(255);
    ui::addShade(screen);
    screen->setTouchEnabled(true);
    screen->setSwallowTouches(true);
    screen->loadAnimation("res/local/spine/ui/powersave/", kSleeper);
    screen->setAnimationAnchorPoint({0.5f, 0.5f}, {size.width * 0.5f, size.height * 0.68f}, kSleeper);

    screen->createTimer();
    screen->createWaveBar();
    screen->createAutoBossSwitch();
    screen->createBuffs();
    screen->zone_ =
        ui::addText(screen, zoneText(),
                    {.size = 30, .area = Size{550, 100}, .at = ui::atShare({0.5f, 0.83f}), .order = UIOrder::Topmost, .name = "zone"});
    screen->createCounters();
    screen->createEquipmentBar();
    ui::add(screen, EcoSlideControl::create(std::move(leave)), ui::atShare({0.5f, 0.12f}))->setName("slide");
    screen->playAnimation("idle", true, kSleeper);
    return screen;
}

void EcoModeScreen::createTimer()
{
    timer_ = ui::addButton(this, {.look = ButtonLook::Blank,
                                  .icon = "res/dev/ui/common/icon/img/icon_time.png",
                                  .fontSize = 35,
                                  .size = Size{160, 60},
                                  .sort = CustomButton::SortUI::LEFT_RIGHT,
                                  .at = ui::atShare({0.5f, 0.9f}),
                                  .name = "timer"});
}

void EcoModeScreen::createWaveBar()
{
    const bool isShort = wavesOfZone() == kShortZone;
    const char* trough =
        isShort ? "res/dev/ui/navigator/img/img_bg_bar_progress_01.png" : "res/dev/ui/navigator/img/img_bg_bar_progress_11.png";
    const char* fill = isShort ? "res/dev/ui/navigator/img/img_bar_progress_01.png" : "res/dev/ui/navigator/img/img_bar_progress_11.png";
    auto* background = ui::addPicture(this, trough, {.at = ui::atShare({0.5f, 0.45f}), .name = "imgBg"});
    waveBar_ = ui::add(background, LoadingBar::create(fill, 5), UIPoint::Left);
    waveBar_->setName("waveBar");
    waveBar_->runAction(repeatForever(sequence({fadeIn(0.2f), wait(1.25f), fadeOut(0.75f)})));
    showWave();
}

void EcoModeScreen::createAutoBossSwitch()
{
    // When an old zone is played again, there is no boss left to beat.
    auto* stage = StageController::getInstance();
    if (numberOf(stage->getPlayStageData()) != numberOf(stage->getHighStageData())) return;

    autoBoss_ = CustomUI::create();
    autoBoss_->setName("EcoMode_AutoBossMode");
    autoBoss_->setButton(Custom::kBlankPicture);
    autoBoss_->setAnimation("res/local/spine/ui/btn_boss_auto/", "switch");
    ui::add(this, autoBoss_, ui::atShare({0.2f, 0.45f}));
    ui::onTap(autoBoss_, [this, stage] { setAutoBossMode(!stage->isAutoMode()); }, {.lock = false});
    listen(event::kAutoBossChanged, [this](const Payload&) { showAutoBoss(); });
    showAutoBoss();
}

void EcoModeScreen::showAutoBoss() { autoBoss_->playAnimation(StageController::getInstance()->isAutoMode() ? "active" : "idle", true); }

void EcoModeScreen::followLastWish() { setAutoBossMode(PlayerPrefs::getInstance()->getForKey(kAutoBossKey, true)); }

void EcoModeScreen::setAutoBossMode(bool on)
{
    if (!autoBoss_) return;
    PlayerPrefs::getInstance()->setForKey(kAutoBossKey, on);
    StageController::getInstance()->setStageAutoMode(on, true);
}

void EcoModeScreen::closeBack(bool) { UIController::showCloseAppPopup(); }

void EcoModeScreen::createBuffs()
{
    const Size slot = Sprite::create("res/dev/ui/common/base/img/img_bg_slot_function_buff_small.png")->getContentSize();
    auto* buffs = ContainerSystemBuff::create();
    buffs->setName("UISystemBuff");
    buffs->setCentered(true);
    buffs->setContentSize({490, slot.height});
    ui::add(this, buffs, ui::atShare({0.5f, 0.52f}, {0.5f, 0}), UIOrder::Topmost);
}

void EcoModeScreen::createCounters()
{
    std::size_t next = 0;
    for (const float across : {0.28f, 0.72f}) {
        auto* box = ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_menu_box_04.png", {.at = ui::atShare({across, 0.35f})});
        const Size size = box->getContentSize() * 1.2f;
        ui::setSlices(box, size, 20);
        for (const float up : {0.3f, 0.f, -0.3f}) {
            const Counter& counter = kCounters[next];
            ui::addPicture(box, counter.icon, {.scale = counter.iconScale, .at = ui::atShare(UIPoint::Left, {0.1f, up})});
            counters_[next++] = ui::addText(box, "0",
                                            {.size = 25,
                                             .area = Size{size.width * 0.4f, size.height * 0.3f},
                                             .align = AlignX::Right,
                                             .at = ui::atShare(UIPoint::Right, {-0.05f, up}),
                                             .name = counter.name});
        }
    }
}

void EcoModeScreen::createEquipmentBar()
{
    Size room = {getContentSize().width * 0.76f, 80};
    auto* bar = ui::addBox(this, room, {.color = Color::black, .at = ui::atShare({0.5f, 0.22f})});
    if (auto* bag = dynamic_cast<UISideMenuUserInven*>(UISideMenuFactory::create(SideMenu::UserInventory, UISideMenuFactory::kNoSide))) {
        bag->setTouchEnabled(false);
        bag->setCollectAnimation(false);
        room.width -= ui::add(bar, bag, UIPoint::Left)->getContentSize().width + 10;
    }
    auto* box = ui::addPicture(bar, "res/dev/ui/common/base/img/img_bg_box_02.png", {.size = room, .border = 20, .at = UIPoint::Right});
    drops_ = ui::add(box, EcoDropList::create(room * 0.98f));
    showEquipment();
}

void EcoModeScreen::showTime(float seconds) { timer_->setString(format("%02d:%02d", int(seconds) / 60, int(seconds) % 60)); }

void EcoModeScreen::showCounters(const EcoModeTally& tally)
{
    for (std::size_t i = 0; i < counters_.size(); ++i) counters_[i]->setString(kCounters[i].text(tally));
}

void EcoModeScreen::showWave()
{
    const int wave = StageController::getInstance()->getWave();
    const int waves = wavesOfZone();
    waveBar_->setPercent(wave == waves + 1 ? 15 : std::ceil(float(wave) / float(waves) * 100) + 5);
    if (zone_) zone_->setString(zoneText());
}

void EcoModeScreen::showBoss()
{
    waveBar_->setPercent(100);
    zone_->setString(zoneText());
}

void EcoModeScreen::showEquipment() { drops_->show(EcoModeController::getInstance()->getStageEquipmentRewardDataArray()); }
