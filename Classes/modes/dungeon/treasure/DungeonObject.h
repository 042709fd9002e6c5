#pragma once

#include "app/TimeEventDelegate.h"
#include "foundation/KorvoObject.h"
#include "modes/dungeon/ModeData.h"

namespace engine {
class Skeleton;
}

/// A target in the treasure games: it appears, stands still or walks to its destination, and returns to the pool after its last
/// animation.
class DungeonObject : public KorvoObject, public TimeEventDelegate {
public:
    enum class MonsterState { None = 0, Engaged = 1, Done = 2 };
    using Report = engine::Callback<void(DungeonObject*, MonsterState)>;

    /// Its animations; in the coin game they depend on its direction.
    struct Moves {
        std::string spawn = "spawn";
        std::string go = "idle";
        std::string attack = {};  ///< on arrival; if empty, it escapes
    };

    static DungeonObject* create() { return engine::make<DungeonObject>(); }

    void setTreasureDungeonType(TreasureDungeonType type) { type_ = type; }
    void setMotion(const std::string& folder, const std::string& skin);  ///< call after setting the type
    void setReport(Report gone) { report_ = std::move(gone); }           ///< called just before it leaves the field

    void spawn(Moves moves, engine::Vec2 destination, float seconds);  ///< starts from its position; with 0 seconds it stays there
    bool isTarget() const { return getActiveType() == ActiveType::Spawn && state_ == MonsterState::None; }
    engine::Rect getHitBox() const;  ///< the size declared by its skeleton, around its position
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
