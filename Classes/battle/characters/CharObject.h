#pragma once

#include "battle/characters/CharDelegates.h"
#include "battle/characters/CharInfoData.h"
#include "foundation/KorvoObject.h"
#include "stats/StatDelegates.h"

class CharAction;
class CharBaseStat;
class CharBattleStat;
class CharDPS;
class CharMotion;
class CharPlay;
class CharResultStat;

/// A fighter in any battle: a hero, a monster, an opponent in the league or the wisp.
/// A spawner takes it from the pool, sets it up and spawns it; reset() returns it. README.md shows the steps of an attack.
class CharObject : public KorvoObject, public STAT::SetStatDelegate {
public:
    static CharObject* create() { return engine::make<CharObject>(); }

    // Set by a spawner.
    CharInfoData& getInfoData() { return infoData_; }
    const CharInfoData& getInfoData() const { return infoData_; }
    void setInfoData(CharInfoData data) { infoData_ = std::move(data); }
    void setMotion(std::string_view folder);  ///< call after setting the char type
    void setSkin(std::string_view skin);
    void setGray(bool gray);
    void reloadSkills();  ///< loads those for its id, up to its grade
    void setStateDelegate(ObjectStateDelegate* delegate) { stateDelegate_ = delegate; }
    ObjectStateDelegate* getStateDelegate() const { return stateDelegate_.get(); }
    void setKCoin(FloatsInteger amount) { kCoin_ = amount; }  ///< granted at its death, only on the stage
    FloatsInteger getKCoin() const { return kCoin_; }
    void setDungeonKey(int count) { dungeonKey_ = count; }
    int getDungeonKey() const { return dungeonKey_; }
    void setEnabledActiveHoly(bool on) { enabledActiveHoly_ = on; }  ///< whether its invulnerability is shown
    bool getEnabledActiveHoly() const { return enabledActiveHoly_; }
    void setFirstStrike(bool on) { firstStrike_ = on; }  ///< attacks a new target at once; off in the league
    bool isFirstStrike() const { return firstStrike_; }

    // Its life.
    void spawn(engine::Vec2 position);
    void setActionState(CharCode code);  ///< Idle, Run, Stop, Attack, Skill or Death
    void resetFormation();               ///< before the next wave: runs back to its place
    void resetFormationForBossBattle();  ///< the same, but keeps running there while the land scrolls by
    void death();
    void reset() override;
    bool isAlive() const { return getActiveType() == ActiveType::Spawn; }
    bool isDead() const { return getActiveType() == ActiveType::Death; }
    bool isHeroSide() const { return getIdentityType() == IdentityType::Hero; }
    bool isBoss() const { return getCharType() == CharType::BossMob || getCharType() == CharType::DungeonBossMob; }
    IdentityType getOpposingSide() const { return isHeroSide() ? IdentityType::Mob : IdentityType::Hero; }
    bool isInRange(const CharObject& target) const;

    // Effects from others.
    void hit(KorvoObject* attacker, float rate);
    void heal(FloatsInteger amount);
    void hpDrain(FloatsInteger dealtDamage);
    void spawnHoly(float seconds);
    void playHoly(float seconds);
    bool isHoly() const { return spawnHoly_.on || playHoly_.on; }
    void shield(int sourceId, FloatsInteger amount);     ///< for ten seconds; replaces the last one from that source
    FloatsInteger updateShieldHP(FloatsInteger damage);  ///< returns the damage not absorbed by shields
    FloatsInteger getShield(bool full) const;

    // Its values.
    FloatsInteger getStat(int type) const;  ///< including all buffs
    FloatsInteger getPlayAd() const { return playAd_; }
    void setPlayAd(FloatsInteger attack) { playAd_ = attack; }
    FloatsInteger getHp() const;
    void setHp(FloatsInteger maximum);  ///< keeps the percentage of its health

    // Its parts; never null. Components can also be found by their class names.
    CharPlay* getCharPlay() const { return play_; }
    CharAction* getCharAction() const { return action_; }
    CharMotion* getCharMotion() const { return motion_; }
    CharBaseStat* getBaseStat() const { return baseStat_; }
    CharBattleStat* getBattleStat() const { return battleStat_; }
    CharResultStat* getResultStat() const { return resultStat_; }
    CharDPS* getCharDPS() const { return dps_; }
    CharHpBarObject* getHpBar() const { return hpBar_; }

    bool init() override;
    void update(float seconds) override;
    void changeStat(STAT::Group group, int type, FloatsInteger value, bool add) override;

private:
    struct Holy {
        bool on = false;
        float timeLeft = 0;
    };
    struct ShieldData {
        int id;
        float timeLeft;
        FloatsInteger amount;
        FloatsInteger remaining;
    };

    template <class T>
    engine::Hold<T> addPart(std::string_view className);
    void placeHpBar();
    void startHoly(Holy& holy, float seconds, CharCode start);
    void updateHoly(Holy& holy, float seconds, CharCode end);
    void updateShieldTime(float seconds);
    void setShieldHP();
    void deathCount();
    void dropItems();

    CharInfoData infoData_;
    engine::Weak<ObjectStateDelegate> stateDelegate_;
    FloatsInteger playAd_;
    FloatsInteger kCoin_;
    int dungeonKey_ = 0;
    bool firstStrike_ = true;
    bool enabledActiveHoly_ = false;
    Holy spawnHoly_;
    Holy playHoly_;
    std::vector<ShieldData> shields_;  // oldest first

    // Held, because the pool may still use a character whose scene was destroyed.
    engine::Hold<CharPlay> play_;
    engine::Hold<CharAction> action_;
    engine::Hold<CharMotion> motion_;
    engine::Hold<CharBaseStat> baseStat_;
    engine::Hold<CharBattleStat> battleStat_;
    engine::Hold<CharResultStat> resultStat_;
    engine::Hold<CharDPS> dps_;
    engine::Hold<CharHpBarObject> hpBar_;
};
