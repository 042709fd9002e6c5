#include "app/power_save/UIEcoModeComponent.h"

#include "app/AudioManager.h"
#include "app/GameEvents.h"
#include "app/TimeEventManager.h"
#include "app/power_save/EcoModeController.h"
#include "battle/characters/AtlasComponent.h"
#include "engine/scene/Director.h"
#include "foundation/FindComponent.h"
#include "foundation/VMHelper.h"
#include "items/data/UserResourceManager.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

struct Pace {
    double frameInterval;
    float volume;
    int resourceBarOrder;
};
constexpr Pace kSaving = {0.05, 0, UIOrder::PowerSave + 1};
constexpr Pace kNormal = {1.0 / 60, 1, UIOrder::ResourceBar};

void setPace(const Pace& pace)
{
    Director::setFrameInterval(pace.frameInterval);
    AudioManager::getInstance()->setBGMVolume(pace.volume);
    AudioManager::getInstance()->setSEVolume(pace.volume);
    if (auto* bar = UIController::getInstance()->findMenuUI("UIResourceContainer")) bar->setOrder(pace.resourceBarOrder);
}

EcoModeTally loadTally()
{
    const ValueMap data = EcoModeController::getInstance()->getEcoModeData();
    if (data.empty()) return {};
    return {.seconds = VMHelper::getDouble(data, "EcoModeTime"),
            .monsterKills = VMHelper::getInt(data, "Mob"),
            .heroDeaths = VMHelper::getInt(data, "Hero"),
            .clearedWaves = VMHelper::getInt(data, "ClearCount"),
            .dungeonKeys = VMHelper::getInt(data, "Key"),
            .wood = FloatsInteger(VMHelper::getString(data, "Wood")),
            .kcoin = FloatsInteger(VMHelper::getString(data, "KCoin"))};
}

void saveTally(const EcoModeTally& tally)
{
    EcoModeController::getInstance()->setEcoModeData({{"EcoModeTime", tally.seconds},
                                                      {"Mob", tally.monsterKills},
                                                      {"Hero", tally.heroDeaths},
                                                      {"ClearCount", tally.clearedWaves},
                                                      {"Key", tally.dungeonKeys},
                                                      {"Wood", tally.wood.toSimpleString()},
                                                      {"KCoin", tally.kcoin.toSimpleString()}});
}

const ComponentClass<UIEcoModeComponent> componentClass("UIEcoModeComponent");

}  // namespace

bool UIEcoModeComponent::canStart() { return KorvoSceneController::getInstance()->getPlaySceneType() == KorvoSceneController::Stage; }

void UIEcoModeComponent::start()
{
    if (!canStart()) return;
    if (auto* mode = FindComponent::find<UIEcoModeComponent>(UIController::getInstance()->getMenuUI(), "UIEcoModeComponent"))
        mode->onEcoMode();
}

void UIEcoModeComponent::onAdd()
{
    UIComponentBase::onAdd();
    getAtlas()->addAtlas("res/dev/ui/menu/sheet_menu_basic.plist");
    complete();
}

void UIEcoModeComponent::onRemove()
{
    if (isActive()) saveTally(tally_);  // the next stage scene continues it
    removeEcoModeUI();
    UIComponentBase::onRemove();
}

void UIEcoModeComponent::onEcoMode()
{
    if (isActive()) return;
    const bool goesOn = EcoModeController::getInstance()->isOn();
    tally_ = loadTally();
    saveTally(tally_);
    createUI();
    if (!goesOn) screen_->followLastWish();
    addListener(event::kMobDeath, [this] { count(tally_.monsterKills); });
    addListener(event::kHeroDeath, [this] { count(tally_.heroDeaths); });
    TimeEventManager::getInstance()->setBasicDelegate(this);
    UserResourceManager::getInstance()->addResDelegate(this);
    setPace(kSaving);
}

void UIEcoModeComponent::offEcoMode()
{
    EcoModeController::getInstance()->resetEcoModeData();
    setPace(kNormal);
    removeEcoModeUI();
    if (getOwner()) getOwner()->removeComponent(this);
}

void UIEcoModeComponent::createUI()
{
    auto* root = UIController::getInstance();
    screen_ = EcoModeScreen::create(root->getMenuUISize(), ifAlive(this, [this] { offEcoMode(); }));
    root->addMenuUI(screen_, UIOrder::PowerSave);
    ui::place(screen_, UIPoint::Center);
    screen_->showTime(float(tally_.seconds));
    screen_->showCounters(tally_);
}

void UIEcoModeComponent::removeEcoModeUI()
{
    if (!isActive()) return;
    clearListener();
    TimeEventManager::getInstance()->removeBasicDelegate(this);
    UserResourceManager::getInstance()->removeResDelegate(this);
    UIController::getInstance()->removeMenuUI(screen_);
    screen_ = nullptr;
}

void UIEcoModeComponent::timeUpdate(float seconds)
{
    const int shown = int(tally_.seconds);
    tally_.seconds += seconds;
    if (int(tally_.seconds) != shown) screen_->showTime(float(tally_.seconds));
}

void UIEcoModeComponent::count(int& counter)
{
    ++counter;
    screen_->showCounters(tally_);
}

void UIEcoModeComponent::countResource(int id, FloatsInteger change, bool gain)
{
    if (!isActive() || !gain) return;
    switch (id) {
        case ItemId::DungeonKey:
            tally_.dungeonKeys += change.toInt();
            break;
        case ItemId::KCoin:
            tally_.kcoin += change;
            break;
        case ItemId::Wood:
            tally_.wood += change;
            break;
        default:
            return;
    }
    screen_->showCounters(tally_);
}

void UIEcoModeComponent::updateItem(int category, int)
{
    if (category != ItemCategory::Hero) updateStageDropEquipment();
}

void UIEcoModeComponent::updateStageDropEquipment()
{
    if (isActive()) screen_->showEquipment();
}

void UIEcoModeComponent::setWaveNavi(bool first)
{
    if (!isActive()) return;
    screen_->showWave();
    if (!first) count(tally_.clearedWaves);
}

void UIEcoModeComponent::setStageBoss()
{
    if (isActive()) screen_->showBoss();
}
