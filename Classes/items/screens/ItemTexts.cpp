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

std::string effectLines(const std::vector<const StatClass*>& stats)
{
    std::string lines;
    for (const StatClass* stat : stats) {
        if (stat->getStatData()->isEffectLine()) lines += (lines.empty() ? "" : "\n") + statEffectText(*stat);
    }
    return lines.empty() ? text("ui_0013_41_01") : lines;
}

void showBagCount(engine::Text* label)
{
    const int count = KorvoItemController::getInstance()->getItemTotalQnty();
    label->setString(text("data_0045_05", count, kEquipmentLimit));
    // A full bag is fine; only a count above the limit is a problem.
    label->setTextColor(count > kEquipmentLimit ? kAmiss : engine::Color::white);
}
