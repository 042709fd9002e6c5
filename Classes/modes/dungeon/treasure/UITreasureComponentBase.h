#pragma once

#include "app/GameController.h"
#include "app/TimeEventDelegate.h"
#include "foundation/UIComponentBase.h"
#include "modes/dungeon/treasure/DungeonObject.h"

namespace engine {
class Layout;
class LoadingBar;
class Text;
}  // namespace engine

/// Base of the treasure dungeon's four games: the start, the clock, the bar and the reward above the field, and the end of a run.
/// A game must only be created while a level is chosen.
class UITreasureComponentBase : public UIComponentBase, public TimeEventDelegate {
public:
    void exit(bool holdGame);  ///< the player wants to leave

    bool isRunning() const { return isRunning_; }
    const std::vector<DungeonObject*>& getMonsters() const { return monsters_; }  ///< those yet to be hit, oldest first

    bool init() override;
    void onAdd() override;
    void onRemove() override;
    void timeUpdate(float seconds) final;

protected:
    static constexpr int kMonsterOrder = 21000;

    virtual void play(float seconds) = 0;  ///< called during the run, unless play is held
    virtual void setTouchEvent() {}        ///< called for each tap on the field
    virtual void objectAction(DungeonObject*, DungeonObject::MonsterState) {}

    // For games against the clock.
    void setTimer();
    void countDown(float seconds);  ///< the run fails at 0

    // For games whose targets come one by one.
    bool isSpawnDue(float seconds);  ///< if true, counts the target as spawned
    bool isAllDealtWith() const { return monsters_.empty() && spawnedCount_ >= monsterCount_; }
    float getWalkSeconds() const { return float(level_.MoveSpeed) / 100; }

    DungeonObject* loadMonster();  ///< adds it to the list; the game places and spawns it
    void resetMonster(DungeonObject* monster) { std::erase(monsters_, monster); }
    void setProgressBar(const std::string& caption, float percent);
    void setReward(const FloatsInteger& total);

    void stop();
    void clearDungeon();
    void failDungeon();

    DB::Struct::Renew::TreasureModeData level_;  ///< a copy from before the run
    engine::Layout* mainLayout_ = nullptr;
    std::vector<DungeonObject*> monsters_;
    FloatsInteger perKill_;
    FloatsInteger rewardTotal_;
    int monsterCount_ = 0;
    int spawnedCount_ = 0;
    int killCount_ = 0;

private:
    void createProgressBar();
    void createRewardUI();
    engine::Node* createHint();
    void showGain(const FloatsInteger& gain);
    void start();
    void finish(bool clear);
    void resetMonsters();
    void endPlayTreasure(bool hasLeft);
    float drawSpawnInterval() const;

    engine::LoadingBar* progressBar_ = nullptr;
    engine::Node* finishLine_ = nullptr;
    engine::Text* progressLabel_ = nullptr;
    engine::Node* rewardIcon_ = nullptr;
    engine::Text* rewardLabel_ = nullptr;
    engine::Text* gainLabel_ = nullptr;
    FloatsInteger recentGain_;
    double gainEnds_ = 0;

    float remainingTime_ = 0;
    float untilSpawn_ = 0;
    bool isRunning_ = false;
    bool isDecided_ = false;
    bool isClear_ = false;
    bool isEnded_ = false;
    PlayHold hold_;
};
