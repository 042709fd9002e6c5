/*
 * Runs a fighter from its spawn through its death to its return to the pool, and joins the parts
 * that do the work. update() advances the fight first, then moves effects and health bar along and
 * counts down invulnerability and shields, all in time scaled by the game speed. Hits and heals
 * are passed to the health bar, and shields absorb damage through updateShieldHP(). Changed stats
 * travel from the base and battle layers to the result layer and from there to changeStat(). Death
 * pays out counters, goals and loot once.
 */
#include "battle/characters/CharObject.h"

#include "app/GameController.h"
#include "app/GameEvents.h"
#include "app/PlayerPrefs.h"
#include "battle/characters/CharAction.h"
#include "battle/characters/CharBaseStat.h"
#include "battle/characters/CharBattleStat.h"
#include "battle/characters/CharDPS.h"
#include "battle/characters/CharHpBarObject.h"
#include "battle/characters/CharPlay.h"
#include "battle/characters/CharResultStat.h"
#include "battle/characters/DropResObject.h"
#include "battle/stage/PlayCounters.h"
#include "battle/stage/PlayMode.h"
#include "events/missions/Goals.h"
#include "foundation/FindComponent.h"
#include "items/data/UserResourceManager.h"
#include "ui/UIController.h"
#include "wagon/buffs/FunctionBuffController.h"

#include <algorithm>

using namespace engine;

namespace {

// The names must match those that init() passes to addPart().
const ComponentClass<CharPlay> playClass("CharPlay");
const ComponentClass<CharAction> actionClass("CharAction");
const ComponentClass<CharMotion> motionClass("CharMotion");
const ComponentClass<CharDPS> dpsClass("CharDPS");
const ComponentClass<CharBaseStat> baseStatClass("CharBaseStat");
const ComponentClass<CharBattleStat> battleStatClass("CharBattleStat");
const ComponentClass<CharResultStat> resultStatClass("CharResultStat");

constexpr float kSpawnHolySeconds = 8;
constexpr float kShieldSeconds = 10;
// Above the figure and its effects, which are added at order 0.
constexpr int kHpBarOrder = 20;

/// Where a kill is counted until the end of the play, and the goal that it counts for at once.
struct KillCount {
    CharType kind;
    std::string_view counter;
    // Empty for the dungeon, whose kills are only counted.
    std::optional<GoalType> goal;
};
// A type not listed here raises no counter, but its death is still announced by deathCount().
constexpr KillCount kKillCounts[] = {
    {CharType::NormalMob, PlayCounters::kStageKills.normal, GoalType::NormalKills},
    {CharType::EliteMob, PlayCounters::kStageKills.elite, GoalType::EliteKills},
    {CharType::BossMob, PlayCounters::kStageKills.boss, GoalType::BossKills},
    {CharType::DungeonNormalMob, PlayCounters::kDungeonKills.normal, {}},
    {CharType::DungeonBossMob, PlayCounters::kDungeonKills.boss, {}},
};

bool isOnStage() { return PlayMode::getModeType() == ModeType::Stage; }

// A counter that doesn't exist yet starts at 0.
void raiseCounter(std::string_view key, int amount)
{
    auto* prefs = PlayerPrefs::getInstance();
    prefs->setForKey(key, prefs->getForKey(key, 0) + amount);
}

}  // namespace

template <class T>
Hold<T> CharObject::addPart(std::string_view className)
{
    return FindComponent::find<T>(this, className);
}

bool CharObject::init()
{
    if (!KorvoObject::init()) return false;
    play_ = addPart<CharPlay>("CharPlay");
    action_ = addPart<CharAction>("CharAction");
    motion_ = addPart<CharMotion>("CharMotion");
    dps_ = addPart<CharDPS>("CharDPS");
    baseStat_ = addPart<CharBaseStat>("CharBaseStat");
    battleStat_ = addPart<CharBattleStat>("CharBattleStat");
    resultStat_ = addPart<CharResultStat>("CharResultStat");

    // The links need all parts to exist. Animation events go to the action part, and both layers
    // of stats report to the result, which alone reports to this object.
    motion_->setAnimDelegate(action_);
    baseStat_->addSetStatDelegate(resultStat_);
    battleStat_->addSetStatDelegate(resultStat_);
    resultStat_->addSetStatDelegate(this);

    hpBar_ = CharHpBarObject::create(this);
    addChild(hpBar_, kHpBarOrder, "char.hp.bar");
    return true;
}

void CharObject::reset()
{
    // Stopped first, so no frame runs on a half-cleared character.
    stopUpdates();
    stopActions();
    infoData_ = {};
    stateDelegate_ = nullptr;
    kCoin_ = 0;
    dungeonKey_ = 0;
    firstStrike_ = true;
    enabledActiveHoly_ = false;
    spawnHoly_ = playHoly_ = {};
    // Cleared without telling the bar, which is reset below.
    shields_.clear();

    // Skills first, because removing their buffs still goes through the layers of stats.
    play_->reset();
    motion_->reset();
    action_->reset();
    baseStat_->resetStatValue();
    battleStat_->resetStatValue();
    resultStat_->resetStatValue();
    // Follows the stats, because changeStat() writes it whenever they report a change of attack.
    // The bar comes later for the same reason: health changes reach it through setHp().
    playAd_ = 0;
    dps_->reset();
    hpBar_->reset();

    KorvoObject::reset();
    // Set after the base class's reset, so that these values are the ones that remain.
    setScale(1);
    setObjectType(PObjectType::Char);
}

