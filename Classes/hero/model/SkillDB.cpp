/*
 * Loads the skill tables from SQLite and joins them into one row per skill of a hero or monster,
 * which also carries the player's level. load() resolves the links between rows once, so readers
 * follow pointers instead of searching again. A purchase starts in buildup(), which checks, pays
 * and asks the server, while the level itself is written by syncLevel() from the server's records.
 * Each change of level must also renew NextUpgrade, because buildup() and the popups take the next
 * price from there.
 */
#include "hero/model/SkillDB.h"

#include "data/DataHelper.h"
#include "engine/scene/Events.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/HeroPrices.h"
#include "hero/model/Heroes.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "net/V2Type.h"
#include "stats/BTSManager.h"
#include "stats/StatManager.h"
#include "ui/Request.h"

using namespace engine;

namespace DB {

using namespace Struct::Skill;

namespace {

constexpr Column<TypeData> kTypeColumns[] = {
    {"Id", &TypeData::Id},
    {"Target", &TypeData::Target},
    {"ActiveType", &TypeData::ActiveType},
    {"EffectType", &TypeData::EffectType},
    {"BuffEffect", &TypeData::BuffEffect},
    {"Name", &TypeData::Name},
    {"Icon", &TypeData::Icon},
    {"DetailsText", &TypeData::DetailsText},
    {"Etc", &TypeData::Etc},
};

constexpr Column<InfoData> kInfoColumns[] = {
    {"Id", &InfoData::Id},
    {"Target", &InfoData::Target},
    {"ActiveType", &InfoData::ActiveType},
    {"EffectType", &InfoData::EffectType},
    {"Grade", &InfoData::Grade},
    {"SkillName", &InfoData::SkillName},
    {"Icon", &InfoData::Icon},
    {"SkillCutRes", &InfoData::SkillCutRes},
    {"Skin", &InfoData::Skin},
    {"DetailsText", &InfoData::DetailsText},
    {"AnimNum", &InfoData::AnimNum},
    {"AnimName", &InfoData::AnimName},
    {"SpineRes", &InfoData::SpineRes},
    {"AnimTargetBone", &InfoData::AnimTargetBone},
};

constexpr Column<BuffData> kBuffColumns[] = {
    {"Id", &BuffData::Id},
    {"Target", &BuffData::Target},
    {"StatGroupGrouping", &BuffData::StatGroupGrouping},
    {"BuffName", &BuffData::BuffName},
    {"Icon", &BuffData::Icon},
    {"DetailsText", &BuffData::DetailsText},
    {"Etc", &BuffData::Etc},
};

constexpr Column<UpgradeData> kUpgradeColumns[] = {
    {"Id", &UpgradeData::Id},
    {"Rank", &UpgradeData::Rank},
    {"BuildUp", &UpgradeData::BuildUp},
    {"CostItemId", &UpgradeData::CostItemId},
    {"ItemCategory", &UpgradeData::ItemCategory},
    {"Quantity", &UpgradeData::Quantity},
    {"ReqGrade", &UpgradeData::ReqGrade},
};

// BuildUp and BuildMaximum have no column here: a skill starts at level 1, the default of its
// field, until a sync sets it, and load() derives the maximum.
constexpr Column<SetData> kSettingColumns[] = {
    {"Id", &SetData::Id},
    {"SkillId", &SetData::SkillId},
    {"CharId", &SetData::CharId},
    {"Rank", &SetData::Rank},
    {"ReqGrade", &SetData::ReqGrade},
    {"SlotNum", &SetData::SlotNum},
    {"ActiveDetails", &SetData::ActiveDetails},
    {"CoolTime", &SetData::CoolTime},
    {"BuffId", &SetData::BuffId},
    {"BuffDuration", &SetData::BuffDuration},
    {"BuffEffect", &SetData::BuffEffect},
    {"BuffBuildUpData", &SetData::BuffBuildUpData},
    {"EffectRate", &SetData::EffectRate},
    {"DetailsText", &SetData::DetailsText},
    {"DetailsText_Up", &SetData::DetailsText_Up},
    {"DetailsText_Up2", &SetData::DetailsText_Up2},
    {"DetailsText_Up3", &SetData::DetailsText_Up3},
};

}  // namespace

SkillDB::SkillDB()
{
    add<Op::GetData>("GetTypeData", &SkillDB::getTypeData, "Target");
    add<Op::GetData>("GetInfoData", &SkillDB::getInfoData, "SkillId");
    // This "Id" is the character's id, the first parameter of getSetData(), whereas the "Id" of
    // "BuildUp" below is that of the skill's own row.
    add<Op::GetData>("GetSetData", &SkillDB::getSetData, "Id", "Grade");
    add<Op::GetData>("GetBuffData", &SkillDB::getBuffData, "BuffId");
    add<Op::GetData>("GetUpgradeData", &SkillDB::getUpgradeData, "Rank", "BuildUp");
    add<Op::GetList>("GetSetDataList", &SkillDB::getSetDataList, "CharId");
    add<Op::CallbackData>("BuildUp", &SkillDB::buildup, "Id");
    add<Op::Sync>("SyncSkillList", &SkillDB::syncSkillList);
    add<Op::Sync>("SyncSkillData", &SkillDB::syncSkillData);
}

void SkillDB::load(const TSqliteConnection& connection)
{
    // These rows are found by Target, not by Id, as the declaration of types_ sets.
    types_.load(connection, "SELECT * FROM tb_type_skill", kTypeColumns);
    infos_.load(connection, "SELECT * FROM tb_skill_info", kInfoColumns);
    buffs_.load(connection, "SELECT * FROM tb_buff", kBuffColumns);
    upgrades_.load(connection, "SELECT * FROM tb_skill_upgrade", kUpgradeColumns);
    settings_.load(connection, "SELECT * FROM tb_skill_setting", kSettingColumns);

    // Must come after the five loads, since it looks up rows of the other tables. Sorting once
    // before handing out the skills leaves every character's list in order of grade: grades 3, 1
    // and 2 of one hero are appended as 1, 2, 3.
    for (SetData* skill : sortedBy(settings_.all(), &SetData::ReqGrade)) {
        skill->Info = getInfoData(skill->SkillId);
        skill->Buff = getBuffData(skill->BuffId);
        // A price row names the level that it buys, so a skill at level 1 points to the row with
        // BuildUp 2.
        skill->NextUpgrade = getUpgradeData(skill->Rank, skill->BuildUp + 1);
        skill->BuildMaximum = upgrades_.topOf(skill->Rank);
        byCharacter_[skill->CharId].push_back(skill);
    }
}

void SkillDB::clear()
{
    // Goes from the holders of pointers to the rows they point to: the lists refer to settings_,
    // whose rows refer to upgrades_, buffs_ and infos_.
    byCharacter_.clear();
    settings_.clear();
    upgrades_.clear();
    buffs_.clear();
    infos_.clear();
    types_.clear();
}

const std::vector<SetData*>& SkillDB::getSetDataList(int charId) const
{
    // The method returns a reference, so an unknown character needs an empty list that outlives
    // the call.
    static const std::vector<SetData*> none;
    const auto found = byCharacter_.find(charId);
    return found == byCharacter_.end() ? none : found->second;
}

SetData* SkillDB::getSetData(int charId, int grade) const
{
    const auto& skills = getSetDataList(charId);
    // The grade must match exactly: with skills at grades 1 and 3, asking for 2 gives null. If two
    // share a grade, the first in the list is returned.
    const auto found = std::ranges::find(skills, grade, &SetData::ReqGrade);
    return found == skills.end() ? nullptr : *found;
}

void SkillDB::buildup(int id, const Callback<void(SetData*)>& done)
{
    // Each lookup depends on the one before, so an unknown id, a skill at its top level and a
    // character without a hero record all end with a null hero. These refusals, like a low grade
    // or a failed payment, call done at once and send no request.
    const SetData* skill = find(id);
    const UpgradeData* next = skill ? skill->NextUpgrade : nullptr;
    const auto* hero = next ? heroes::find(skill->CharId) : nullptr;
    if (!hero || hero->Grade < next->ReqGrade) return done(nullptr);
    const auto payment = Payment::take({heroCostOf(hero->HeroId, *next)});
    if (!payment) return done(nullptr);

    // Captures the id rather than the row, which is looked up again when the answer arrives. The
    // payment is kept in the callback because it can be settled only with the server's code.
    ui::request(nullptr, GameServer::V2Type::SkillBuildUp, {{"Id", id}}, [id, payment, done](int code) {
        done(payment.settle(code) ? table<SkillDB>().find(id) : nullptr);
        // Sent after done and also when the purchase failed.
        Events::send(HeroEvent::StatsChanged);
    });
}

SetData* SkillDB::syncLevel(const json::Value& record)
{
    // The record's "SkillId" is the key of the skill's own row, the same id that buildup() sends,
    // and not the SkillId field that leads to InfoData.
    SetData* skill = find(json::getInt(record, "SkillId"));
    if (!skill) return nullptr;
    // The bounds keep the + 1 below from overflowing. A level of -5 becomes 0, for which the next
    // price is that of level 1.
    skill->BuildUp = std::clamp(json::getInt(record, "BuildUp"), 0, 1'000'000);
    skill->NextUpgrade = getUpgradeData(skill->Rank, skill->BuildUp + 1);
    return skill;
}

void SkillDB::syncSkillList(const json::Value& list)
{
    for (const json::Value& record : json::items(list)) syncLevel(record);
    // Runs after all levels are in, so that each hero is updated once from the complete list and
    // not once per record.
    for (const auto* hero : KorvoHeroClassManager::getInstance()->getHeroesClass())
        StatManager::getInstance()->updateSkillCombat(hero->getData()->HeroId);
}

void SkillDB::syncSkillData(const json::Value& record)
{
    const SetData* skill = syncLevel(record);
    if (!skill) return;
    BTSManager::getInstance()->buildup(STAT::Category::Skill, skill->Id, skill->BuildUp);
    // With one changed skill, just its character is updated, and the skill is passed along.
    StatManager::getInstance()->updateSkillCombat(skill->CharId, skill);
}

}  // namespace DB
