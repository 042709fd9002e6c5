#include "league/screens/popups/LeagueInfoPopups.h"

#include "engine/ui/ListView.h"
#include "items/data/Items.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/Backlight.h"
#include "ui/widgets/TapHint.h"

using namespace engine;
using namespace league;
using DB::Struct::PvP::LevelData;

namespace {

const PopupClass<PopupBattleLeagueUpgrade> upgradeClass("PopupBattleLeagueUpgrade");
const PopupClass<PopupBattleLeagueRewardInfo> rewardInfoClass("PopupBattleLeagueRewardInfo");
const PopupClass<PopupBattleLeagueTopRankReward> topRankClass("PopupBattleLeagueTopRankReward");

constexpr float kLine = 40;

ui::Place fromMiddle(float x, float y) { return ui::at(UIPoint::Center, {x, y}); }
ui::Place fromTop(float x, float down) { return ui::at(UIPoint::OnTop, {x, -down}); }

/// Adds a titled column to the reward table, and returns the box below the title.
Node* addRewardGroup(Node* table, float x, std::string_view title, std::size_t lines)
{
    auto* plate =
        ui::addPicture(table, "res/dev/ui/popup/img/img_popup_title_01.png", {.size = {220, 50}, .border = 20, .at = fromTop(x, 56)});
    addLine(plate, text(title), 22, 200, {});
    return ui::addPicture(table, "res/dev/ui/common/base/img/img_bg_box_02.png",
                          {.size = {220, 106 + kLine * float(lines)}, .border = 20, .at = ui::at(UIPoint::TopCenter, {x, -86})});
}

}  // namespace

// ---- A new level

void PopupBattleLeagueUpgrade::createUI() { ui::addTapHint(getArea(), text("ui_0074_03"), 0.15f); }

void PopupBattleLeagueUpgrade::setData(const Payload& data)
{
    const auto* record = data.as<const Record>();
    if (!record || !record->levelData) return;
    const LevelData& level = *record->levelData;
    const auto* before = controller().getLevelDataByMMR(record->LastMMR);
    const bool hasFallen = before && before->Level > level.Level;
    Node* area = getArea();
    addLine(area, text(hasFallen ? "data_0093_12" : "data_0093_10", dbText(level.LevelName)), 50, 650, fromMiddle(0, 448), AlignX::Center,
            ui::kGold);
    if (!hasFallen) ui::addBacklight(area, fromMiddle(0, 220));
    ui::addPicture(area, level.Icon, {.at = fromMiddle(0, 220)});
    addLine(area, dbText(level.LevelName), 45, 650, fromMiddle(0, 80));
    if (!hasFallen) addAdvantages(area, level);
}

void PopupBattleLeagueUpgrade::addAdvantages(Node* area, const LevelData& level)
{
    std::vector<Text*> lines;
    float y = -40;
    for (const auto& [icon, line] : {std::tie(level.LevelUpIcon1, level.LevelUpText1), std::tie(level.LevelUpIcon2, level.LevelUpText2),
                                     std::tie(level.LevelUpIcon3, level.LevelUpText3)}) {
        if (icon == "0" || line == "0") continue;
        auto* slot = ui::addPicture(area, "res/dev/ui/common/base/img/img_bg_slot_equipment_small.png",
                                    {.at = fromMiddle(-260, y), .name = "infoSlot"});
        ui::addPicture(slot, icon, {.fit = {52, 52}});
        lines.push_back(
            ui::addText(area, descriptText(line),
                        {.size = 28, .area = {500, 76}, .align = AlignX::Left, .alignY = AlignY::Center, .at = fromMiddle(44, y)}));
        y -= 84;
    }
    ui::shareSmallestFont(lines);
}

void PopupBattleLeagueUpgrade::onExit()
{
    controller().setLevelUp(false);
    PopupInterface::onExit();
}

// ---- A grade's rewards

void PopupBattleLeagueRewardInfo::setData(const Payload& data)
{
    const auto* grade = data.as<const LevelData>();
    if (!grade) return;
    const auto levels = controller().getLevelList(grade->Grade);
    Node* table =
        addBox("res/dev/ui/common/base/img/img_bg_popup_box_01.png", {685, 226 + kLine * float(levels.size())}, fromMiddle(0, -25));
    ui::addPicture(table, grade->Icon, {.at = fromTop(0, -160)});
    addLine(table, dbText(grade->GradeName), 34, 600, fromTop(0, -40), AlignX::Center, ui::kGold);

    Node* season = addRewardGroup(table, -40, "ui_0081_25", levels.size());
    Node* fights = addRewardGroup(table, 195, "ui_0081_26", levels.size());
    const auto columnOf = [](const auto* reward) { return reward->Id % 2 != 0 ? -55.f : 55.f; };
    addItemIcon(fights, grade->ItemCategory, grade->ItemId, fromTop(0, 50));
    for (const auto* reward : controller().getRewardList(grade->Level))
        addItemIcon(season, reward->ItemCategory, reward->ItemId, fromTop(columnOf(reward), 50));

    float down = 114;
    for (const LevelData* level : levels) {
        addLine(season, dbText(level->TierName), 22, 150, fromTop(-194, down), AlignX::Center, ui::kCream);
        for (const auto* reward : controller().getRewardList(level->Level))
            addLine(season, toText(reward->Quantity), 22, 100, fromTop(columnOf(reward), down));
        addLine(fights, toText(level->BattleLoseQuantity), 22, 100, fromTop(0, down));
        down += kLine;
    }

    if (grade->Grade != grade->MaxGrade) return;
    ui::addButton(getArea(),
                  {.look = ButtonLook::Yellow + ButtonLook::BigWide,
                   .icon = "res/dev/ui/common/icon/img/icon_detail_reward_03.png",
                   .caption = text("ui_league_top_ranks"),
                   .sort = CustomButton::SortUI::MIDDLE,
                   .at = fromMiddle(0, -250),
                   .name = "btn_top_ranks"},
                  [] { PopupCreator::createPopup("PopupBattleLeagueTopRankReward"); });
}

// ---- The first places

void PopupBattleLeagueTopRankReward::createUI()
{
    constexpr float kRankX = -60, kQuantityX = 90;
    constexpr int kMedalRanks = 3;
    reloadBasicPopupUI(text("ui_0081_25"));
    addLine(getBox(), text("ui_0081_11"), 24, 140, fromTop(kRankX, 116), AlignX::Center, ui::kCream);
    addItemIcon(getBox(), ItemCategory::Goods, ItemId::LeagueMedal, fromTop(kQuantityX, 116));

    auto* box = ui::addPicture(getBox(), "res/dev/ui/common/base/img/img_bg_box_02.png",
                               {.size = {360, 540}, .border = 20, .at = ui::at(UIPoint::BottomCenter, {0, 34})});
    auto* list = ui::addList(box, {350, 520}, {.gap = 5});
    for (const auto* reward : controller().getTopRankRewardList()) {
        if (reward->RankValue == 0) continue;
        auto* row = ui::addBox(list, {350, 46});
        if (reward->RankValue <= kMedalRanks)
            ui::addPicture(row, format("res/dev/ui/menu/pvp/img/icon_top_rank_%02d.png", reward->RankValue),
                           {.fit = {40, 40}, .at = fromMiddle(-140, 0)});
        addLine(row, text("data_0080_01", reward->RankValue), 22, 120, fromMiddle(kRankX, 0));
        addLine(row, toText(reward->Quantity), 22, 120, fromMiddle(kQuantityX, 0), AlignX::Center, ui::kGold);
    }
}