// ---- Look and values

void CharObject::setMotion(std::string_view folder)
{
    motion_->setMotion(folder);
    placeHpBar();
}

void CharObject::placeHpBar()
{
    // A boss has no bar above its head to place. This is why the char type must be known before
    // setMotion().
    if (!isBoss()) hpBar_->setPosition(motion_->getHpBarPoint());
}

void CharObject::setSkin(std::string_view skin) { motion_->setSkin(skin); }
void CharObject::setGray(bool gray) { motion_->setGray(gray); }
void CharObject::reloadSkills() { play_->reloadSkills(); }

FloatsInteger CharObject::getStat(int type) const { return resultStat_->getStatValue(type); }
FloatsInteger CharObject::getHp() const { return hpBar_->getHp(); }
void CharObject::setHp(FloatsInteger maximum) { hpBar_->setHp(maximum); }

// The value is taken as the new total, whichever group it came from. Only attack and health are
// passed on; other stats are read from the result layer when needed.
void CharObject::changeStat(STAT::Group, int type, FloatsInteger value, bool)
{
    if (type == STAT::Attack) playAd_ = value;
    if (type == STAT::Health) setHp(value);
}

// ---- Life

void CharObject::spawn(Vec2 position)
{
    // Must come before spawnHoly(), which does nothing for a character that isn't alive.
    setActiveType(ActiveType::Spawn);
    setPosition(position);
    setGroundZOrder();
    hpBar_->reloadUI();
    // The place to which resetFormation() brings the character back.
    play_->setInitPoint(position);
    action_->playAction(CharCode::Spawn);
    // Only heroes get this, and only on the stage while the stage menu is open.
    if (isHeroSide() && isOnStage() && UIController::getInstance()->getMenuMode() == UIController::StageMode) spawnHoly(kSpawnHolySeconds);
    setVisible(true);
    startUpdates();
}

void CharObject::update(float seconds)
{
    if (!isAlive() || GameController::getInstance()->isPlayHeld()) return;
    // At double speed, a frame of 0.02 seconds counts as 0.04 for everything below.
    const float playTime = seconds * FunctionBuffController::getInstance()->getGameSpeed();
    // Goes first because it may move the character or change its motion; bones, bar and drawing
    // order then follow the new state.
    play_->timeUpdate(playTime);
    motion_->followBones();
    placeHpBar();
    updateHoly(spawnHoly_, playTime, CharCode::SpawnHolyEnd);
    updateHoly(playHoly_, playTime, CharCode::PlayHolyEnd);
    updateShieldTime(playTime);
    // Characters lower on the screen are drawn in front. With an offset of 1000 and y at 240 the
    // order should be 760, and it is only set again when it differs.
    if (const int y = int(getPositionY()); getOrder() != getOffsetZOrder() - y) setGroundZOrder(y);
}

// Death takes the full path through death(), with its counters and loot. Codes not named here are
// ignored.
void CharObject::setActionState(CharCode code)
{
    if (code == CharCode::Death)
        death();
    else if (code == CharCode::Idle || code == CharCode::Run || code == CharCode::Stop || code == CharCode::Attack ||
             code == CharCode::Skill)
        action_->playAction(code);
}

void CharObject::resetFormation() { play_->resetFormation(); }
void CharObject::resetFormationForBossBattle() { play_->resetFormationForBossBattle(); }

// Uses this character's own range and includes the limit, so two fighters need not be in range of
// each other at the same time.
bool CharObject::isInRange(const CharObject& target) const
{
    return getPosition().distance(target.getPosition()) <= float(infoData_.attackRange);
}

void CharObject::hit(KorvoObject* attacker, float rate) { hpBar_->onDamage(attacker, rate); }
void CharObject::heal(FloatsInteger amount) { hpBar_->onSkillHeal(amount); }
void CharObject::hpDrain(FloatsInteger dealtDamage) { hpBar_->onHpDrain(dealtDamage); }

void CharObject::death()
{
    // Makes loot and counters happen once. CharPlay calls this again on an event of the death
    // animation, and that call ends here.
    if (isDead()) return;
    // Set before the animation and the delegate, so that whatever they call already sees a dead
    // character.
    setActiveType(ActiveType::Death);
    stopActions();  // it may have been running home
    action_->playAction(CharCode::Death);
    if (auto* delegate = getStateDelegate()) delegate->state(CharCode::Death);
    hpBar_->onDeath();
    deathCount();
    dropItems();
}

