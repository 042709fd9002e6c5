/*
 * Lays out the row of buff icons and keeps their times current. On entering it registers with
 * FunctionBuffController, which calls reload() at once, and later reload() when the set of buffs
 * differs or timeUpdate() when just the times do. The running scene decides the content: rule
 * icons come from modeIcons(), and the active buffs join them on the stage alone.
 */
#include "wagon/buffs/ContainerSystemBuff.h"

#include "app/PlayerPrefs.h"
#include "battle/hud/UIWispComponent.h"
#include "data/Rows.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/UIController.h"
#include "wagon/buffs/SlotSystemBuff.h"

namespace {

using Buff = DB::Struct::FunctionBuffData;
using Scenes = KorvoSceneController;

// In the tower, with auto skill on, this gives AutoSkill, DungeonSpeed and ElementBonus; on the
// stage at most AutoSkill. A type without a table row is left out.
std::vector<Buff*> modeIcons(Scenes::SceneType scene)
{
    const bool isElemental = scene == Scenes::DailyDungeon || scene == Scenes::Tower;
    const bool isDungeon = isElemental || scene == Scenes::BossDungeon || scene == Scenes::RelicDungeon;
    const bool usesSkills = (isDungeon || scene == Scenes::Stage) && PlayerPrefs::getInstance()->getForKey("auto.skill", true);

    std::vector<Buff*> icons;
    const auto add = [&](int type, int level) {
        if (auto* buff = FunctionBuffController::getInstance()->getBuffData(type, level)) icons.push_back(buff);
    };
    if (usesSkills) add(FunctionBuffType::AutoSkill, 1);
    if (isDungeon) add(FunctionBuffType::DungeonSpeed, 1);
    if (isElemental) add(FunctionBuffType::ElementBonus, 1);
    // The row serves as an icon here; the league's real speed is set in getGameSpeed().
    if (scene == Scenes::BattleLeague) add(FunctionBuffType::GameSpeed, 2);
    return icons;
}

void setAutoTap()
{
    if (auto* wisp = UIWispComponent::find())
        wisp->setFunctionBuffData(FunctionBuffController::getInstance()->getActiveData(FunctionBuffType::AutoTap));
}

}  // namespace

void ContainerSystemBuff::onEnter()
{
    Layout::onEnter();
    FunctionBuffController::getInstance()->addTimeDelegate(this);
}

void ContainerSystemBuff::onExit() { FunctionBuffController::getInstance()->removeTimeDelegate(this); }

void ContainerSystemBuff::reload(const std::vector<Buff*>& active)
{
    const auto scene = Scenes::getInstance()->getPlaySceneType();
    auto shown = modeIcons(scene);
    if (scene == Scenes::Stage) {
        shown.insert(shown.end(), active.begin(), active.end());
        // Highest type first, which puts the rule icons (21 and up) before the running buffs.
        shown = DB::sortedBy(std::move(shown), &Buff::FunctionType, std::greater());
        setAutoTap();
        // The popup lists levels as they were when it opened, so it closes once the set changes.
        UIController::getInstance()->removePopup("PopupSystemBuff");
    }

    // The list is emptied before the slots go, so it holds no removed slot.
    for (auto* slot : std::exchange(slots_, {})) slot->remove();
    constexpr float kStep = SlotSystemBuff::kSize.width + SlotSystemBuff::kGap;
    // Three icons take 3 * 74 - 10 = 212; in a width of 400 that leaves 188, so a centred row
    // starts at 94. A row that is too wide starts at 0.
    const float spare = getContentSize().width - (kStep * float(shown.size()) - SlotSystemBuff::kGap);
    float x = isCentered_ ? std::max(0.f, spare / 2) : 0;
    for (const Buff* buff : shown) {
        slots_.push_back(ui::add(this, SlotSystemBuff::create(), ui::at(UIPoint::Left, {x, 0})));
        slots_.back()->setData(buff);
        slots_.back()->setTouchEnabled(!isCentered_);
        x += kStep;
    }
    // New slots have no time text until this call.
    timeUpdate();
}

void ContainerSystemBuff::timeUpdate()
{
    if (Scenes::getInstance()->getPlaySceneType() != Scenes::Stage) return;
    for (auto* slot : slots_) slot->showTime();
}
