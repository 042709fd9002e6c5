/*
 * Fills a popup that announces a new level in a treasure game. createUI() adds only the tap hint;
 * setData() adds the card, the level, the gain and, where it applies, a line about what the level
 * unlocks. Heights are shares of the popup's area, so the layout follows its size.
 */
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/treasure/TreasureWidgets.h"
#include "ui/popups/PopupInterface.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/FirstTouches.h"
#include "ui/widgets/TapHint.h"

#include <algorithm>

using namespace engine;

/// Announces the player's new level in a treasure game. Its data is the level that was played.
class PopupDungeonLevelup : public PopupInterface {
public:
    PopupDungeonLevelup() : PopupInterface({.dimming = 0.9f}) {}

protected:
    void createUI() override
    {
        ui::addTapHint(getArea(), text("ui_0095_01"), 0.08f);
        ui::ignoreFirstTouches(this);
    }
    void setData(const Payload& data) override;

private:
    Text* addLine(const std::string& line, float size, float height, Color color = Color::white);
};

namespace {

const PopupClass<PopupDungeonLevelup> popupClass("PopupDungeonLevelup");

}  // namespace

// Adds a centred line at a share of the popup's height. Its area is 90 percent of the width, which
// leaves a margin at both sides.
Text* PopupDungeonLevelup::addLine(const std::string& line, float size, float height, Color color)
{
    const Size area{getArea()->getContentSize().width * 0.9f, 0};
    return ui::addText(getArea(), line,
                       {.size = size, .color = color, .area = area, .align = AlignX::Center, .at = ui::atShare(Vec2{0.5f, height})});
}

void PopupDungeonLevelup::setData(const Payload& data)
{
    const auto* level = data.as<const ModeDataManager::Treasure>();
    // Data of another type or none leaves the popup with just the tap hint.
    if (!level) return;

    const Size room = getArea()->getContentSize();
    // Sits at the same point as the card, 0.63 of the height, and is added before it so that the
    // glow lies behind.
    auto* light = addFigure(getArea(), "res/local/spine/reward/backlight/", {room.width / 2, room.height * 0.63f});
    light->setScale(1.8f);
    light->play("idle", true);
    addTreasureCard(getArea(), level->DungeonIcon, ui::atShare(Vec2{0.5f, 0.63f}));
    addLine(text("data_treasure_level_up", dbText(level->DungeonName)), 46, 0.86f, ui::kGold);
    addLine(text("data_0001", level->Level), 45, 0.78f);

    auto* gain = ui::addPicture(getArea(), "res/dev/ui/common/base/img/img_bg_box_01.png",
                                {.size = {620, 120}, .border = 30, .at = ui::atShare(Vec2{0.5f, 0.41f})});
    ui::addPicture(gain, level->LevelUpIcon1, {.fit = {64, 64}, .at = ui::at(UIPoint::Left, {32, 0})});
    ui::addText(gain, descriptText(level->LevelUpText1),
                {.size = 30, .area = {480, 96}, .align = AlignX::Left, .alignY = AlignY::Center, .at = ui::at(UIPoint::Left, {112, 0})});

    const auto difficulties = ModeDataManager::getTreasureDungeonList(level->DungeonId);
    // The unlock line appears only at the exact level that a difficulty requires. With required
    // levels of 1, 10 and 20, reaching level 10 shows it and reaching level 11 doesn't.
    if (std::ranges::count(difficulties, level->Level, &ModeDataManager::Treasure::ReqLevel) > 0)
        addLine(descriptText(level->UnlockText), 38, 0.25f, ui::kGold);
}
