#pragma once

#include "app/TimeEventDelegate.h"
#include "foundation/KorvoObject.h"
#include "modes/dungeon/ModeData.h"

namespace engine {
class Skeleton;
}

/// A target of the treasure games: it appears, stands or walks to its destination, and goes back to the pool when its last
/// animation has ended.
class DungeonObject : public KorvoObject, public TimeEventDelegate {
public:
    enum class MonsterState { None = 0, Engaged = 1, Done = 2 };
    using Report = engine::Callback<void(DungeonObject*, MonsterState)>;

    /// Its animations; those of the coin game look where it runs.
    struct Moves {
        std::string spawn = "spawn";
        std::string go = "idle";
        std::string attack = {};  ///< on arrival; without one it has escaped
    };

    static DungeonObject* create() { return engine::make<DungeonObject>(); }

    void setTreasureDungeonType(TreasureDungeonType type) { type_ = type; }
    void setMotion(const std::string& folder, const std::string& skin);  ///< after the type
    void setReport(Report gone) { report_ = std::move(gone); }           ///< told just before it leaves the field

    void spawn(Moves moves, engine::Vec2 destination, float seconds);  ///< from where it is; 0 seconds: it stays there
    bool isTarget() const { return getActiveType() == ActiveType::Spawn && state_ == MonsterState::None; }
    engine::Rect getHitBox() const;  ///< its figure's declared size, around its position
    void onCollision(const std::string& animation, MonsterState state, bool withEffect = false);

    void reset() override;
    void onEnter() override;
    void onExit() override;
    void timeUpdate(float seconds) override;

private:
    void animationEnded(const std::string& animation);
    void arrive();
    void leave();

    TreasureDungeonType type_ = TreasureDungeonType::None;
    MonsterState state_ = MonsterState::None;
    engine::Skeleton* body_ = nullptr;
    engine::Skeleton* effect_ = nullptr;
    Report report_;

    Moves moves_;
    std::string lastAnimation_;
    bool isMoving_ = false;
    engine::Vec2 start_, destination_;
    float duration_ = 0;
    float walked_ = 0;  // seconds
};
