/*
 * Changes the heroes in a player's data and exports the functions by which other code grants
 * heroes and skins. A hero is an entry under "Heroes" with level, grade, skin and places; stones
 * and skins are counted as owned items, and skill levels lie in a map of their own. Requests find
 * their hero through findHero(), compare the wish with the content tables, pay, and then change
 * the entry, mostly answering with a copy made by told(). Both halves of the party share place()
 * and leave(), which keep a hero's two places and ActiveState in step. Staff commands set values
 * directly and skip the costs.
 */
#include "server/Heroes.h"

#include "server/Content.h"
#include "server/Staff.h"

#include <algorithm>

/// Heroes: growth, places in the party, skills and skins.
namespace server {
namespace {

enum State : int { Idle = 1, Fighting = 2, Supporting = 6 };

constexpr int kTopLevel = 10000, kTopGrade = 8, kTopCommonGrade = 4;
constexpr int kGradeUpCost = 2;
constexpr int kRefundRubies = 200, kGoldItem = 30100002;
constexpr int kTooFewRubies = 1, kNothingToRefund = 2;  // the game has its own texts for these

// These go to place() without passing fits(), so the table itself has to keep the rules for cells:
// 2 needs a tanker and 8 a ranger.
constexpr std::pair<int, int> kFirstParty[] = {{10100301, 2}, {10100501, 4}, {10100303, 8}};  // hero, cell

const Json& heroRow(std::int64_t id) { return contentRow("tb_hero", "Id", id); }

/// If the player doesn't own the hero, refuses and returns null.
Json* findHero(Call& call, std::int64_t id)
{
    if (hasHero(call.player, id)) return &call.player["Heroes"][id];
    call.refuse(NoMatch);
    return nullptr;
}

// The hero comes by value, so the two members added for the game don't end up in the stored entry.
// The stones are counted anew for each answer.
Json told(const Json& player, Json hero)
{
    hero["Quantity"] = 1;
    hero["StoneQuantity"] = int(owned(player, HeroStone, hero.numberAt("HeroId")));
    return hero;
}

/// If the cost is in hero stones, it is paid with those of this hero.
bool payRow(Call& call, std::int64_t heroId, const Json& row)
{
    const bool isPaidInStones = row.numberAt("ItemCategory") == HeroStone;
    // The row names the category of the stones but not whose they are, hence the extra id. The
    // prefix server:: selects the general function instead of this one.
    return isPaidInStones ? pay(call, HeroStone, heroId, row.get("Quantity").real()) : server::payRow(call, row);
}

const PlayerData heroes(10038, [](Call& call) {
    return listOf(call.player.get("Heroes").members(), [&](const auto& each) { return told(call.player, each.second); });
});

// A skin's id is the key in the map of owned items, so it has to be turned back from text into a
// number.
const PlayerData skins(10037, [](Call& call) {
    return listOf(ownedItems(call.player, Skin).members(), [](const auto& each) { return Json{{"ItemSkinId", std::stoll(each.first)}}; });
});

const PlayerData skills(10066, [](Call& call) {
    return listOf(call.player.get("Skills").members(),
                  [](const auto& each) { return Json{{"SkillId", std::stoll(each.first)}, {"BuildUp", each.second}}; });
});

// ---- Levels

/// The game calculates with seven digits, so it may have paid slightly more than the server thinks it had.
constexpr double kRounding = 1e-4;

const Route levelUp("POST api/User/heroes/LevelUp/{player}/{hero}/{levels}", signedIn, [](Call& call) {
    Json* hero = findHero(call, call.number("hero"));
    if (!hero) return;
    const std::int64_t from = hero->numberAt("Lv"), levels = call.number("levels");
    if (levels < 1) return call.refuse(NoInput);
    // Subtracting avoids an overflow that from + levels could have with a huge request. At level
    // 9998, 2 more levels are allowed and 3 are not.
    if (levels > kTopLevel - from) return call.refuse(OverLimit);

    double price = 0;
    // The row of a level holds the cost of leaving it. Going from 5 to 8 adds up the rows 5, 6 and
    // 7.
    for (std::int64_t level = from; level < from + levels; ++level) {
        const Json& row = contentRow("tb_hero_level", "Lv", level);
        if (row.isNull()) return call.refuse(OverLimit);
        price += row.get("Cost").real();
    }
    const double gold = owned(call.player, Gold);
    // With a price of 1,000,000, anyone with at least 999,900 gold can pay, and somebody with
    // 999,950 pays just that. With less, the full price is asked and pay() turns it down.
    if (!pay(call, Gold, 0, gold >= price * (1 - kRounding) ? std::min(price, gold) : price)) return;
    (*hero)["Lv"] = from + levels;
    countGoal(call, HeroLevels, levels);
    call.object = told(call.player, *hero);
});

const Route refund("POST api/User/heroes/Refund/{player}/{hero}", signedIn, [](Call& call) {
    Json* hero = findHero(call, call.number("hero"));
    if (!hero) return;
    const std::int64_t level = hero->numberAt("Lv");
    if (level < 2) return call.refuse(kNothingToRefund);
    if (!pay(call, Ruby, 0, kRefundRubies)) return call.refuse(kTooFewRubies);
    // The total has to be read while the hero still has the old level, and is then stored, so that
    // the reset below can't lower the goal.
    const std::int64_t highestLevel = goalTotal(call.player, HighestHeroLevel);
    call.player["Goals"][std::int64_t(HighestHeroLevel)]["Total"] = highestLevel;  // it stays reached
    (*hero)["Lv"] = 1;
    call.object = told(call.player, *hero);
    // The refund depends on the level remembered at the start, since the hero's own is 1 by now.
    give(call, reward(Gold, kGoldItem, contentRow("tb_hero_level", "Lv", level).get("RefundGold").real()));
});

// ---- Grades and stones

const Route upgrade("POST api/User/heroes/upgrade/{player}/{hero}", signedIn, [](Call& call) {
    const std::int64_t id = call.number("hero");
    Json* hero = findHero(call, id);
    if (!hero) return;
    const std::int64_t grade = hero->numberAt("Grade") + 1;
    bool hasPrice = false;
    // A grade may cost several things, one per row, and each of them is paid. If no row names the
    // new grade, there is no such upgrade.
    for (const Json& row : contentRows("tb_hero_upgrade")) {
        if (row.numberAt("UpgradeType") != kGradeUpCost || row.numberAt("Grade") != grade) continue;
        if (!payRow(call, id, row)) return;
        hasPrice = true;
    }
    if (!hasPrice || grade > kTopGrade) return call.refuse(OverLimit);
    (*hero)["Grade"] = grade;
    call.object = told(call.player, *hero);

    // This goes through all grades up to the new one, so skins that were missed earlier, for
    // instance because staff had set the grade, are given now. Those with a ReqGrade of 0 aren't
    // rewards for grades.
    for (const Json& skin : contentRows("tb_item_skin")) {
        const bool isDue = skin.numberAt("HeroId") == id && skin.numberAt("ReqGrade") > 0 && skin.numberAt("ReqGrade") <= grade;
        // A skin that the player has is left out, because another copy would be turned into a
        // refund by grantSkin().
        if (isDue && owned(call.player, Skin, skin.numberAt("Id")) == 0) give(call, reward(Skin, skin.numberAt("Id"), 1));
    }
});

/// Stones may belong to a hero that the player doesn't own yet; then they count as for the hero's first grade.
void extractStones(Call& call, std::int64_t heroId, double stones, Yield& yield)
{
    const std::int64_t grade = call.player.get("Heroes").get(heroId).get("Grade").number(heroRow(heroId).numberAt("BasicGrade"));
    const Json& row = contentRow("tb_hero_extract", "BasicGrade", grade);
    if (row.isNull()) return call.refuse(NoMatch);
    // The yield grows only after the payment. After a refusal it stays as it was, and callers can
    // tell from an empty yield that nothing was extracted.
    if (pay(call, HeroStone, heroId, stones)) yield.add(row, stones);
}

void giveYield(Call& call, const Yield& yield)
{
    // The bonus applies to level stones alone: with a factor of 1.2, 50 of them become 60, while
    // everything else keeps its quantity.
    const double bonus = incomeFactor(call, "StoneCollect");
    for (const auto& [item, quantity] : yield)
        give(call, reward(item.first, item.second, item.first == LevelStone ? quantity * bonus : quantity));
}

const Route extractAll("POST api/User/heroes/Extract/Under/{player}", signedIn, [](Call& call) {
    Yield yield;
    for (const Json& hero : contentRows("tb_hero")) {
        const double stones = owned(call.player, HeroStone, hero.numberAt("Id"));
        // The limit looks at the grade with which a hero begins, not at the one reached. Stones of
        // a hero raised from 4 to 6 are included, at the yield for grade 6.
        if (stones > 0 && hero.numberAt("BasicGrade") <= kTopCommonGrade) extractStones(call, hero.numberAt("Id"), stones, yield);
    }
    if (yield.empty()) return call.refuse(NotEnough);
    giveYield(call, yield);
});

const Route extract("POST api/User/heroes/Extract/{player}/{hero}/{stones}", signedIn, [](Call& call) {
    const std::int64_t id = call.number("hero");
    if (call.number("stones") < 1) return call.refuse(NoInput);
    Yield yield;
    extractStones(call, id, double(call.number("stones")), yield);
    // The refusal has already been recorded by extractStones() or pay().
    if (yield.empty()) return;
    giveYield(call, yield);
    call.object = {{"HeroStoneId", id}, {"Quantity", int(owned(call.player, HeroStone, id))}};
});

// ---- Places

/// One half of the party: the hero's member with its place in this half, and the member for the other half.
struct Half {
    const char* place;
    const char* otherPlace;
    State state;
};
// The two halves mirror each other: the place of one is the other place of the other.
constexpr Half kFighters{"PositionId", "SupportSlot", Fighting}, kSupporters{"SupportSlot", "PositionId", Supporting};

void leave(Json& hero, const Half& half)
{
    hero[half.place] = 0;
    // The state changes only if it belongs to this half. Otherwise, clearing the support slot of a
    // fighter would make him idle although he keeps his cell.
    if (hero.numberAt("ActiveState") == half.state) hero["ActiveState"] = Idle;
}

/// Removes the hero that was there before. No hero can both fight and support.
void place(Json& player, std::int64_t heroId, const Half& half, std::int64_t where)
{
    // where must not be 0, which means no place: every hero without one would count as the former
    // occupant. The hero must exist already, as callers make sure.
    for (const auto& [id, other] : player.get("Heroes").members()) {
        if (other.numberAt(half.place) == where) leave(player["Heroes"][id], half);
    }
    Json& hero = player["Heroes"][heroId];
    // A hero has one member per half, so writing the new place also frees the old one.
    hero[half.place] = where;
    hero[half.otherPlace] = 0;
    hero["ActiveState"] = half.state;
}

/// Only tankers can be in front, and only rangers in the rear.
bool fits(std::int64_t heroId, const Half& half, std::int64_t where)
{
    constexpr int kTanker = 1, kRanger = 3;
    if (half.state == Supporting) return where >= 1 && where <= 4;
    const std::int64_t heroClass = heroRow(heroId).numberAt("HeroClass");
    // Cells 4 and 6 take any class. Every other number, including 0, is refused, so callers handle
    // removal separately.
    return where == 4 || where == 6 || (where == 2 && heroClass == kTanker) || (where == 8 && heroClass == kRanger);
}

/// Zones unlock the supporters' slots one by one.
bool isOpen(const Json& player, const Half& half, std::int64_t where)
{
    constexpr int kSlotContents = 24000;  // + slot
    // Slot 3, for example, is looked up as content 24003, and its Zone is compared with the
    // highest one that the player has reached. Fighters' cells are always open.
    return half.state != Supporting ||
           highestZone(player) >= contentRow("tb_game_content", "ContentId", kSlotContents + where).numberAt("Zone");
}

bool hasFighter(const Json& player)
{
    return std::ranges::any_of(player.get("Heroes").members(), [](const auto& each) { return each.second.numberAt(kFighters.place) != 0; });
}

void changePlaces(Call& call, const Half& half)
{
    // Changes apply in the order of the list, so a later one can push out a hero placed by an
    // earlier one.
    for (const Json& change : call.body.items()) {
        const std::int64_t id = change.numberAt("HeroId"), where = change.numberAt(half.place);
        Json* hero = findHero(call, id);
        if (!hero) return;
        if (where != 0 && !fits(id, half, where)) return call.refuse(NoMatch);
        if (where != 0 && !isOpen(call.player, half, where)) return call.refuse(NotFinished);
        where == 0 ? leave(*hero, half) : place(call.player, id, half, where);
    }
    // This waits for the end of the list, because a list may take out the last fighter before it
    // puts in another. Supporters need the check too, since a fighter who becomes a supporter
    // leaves his cell.
    if (!hasFighter(call.player)) call.refuse(NoInput);
}

const Route fighters("POST api/User/heroes/States/{player}", signedIn, [](Call& call) {
    changePlaces(call, kFighters);
    if (isGuideHeroPlaced(call.player)) countGoal(call, GuideHeroPlaced, 1);
});
const Route supporters("POST api/User/Heroes/Supporter/{player}", signedIn, [](Call& call) { changePlaces(call, kSupporters); });

// ---- Skins and skills

const Route wear("POST api/User/heroes/Skin/{player}/{hero}/{skin}", signedIn, [](Call& call) {
    Json* hero = findHero(call, call.number("hero"));
    if (!hero) return;
    const std::int64_t skin = call.number("skin");
    const bool isHis = contentRow("tb_item_skin", "Id", skin).numberAt("HeroId") == call.number("hero");
    if (!isHis || owned(call.player, Skin, skin) == 0) return call.refuse(NoMatch);
    (*hero)["ItemSkinId"] = skin;
    call.object = told(call.player, *hero);
});

const Route buildUpSkill("POST api/User/Skills/BuildUp/{player}/{skill}", signedIn, [](Call& call) {
    const std::int64_t id = call.number("skill");
    const Json& skill = contentRow("tb_skill_setting", "Id", id);
    const Json* hero = findHero(call, skill.numberAt("CharId"));
    if (!hero) return;
    // A skill without an entry is at level 1, so its first build-up leads to level 2.
    const std::int64_t level = call.player.get("Skills").get(id).number(1) + 1;
    const auto& steps = contentRows("tb_skill_upgrade");
    const auto step = std::ranges::find_if(
        steps, [&](const Json& row) { return row.get("Rank") == skill.get("Rank") && row.numberAt("BuildUp") == level; });
    // Without a row for the skill's rank and the next level, the skill is at its top.
    if (step == steps.end()) return call.refuse(OverLimit);
    // The stricter of the two requirements counts: if the step asks for grade 3 and the skill for
    // 5, the hero needs 5.
    if (hero->numberAt("Grade") < std::max(step->numberAt("ReqGrade"), skill.numberAt("ReqGrade"))) return call.refuse(NotFinished);
    if (!payRow(call, skill.numberAt("CharId"), *step)) return;
    call.player["Skills"][id] = level;
    call.object = {{"SkillId", id}, {"BuildUp", level}};
});

// ---- For staff

/// The hero that a command names, or all heroes if it is 0.
std::vector<std::int64_t> heroesNamed(Call& call, std::int64_t id)
{
    std::vector<std::int64_t> ids;
    for (const Json& row : contentRows("tb_hero")) {
        if (id == 0 || id == row.numberAt("Id")) ids.push_back(row.numberAt("Id"));
    }
    // After this refusal the list is empty, so the loops of the callers do nothing.
    if (ids.empty() && id != 0) call.refuse(NoMatch);
    return ids;
}

/// set_hero,HERO,LEVEL,GRADE: adds the hero if necessary. The grade is at least the hero's first.
const StaffCommand setHero("set_hero", {10037, 10038}, [](Call& call, const Words& words) {
    for (const std::int64_t id : heroesNamed(call, words.number(0))) {
        // The hero is granted first so that the entry has all its members; setting a level through
        // [] alone would leave it without skin, state and places.
        if (!hasHero(call.player, id)) grantHero(call.player, id, 1);
        Json& hero = call.player["Heroes"][id];
        hero["Lv"] = std::clamp<std::int64_t>(words.number(1), 1, kTopLevel);
        // std::clamp needs a lower bound that isn't above the upper one, so no BasicGrade in the
        // table may exceed kTopGrade.
        hero["Grade"] = std::clamp<std::int64_t>(words.number(2), heroRow(id).numberAt("BasicGrade"), kTopGrade);
    }
});

/// set_hero_stones,HERO,COUNT
const StaffCommand setStones("set_hero_stones", {10074}, [](Call& call, const Words& words) {
    for (const std::int64_t id : heroesNamed(call, words.number(0))) setOwned(call.player, HeroStone, id, double(words.number(1)));
});

/// set_hero_skills,HERO,LEVEL: for all skills that the hero's grade has unlocked
const StaffCommand setSkills("set_hero_skills", {10066}, [](Call& call, const Words& words) {
    for (const Json& skill : contentRows("tb_skill_setting")) {
        const std::int64_t id = skill.numberAt("CharId");
        // The grade of a missing hero can't be relied on to fail the comparison, as a skill may
        // require none, hence the separate check for ownership.
        const bool isOpen = call.player.get("Heroes").get(id).numberAt("Grade") >= skill.numberAt("ReqGrade") && hasHero(call.player, id);
        if (isOpen && (words.number(0) == 0 || words.number(0) == id)) call.player["Skills"][skill.numberAt("Id")] = words.number(1, 1);
    }
});

/// add_hero_skins,HERO
const StaffCommand addSkins("add_hero_skins", {10037}, [](Call& call, const Words& words) {
    for (const Json& skin : contentRows("tb_item_skin")) {
        // Setting the count to 1 directly, without grantSkin(), avoids paying refunds for skins
        // that the player already has.
        if (words.number(0) == 0 || words.number(0) == skin.numberAt("HeroId")) setOwned(call.player, Skin, skin.numberAt("Id"), 1);
    }
});

void placeByStaff(Call& call, const Words& words, const Half& half)
{
    // Unlike the game's requests, this doesn't ask isOpen(), so staff can fill a slot before its
    // zone is reached. A place of 0 fails in fits(), so these commands can't remove a hero.
    if (!hasHero(call.player, words.number(0)) || !fits(words.number(0), half, words.number(1))) return call.refuse(NoMatch);
    place(call.player, words.number(0), half, words.number(1));
}

/// set_fighter,HERO,CELL and set_supporter,HERO,SLOT
const StaffCommand setFighter("set_fighter", {10038}, [](Call& call, const Words& words) { placeByStaff(call, words, kFighters); });
const StaffCommand setSupporter("set_supporter", {10038}, [](Call& call, const Words& words) { placeByStaff(call, words, kSupporters); });

}  // namespace

bool hasHero(const Json& player, std::int64_t heroId) { return !player.get("Heroes").get(heroId).isNull(); }

void grantHero(Json& player, std::int64_t heroId, double copies)
{
    const Json& row = heroRow(heroId);
    // The first copy becomes the hero and the others become stones. With a StoneQuantity of 10, 3
    // copies give a new hero and 20 stones, or 30 stones if the player already has the hero.
    if (copies >= 1 && !hasHero(player, heroId)) {
        --copies;
        player["Heroes"][heroId] = {{"HeroId", heroId},
                                    {"Lv", 1},
                                    {"Grade", row.get("BasicGrade").number(1)},
                                    {"ItemSkinId", row.numberAt("DefaultSkinItemId")},
                                    {"ActiveState", Idle},
                                    {"PositionId", 0},
                                    {"SupportSlot", 0}};
        // Ownership is recorded twice: hasHero() looks for the entry above, while the check for
        // wearing equipment asks for the owned item. Both have to be set together.
        setOwned(player, Hero, heroId, 1);
        grantSkin(player, row.numberAt("DefaultSkinItemId"), 1);
    }
    if (copies > 0) grant(player, reward(HeroStone, heroId, copies * row.get("StoneQuantity").real()));
}

void grantSkin(Json& player, std::int64_t skinId, double copies)
{
    const Json& row = contentRow("tb_item_skin", "Id", skinId);
    // An unknown skin is ignored, so a hero whose row names no existing default skin can still be
    // granted.
    if (row.isNull() || copies < 1) return;
    // The first copy of a new skin is kept, and the rest are paid out. Of 3 copies, a new owner is
    // refunded 2 and an old one all 3.
    if (owned(player, Skin, skinId) == 0) --copies;
    setOwned(player, Skin, skinId, 1);
    const double paidOut = copies * row.get("RefundQuantity").real();
    if (paidOut > 0) grant(player, reward(int(row.numberAt("RefundCategory")), row.numberAt("RefundItemId"), paidOut));
}

void giveFirstParty(Json& player)
{
    for (const auto& [heroId, cell] : kFirstParty) {
        // A hero that the content tables don't have is left out, and the others still get their
        // cells.
        if (heroRow(heroId).isNull()) continue;
        grantHero(player, heroId, 1);
        // This needs the entry that grantHero() has just made sure of, so the order matters.
        place(player, heroId, kFighters, cell);
    }
}

}  // namespace server
