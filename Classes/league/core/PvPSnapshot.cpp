/*
 * Packs the fighting values of a hero into one text and reads them back. The text has four
 * sections joined by slashes, in the order of Part: base stats, supporters, formation, skill
 * levels. The writers take their values from the game's current data, while the readers need
 * nothing but the text and return an empty map when their section has too few pieces. Both halves
 * rely on the same separators and positions, so a change to one needs the same change in the
 * other.
 */
#include "app/LanguageManager.h"
#include "data/DataHelper.h"
#include "engine/core/Format.h"
#include "hero/model/Heroes.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/model/SkillDB.h"
#include "league/core/PvPController.h"
#include "party/FormationStatManager.h"
#include "stats/Stat.h"

#include <charconv>

// The text from which another player's device rebuilds a hero. README.md shows its format.

using namespace engine;

namespace {

// Only the position in this list tells which stat a value belongs to: the eighth value in the text
// is stat 11. A new order would give old texts another meaning.
constexpr int kStatTypes[] = {1, 2, 3, 4, 5, 6, 7, 11, 12, 13, 14};
constexpr int kHealthFactor = 15;  // so fights between heroes don't end at once
// The least number of pieces a reader accepts; further pieces are read as well.
constexpr std::size_t kSupporters = 4, kSkills = 8;

enum Part { Basic, Support, Formation, Skill };

// An empty list marks the first piece, so pieces must not be empty: after an empty first one the
// next would get no separator, and every later value would move up one place.
void append(std::string& list, char separator, const std::string& piece)
{
    if (!list.empty()) list += separator;
    list += piece;
}

std::vector<std::string> piecesOf(std::string_view snapshot, Part part, std::string_view separator)
{
    return LanguageManager::splitString(PvPController::getStringStat(snapshot, part), separator);
}

// Gives 0 for a missing piece and for one that doesn't start with a number, because from_chars
// then leaves the variable as it was.
int numberAt(const std::vector<std::string>& pieces, std::size_t index)
{
    int number = 0;
    if (index < pieces.size()) std::from_chars(pieces[index].data(), pieces[index].data() + pieces[index].size(), number);
    return number;
}

}  // namespace

// ---- Writing

std::string PvPController::getBattleLeagueStatString(int heroId, PartyType party) const
{
    // The slashes are written even around an empty section, so the sections behind it keep their
    // index.
    return getBasicStatString(heroId) + "/" + getSupportStatString(party) + "/" + getFormationStatString(party) + "/" +
           getSkillStatString(heroId);
}

std::string PvPController::getBasicStatString(int heroId)
{
    if (!heroes::find(heroId)) return {};
    auto stats = KorvoHeroClassManager::getInstance()->getHeroUIStat(heroId);
    std::string values;
    for (const int type : kStatTypes) append(values, ',', stats[type].isZero() ? "0" : stats[type].toStrJSON());
    return values;
}

std::string PvPController::getSupportStatString(PartyType party) const
{
    std::string slots;
    // The slot number isn't written. An empty slot needs its 0-0-0, or the supporters after it
    // would be read into the wrong slots.
    for (const auto& [slot, heroId] : getFormationList(FormationType::Support, party)) {
        const auto* hero = heroes::find(heroId);
        append(slots, ',', hero ? format("%d-%d-%d", hero->HeroId, hero->Lv, hero->Grade) : "0-0-0");
    }
    return slots;
}

std::string PvPController::getFormationStatString(PartyType party)
{
    const auto* group = FormationStatManager::getInstance()->getEquipFormationGroupData(ModeType::BattleLeague, int(party));
    return group ? format("%d-%d", group->Id, group->BuildUp) : "0-0";
}

std::string PvPController::getSkillStatString(int heroId)
{
    const auto* hero = heroes::find(heroId);
    std::string levels;
    // A locked skill keeps its place with level 0. At grade 3, skills that need grades 1, 3 and 5
    // and have levels 4, 2 and 1 become 4-2-0.
    for (const auto* skill : DB::table<DB::SkillDB>().getSetDataList(heroId))
        append(levels, '-', toText(hero && hero->Grade >= skill->ReqGrade ? skill->BuildUp : 0));
    return levels;
}

// ---- Reading

std::string_view PvPController::getStringStat(std::string_view snapshot, int index)
{
    // Cuts off one section per round: for index 2, a/b/c/d becomes b/c/d, then c/d, and c is
    // returned. The view points into the snapshot and must not outlive it.
    for (; index > 0; --index) {
        const std::size_t cut = snapshot.find('/');
        if (cut == std::string_view::npos) return {};
        snapshot.remove_prefix(cut + 1);
    }
    return snapshot.substr(0, snapshot.find('/'));
}

std::map<int, FloatsInteger> PvPController::getBasicStatMap(std::string_view snapshot)
{
    const auto values = piecesOf(snapshot, Basic, ",");
    if (values.size() < std::size(kStatTypes)) return {};
    std::map<int, FloatsInteger> stats;
    for (std::size_t i = 0; i < std::size(kStatTypes); ++i) stats[kStatTypes[i]] = FloatsInteger(values[i]);
    // Scaled only on reading, so 200 in the text becomes 3000 in the fight.
    stats[STAT::Health] *= kHealthFactor;
    return stats;
}

std::map<int, PvPController::Supporter> PvPController::getSupportStatMap(std::string_view snapshot)
{
    const auto slots = piecesOf(snapshot, Support, ",");
    if (slots.size() < kSupporters) return {};
    std::map<int, Supporter> supporters;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const auto numbers = LanguageManager::splitString(slots[i], "-");
        supporters[int(i) + 1] = {numberAt(numbers, 0), numberAt(numbers, 1), numberAt(numbers, 2)};
    }
    return supporters;
}

std::map<int, int> PvPController::getFormationStatMap(std::string_view snapshot)
{
    const auto numbers = piecesOf(snapshot, Formation, "-");
    if (numbers.size() < 2) return {};
    return {{numberAt(numbers, 0), numberAt(numbers, 1)}};
}

std::map<int, int> PvPController::getSkillStatMap(std::string_view snapshot)
{
    const auto numbers = piecesOf(snapshot, Part::Skill, "-");
    if (numbers.size() < kSkills) return {};
    std::map<int, int> levels;
    // The keys are positions counted from 1, not ids of skills.
    for (std::size_t i = 0; i < numbers.size(); ++i) levels[int(i) + 1] = numberAt(numbers, i);
    return levels;
}
