#include "league/screens/LeagueViews.h"

#include "hero/model/Heroes.h"
#include "items/data/UserResourceManager.h"

using namespace engine;

namespace league {

Text* addLine(Node* parent, std::string_view line, float size, float width, const ui::Place& place, AlignX align, Color color)
{
    return ui::addText(parent, line,
                       {.size = size, .color = color, .area = {width, size * 1.6f}, .align = align, .alignY = AlignY::Center, .at = place});
}

void addPortraits(Node* row, const std::vector<int>& heroIds, Vec2 middle)
{
    constexpr float kSide = 58;
    for (std::size_t i = 0; i < 4; ++i) {
        const ui::Place place = ui::at(middle + Vec2{(float(i) - 1.5f) * kSide, 0});
        ui::addPicture(row, "res/dev/ui/common/base/img/img_bg_slot_equipment_small.png", {.fit = {kSide, kSide}, .at = place});
        if (const auto* hero = i < heroIds.size() ? heroes::find(heroIds[i]) : nullptr)
            ui::addPicture(row, hero->BasicData->Icon, {.fit = {kSide - 8, kSide - 8}, .at = place});
    }
}

Node* addItemIcon(Node* parent, int category, int itemId, const ui::Place& place)
{
    auto* slot = ui::addPicture(parent, "res/dev/ui/common/base/img/img_bg_slot_equipment_small.png", {.at = place});
    ui::addPicture(slot, UserResourceManager::getInstance()->getItemIconPath(category, itemId), {.fit = {56, 56}});
    return slot;
}

Text* addIconPlate(Node* parent, std::string_view icon, Size size, const ui::Place& place)
{
    auto* plate = ui::addPicture(parent, "res/dev/ui/common/base/img/img_bg_textbox_03.png", {.size = size, .border = 16, .at = place});
    ui::addPicture(plate, icon, {.fit = {size.height - 8, size.height - 8}, .at = ui::at(UIPoint::Left, {8, 0})});
    return addLine(plate, "", 22, size.width - size.height - 12, ui::at(UIPoint::Right, {-8, 0}));
}

Text* addWinStreak(Node* parent, const ui::Place& place)
{
    return addIconPlate(parent, "res/dev/ui/menu/pvp/img/icon_onfire_01.png", {210, 44}, place);
}

void showWinStreak(Text* plateText, const Record* record)
{
    const int wins = record ? record->WinStreak : 0;
    plateText->setString(text("data_0093_02", wins));
    plateText->getParent()->setVisible(wins != 0);
}

}  // namespace league