void CharObject::deathCount()
{
    // A character without a type is treated as a hero.
    if (getCharType() == CharType::None || getCharType() == CharType::Hero) {
        const ValueMap hero = {{"HeroId", infoData_.charId}};
        return Events::send(event::kHeroDeath, &hero);
    }
    if (const auto* count = std::ranges::find(kKillCounts, getCharType(), &KillCount::kind); count != std::end(kKillCounts)) {
        raiseCounter(count->counter, 1);
        // Stage kills count for missions at once, besides the stored counter.
        if (count->goal) reportGoalToMissions(*count->goal);
    }
    Events::send(event::kMobDeath);
}

void CharObject::dropItems()
{
    // Elsewhere the amounts stay unpaid until reset() clears them.
    if (!isOnStage()) return;
    // The amount is taken out before it is paid, so it can't be granted twice.
    if (const FloatsInteger coins = std::exchange(kCoin_, 0); coins > 0) {
        UserResourceManager::getInstance()->addUserRes(ItemId::KCoin, ItemCategory::KCoin, coins);
        auto* prefs = PlayerPrefs::getInstance();
        // Kept as text, unlike the other counters, because the sum is a FloatsInteger and not a
        // plain int.
        prefs->setForKey(PlayCounters::kKCoin, (FloatsInteger(prefs->getForKey(PlayCounters::kKCoin, "0")) + coins).toSimpleString());
        reportGoalToMissions(GoalType::KCoinGained, coins.toInt());
        DropResObject::show(*this, ItemId::KCoin);
    }
    if (const int keys = std::exchange(dungeonKey_, 0); keys > 0) {
        UserResourceManager::getInstance()->addUserRes(ItemId::DungeonKey, ItemCategory::DungeonKey, keys);
        raiseCounter(PlayCounters::kKeys, keys);
        reportGoalToMissions(GoalType::KeysGained, keys);
        DropResObject::show(*this, ItemId::DungeonKey);
    }
}

// ---- Invulnerability

void CharObject::spawnHoly(float seconds) { startHoly(spawnHoly_, seconds, CharCode::SpawnHoly); }
// Has its own timer beside that of spawnHoly(); the character is invulnerable while either runs.
void CharObject::playHoly(float seconds) { startHoly(playHoly_, seconds, CharCode::PlayHoly); }

void CharObject::startHoly(Holy& holy, float seconds, CharCode start)
{
    if (!isAlive()) return;
    // A new start never shortens the time: with 5 seconds left, 3 more leave it at 5, while 8
    // raise it to 8.
    holy = {true, std::max(seconds, holy.timeLeft)};
    action_->playAction(start);
}

void CharObject::updateHoly(Holy& holy, float seconds, CharCode end)
{
    // The time only runs while it is on, and it ends below zero: 0.01 left minus a frame of 0.02
    // ends it, exactly 0 lasts one more frame.
    if (!holy.on || (holy.timeLeft -= seconds) >= 0) return;
    holy = {};
    action_->playAction(end);
}

// ---- Shields

void CharObject::shield(int sourceId, FloatsInteger amount)
{
    if (!isAlive() || amount <= 0) return;
    // The renewed shield goes to the end of the list, so it becomes the last to absorb damage.
    std::erase_if(shields_, [sourceId](const ShieldData& shield) { return shield.id == sourceId; });
    // Starts with all of its amount remaining.
    shields_.push_back({sourceId, kShieldSeconds, amount, amount});
    setShieldHP();
    action_->playAction(CharCode::Shield);
}

FloatsInteger CharObject::updateShieldHP(FloatsInteger damage)
{
    if (shields_.empty()) return damage;
    // The oldest shield absorbs first. With 30 and 50 remaining, a hit of 60 takes 30 from each,
    // leaves 20 in the second and returns 0; a hit of 100 uses up both and returns 20.
    for (ShieldData& shield : shields_) {
        const FloatsInteger absorbed = std::min(damage, shield.remaining);
        shield.remaining -= absorbed;
        damage -= absorbed;
    }
    std::erase_if(shields_, [](const ShieldData& shield) { return shield.remaining <= 0; });
    setShieldHP();
    return damage;
}

void CharObject::updateShieldTime(float seconds)
{
    for (ShieldData& shield : shields_) shield.timeLeft -= seconds;
    // The bar is only told when a shield has run out, not on every frame.
    if (std::erase_if(shields_, [](const ShieldData& shield) { return shield.timeLeft <= 0; }) > 0) setShieldHP();
}

// Full means the original amounts of the shields that still exist. After the hit of 60 above, the
// used-up one is gone: full gives 50, otherwise 20.
FloatsInteger CharObject::getShield(bool full) const
{
    FloatsInteger sum;
    for (const ShieldData& shield : shields_) sum += full ? shield.amount : shield.remaining;
    return sum;
}

// Call after every change to shields_. The barrier is hidden with the last shield, and the bar
// gets zero for both sums.
void CharObject::setShieldHP()
{
    if (shields_.empty()) action_->playAction(CharCode::ShieldEnd);
    hpBar_->onShield(getShield(true), getShield(false));
}
