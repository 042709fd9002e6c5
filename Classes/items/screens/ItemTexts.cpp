#include "items/screens/ItemTexts.h"

#include "app/Texts.h"
#include "engine/ui/Text.h"
#include "items/data/KorvoItemController.h"
#include "stats/StatClass.h"
#include "stats/StatManager.h"

namespace {

std::string numberOf(const StatClass& stat)
{
    return StatManager::convertStrStatValue(STAT::typeOf(stat.getStatType()), stat.getStatValue(), false);
}

}  // namespace

std::string statName(const StatClass& stat)
{
    const auto* type = stat.getStatData()->TypeData;
    return type ? dbText(type->StatName) : "QMV_ERROR";
}

std::string statValueText(const StatClass& stat)
{
    const auto* type = stat.getStatData()->TypeData;
    return type ? dbText(type->StatName + "_01", numberOf(stat)) : numberOf(stat);
}

std::string statEffectText(const StatClass& stat)
{
    const auto* type = stat.getStatData()->TypeData;
    return type ? descriptText(type->SubText, numberOf(stat)) : numberOf(stat);
}

int buildUpPercent(const DB::Struct::Item::UserData& item)
{
    const std::int64_t steps = item.BuildMaximum - std::int64_t(1), done = item.BuildUp - std::int64_t(1);
    return steps <= 0 ? 100 : int(std::clamp<std::int64_t>((done * 100 + steps - 1) / steps, 0, 100));
}

void showBagCount(engine::Text* label)
{
    const int count = KorvoItemController::getInstance()->getItemTotalQnty();
    label->setString(text("data_0045_05", count, kEquipmentLimit));
    label->setTextColor(count > kEquipmentLimit ? engine::Color::red : engine::Color::white);
}

void shareSmallestFont(const std::vector<engine::Text*>& labels)
{
    if (labels.empty()) return;
    const float smallest = std::ranges::min(labels, {}, &engine::Text::getFontSize)->getFontSize();
    for (engine::Text* label : labels) label->setFontSize(smallest);
}
