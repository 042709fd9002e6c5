#include "stats/BTSManager.h"

#include "app/Reset.h"
#include "app/Texts.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharObject.h"
#include "data/DataHelper.h"
#include "stats/StatManager.h"

using namespace DB::Struct;
using engine::ValueMap;
using STAT::Category;
using STAT::Group;

namespace {

const ResetAtRestart reset(Reset::Stats, [] { BTSManager::getInstance()->dailyReset(); });

constexpr Category kCategories[] = {Category::Formation, Category::Support, Category::Attribute, Category::Skill};

/// The side whose buff is requested.
struct Side {
    bool isPlayers;
    int level;
    int grade;

    int levelOr(int players) const { return isPlayers ? players : level; }
    int gradeOr(int players) const { return isPlayers ? players : grade; }
};

ValueMap describe(const Side& side, int id, int grouping, int level)
{
    const auto& rows = DB::table<DB::StatDB>().getStatList(grouping);
    return {{"ContainerId", side.isPlayers ? id : id + BTSManager::kOtherSide},
            {"Id", id},
            {"StatGroupGrouping", grouping},
            {"StatType", rows.empty() ? 0 : rows.front()->StatType},
            {"Build", level}};
}

ValueMap describe(Category category, const Side& side, const FormationStat::StatData& stat)
{
    if (category != Category::Formation) return {};
    const int level = side.levelOr(stat.BuildUp);
    ValueMap buff = describe(side, stat.Id, stat.StatGroupGrouping, level);
    buff["Value"] = stat.StatRow ? stat.StatRow->getRate(level).toSimpleString() : stat.ValueText;
    return buff;
}

int playersLevelOf(int heroId)
{
    const auto* container = StatManager::getInstance()->findStatContainer(Category::Basic, heroId);
    return container ? container->getData<Hero::UserData>()->Lv : 0;
}

ValueMap describe(Category category, const Side& side, const Hero::AttributeData& attribute)
{
    if (category != Category::Attribute) return {};
    const int level = attribute.getLevel(side.levelOr(playersLevelOf(attribute.HeroId)));
    return describe(side, attribute.Id, attribute.StatGroupGrouping, level);
}

ValueMap describe(Category category, const Side& side, const Hero::UserData& hero)
{
    if (category != Category::Support || !hero.SupportStatData) return {};
    ValueMap buff = describe(side, hero.HeroId, hero.SupportStatData->StatGroupGrouping, side.levelOr(hero.Lv));
    buff["Grade"] = side.gradeOr(hero.Grade);
    return buff;
}

ValueMap describe(Category category, const Side& side, const DB::Struct::Skill::SetData& skill)
{
    if (category != Category::Skill || !skill.Buff) return {};
    ValueMap buff = describe(side, skill.BuffId, skill.Buff->StatGroupGrouping, side.levelOr(skill.BuildUp));
    buff["DurationTime"] = skill.BuffDuration;
    if (side.isPlayers) buff["SkillId"] = skill.Id;
    return buff;
}

}  // namespace

ValueMap BTSManager::getParam(Category category, Source record, bool playerSide, int level, int grade)
{
    const Side side{playerSide, level, grade};
    return std::visit([&](const auto* row) { return row ? describe(category, side, *row) : ValueMap(); }, record);
}

// ---- Containers

BTSContainer* BTSManager::addContainer(Group group, Category category, const ValueMap& parameters, STAT::ReloadDelegate* delegate)
{
    if (group != Group::Battle || parameters.empty() || std::ranges::count(kCategories, category) == 0) return nullptr;
    const int id = VMHelper::getInt(parameters, "ContainerId", 0);
    auto& container = containers_[{category, id}];
    if (!container) container = std::make_unique<BTSContainer>(category, parameters);
    if (delegate) {
        container->addReloadDelegate(delegate);
        delegate->reloadStat(container.get());
    }
    return findContainer(category, id);
}

void BTSManager::giveBuff(Category category, const ValueMap& buff, const std::vector<CharObject*>& receivers)
{
    for (const CharObject* receiver : receivers) addContainer(Group::Battle, category, buff, receiver->getBattleStat());
}

void BTSManager::giveBuff(Category category, Source record, const std::vector<CharObject*>& receivers)
{
    giveBuff(category, getParam(category, record), receivers);
}

BTSContainer* BTSManager::findContainer(Category category, int containerId, Group group) const
{
    const auto found = containers_.find({category, containerId});
    return group != Group::Battle || found == containers_.end() ? nullptr : found->second.get();
}

BTSContainer* BTSManager::findContainer(Category category, Source record, Group group) const
{
    const ValueMap buff = getParam(category, record);
    return buff.empty() ? nullptr : findContainer(category, VMHelper::getInt(buff, "ContainerId"), group);
}

void BTSManager::buildup(Category category, int id, int level, Group group)
{
    if (group != Group::Battle || level <= 0) return;
    const std::string_view key = category == Category::Skill ? "SkillId" : "ContainerId";
    for (const auto& [name, container] : containers_) {
        if (name.first != category || !VMHelper::cmpInt(container->getParam(), id, key)) continue;
        container->setBuild(level);
        return container->buildup();
    }
}

void BTSManager::removeContainer(Category category, int containerId, Group group)
{
    if (group != Group::Battle) return;
    if (const auto held = containers_.extract({category, containerId})) held.mapped()->tellReleased();
}

void BTSManager::removeContainerMap(Category category, Group group)
{
    std::vector<int> ids;
    for (const auto& [name, container] : containers_) {
        if (name.first == category) ids.push_back(name.second);
    }
    for (const int id : ids) removeContainer(category, id, group);
}

void BTSManager::clearAll()
{
    for (const Category category : kCategories) removeContainerMap(category);
}

// ---- Display

FloatsInteger BTSManager::getStatRateValue(int level, FloatsInteger basicRate, FloatsInteger buildUpRate)
{
    return basicRate + buildUpRate * level;
}

double BTSManager::getBuffBuildupRate(const DB::Struct::Skill::SetData* skill, int level)
{
    if (!skill) return 0;
    const auto info = skill->Info ? *skill->Info : DB::Struct::Skill::InfoData();
    if (info.isActive() || skill->BuffId == 0)
        return skill->getRate(level) * (info.getEffect() == ::Skill::EffectType::Invulnerable ? 1 : 100);

    if (!skill->Buff) return 0;
    const auto& rows = DB::table<DB::StatDB>().getStatList(skill->Buff->StatGroupGrouping);
    return rows.empty() ? 0 : rows.front()->getSkillRate(level).toDouble() / 100;
}

std::string BTSManager::getSupportStatView(const Hero::UserData* hero)
{
    const BTSContainer buff(Category::Support, getParam(Category::Support, hero));
    std::string lines;
    for (const BTSClass* stat : buff.getStatList()) {
        const StatTypeData* type = stat->getStatData()->TypeData;
        if (!type) continue;
        const std::string value = StatManager::convertStrStatValue(stat->getStatType(), stat->getStatValue(), false);
        if (!lines.empty()) lines += '\n';
        lines += text("data_0008_08", dbText(type->StatName), text("data_0006_10", value));
    }
    return lines;
}
