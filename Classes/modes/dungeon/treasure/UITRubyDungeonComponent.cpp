/*
 * Lets the player hammer through five stones within a time limit. The component runs the clock and
 * the reward; the stone counts hits and cracks, keeps its own state and reports changes through a
 * callback; the hammer only plays animations. Once a tap has passed the lock, the stone's state
 * decides between a hit and an overheated swing. Breaking the last stone stops the clock, and when
 * it has dropped the reward is doubled and the run is cleared.
 */
#include "engine/action/Actions.h"
#include "engine/core/Random.h"
#include "foundation/FindComponent.h"
#include "modes/dungeon/treasure/TreasureWidgets.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kStones = 5;
constexpr int kCracks = 5;  // in each stone
constexpr float kTapLock = 0.035f;

enum class StoneState { Ready = 1, Rotating, Cracking, Broken, Dropped };

/// Five stones, one after another. The hits of a run are divided among their cracks; any remainder goes to the last ones.
class RubyDungeonStone : public Node {
public:
    bool init(const DB::Struct::Renew::TreasureModeData& level, int hits, Callback<void(StoneState)> changed)
    {
        totalHits_ = hits;
        hitsLeft_ = getHitsOfCrack();
        changed_ = std::move(changed);
        figure_ = addFigure(this, level.Motion, {}, level.MobSkin);
        figure_->play("idle", true);
        figure_->onComplete([this](const Playback& played) { animationEnded(played.animation); });
        return true;
    }

    bool takesHits() const { return state_ == StoneState::Ready || state_ == StoneState::Cracking; }

    Vec2 getHitPoint() const
    {
        const BonePose bone = figure_->getBone("0_attack_point");
        return {bone.x, bone.y};
    }

    /// Returns whether the hit counts: none does if there are fewer hits than cracks.
    bool hitStone()
    {
        if (!takesHits() || hitsLeft_ <= 0) return false;
        // A hit during a crack plays no animation of its own, as it would cut off the one whose
        // end brings back Ready.
        if (--hitsLeft_ == 0)
            crack();
        else if (state_ == StoneState::Ready)
            figure_->play(format("%d-%d_hit", stone_, crack_), false);
        return true;
    }

private:
    int getHitsOfCrack() const
    {
        const int ofStone = totalHits_ / kStones;
        // For 107 hits a stone has 21: four cracks of 4 and a fifth of 5. The very last crack also
        // takes the 2 left over, which makes 7.
        return ofStone / kCracks + (crack_ == kCracks ? ofStone % kCracks + (stone_ == kStones ? totalHits_ % kStones : 0) : 0);
    }

    void crack()
    {
        if (crack_ < kCracks) {
            enter(StoneState::Cracking, format("%d-%d", stone_, crack_++));
        } else if (stone_ < kStones) {
            crack_ = 1;
            // On stones 1 to 4 the fifth crack has no animation of its own; the turn to the next
            // stone, such as rotate_02, takes its place.
            enter(StoneState::Rotating, format("rotate_%02d", ++stone_));
        } else {
            enter(StoneState::Broken, "5-5");
        }
        // Must follow the changes above, since the share depends on the new stone and crack.
        hitsLeft_ = getHitsOfCrack();
    }

    void enter(StoneState state, std::string animation)
    {
        figure_->play(awaited_ = std::move(animation), false);
        changed_(state_ = state);
    }

    void animationEnded(const std::string& animation)
    {
        // Hit animations end here too, and a crack may have been replaced by the next one; only
        // the end of the awaited animation changes the state.
        if (animation != awaited_) return;
        if (animation == "5-5") {
            figure_->play(awaited_ = "drop", false);
            return;
        }
        changed_(state_ = state_ == StoneState::Broken ? StoneState::Dropped : StoneState::Ready);
    }

    Skeleton* figure_ = nullptr;
    Callback<void(StoneState)> changed_;
    StoneState state_ = StoneState::Ready;
    std::string awaited_;
    int totalHits_ = 0;
    int hitsLeft_ = 0;
    int stone_ = 1;
    int crack_ = 1;
};

class RubyDungeonHammer : public Node {
public:
    bool init(const DB::Struct::Renew::TreasureModeData& level)
    {
        difficulty_ = level.Difficulty;
        hammer_ = addFigure(this, "res/local/spine/dungeon/ruby/hammer/", {}, level.MobSkin);
        hammer_->setVisible(false);
        return true;
    }

    void overheatAnimation(Vec2 point) { playAt(hammer_, "overheat", point); }

    void hitAnimation(Vec2 point)
    {
        playAt(hammer_, "hit", point);
        playAt(takeEffect(), format("hit_%02d-%c", difficulty_, char('a' + sharedRandom().integer(0, 2))), point);
    }

private:
    static void playAt(Skeleton* figure, std::string_view animation, Vec2 point)
    {
        figure->setPosition(point);
        // An animation that can't be played leaves the figure hidden, which also keeps an effect
        // free for takeEffect().
        figure->setVisible(bool(figure->play(animation, false)));
    }

    Skeleton* takeEffect()
    {
        // A visible effect is still playing. Quick taps can overlap, so the pool grows to as many
        // as were needed at once.
        if (const auto idle = std::ranges::find(effects_, false, &Node::isVisible); idle != effects_.end()) return *idle;
        Skeleton* effect = effects_.emplace_back(addFigure(this, "res/local/spine/dungeon/ruby/effect/"));
        effect->onComplete([effect](const Playback&) { effect->setVisible(false); });
        return effect;
    }

    int difficulty_ = 0;
    Skeleton* hammer_ = nullptr;
    std::vector<Skeleton*> effects_;
};

}  // namespace

/// The ruby game: every tap swings a hammer at the stone.
class UITRubyDungeonComponent : public UITreasureComponentBase {
protected:
    void createUI() override;
    void play(float seconds) override;
    void setTouchEvent() override;

private:
    void updateStoneState(StoneState state);

    RubyDungeonStone* stone_ = nullptr;
    RubyDungeonHammer* hammer_ = nullptr;
};

namespace {

const ComponentClass<UITRubyDungeonComponent> componentClass("UITRubyDungeonComponent");

}  // namespace

void UITRubyDungeonComponent::createUI()
{
    stone_ = make<RubyDungeonStone>(level_, monsterCount_, ifAlive(this, [this](StoneState state) { updateStoneState(state); }));
    hammer_ = make<RubyDungeonHammer>(level_);
    mainLayout_->addChild(stone_);
    mainLayout_->addChild(hammer_);
    setTimer();
}

void UITRubyDungeonComponent::play(float seconds)
{
    countDown(seconds);
    // Comes after countDown(), which stops the run at zero, so the stone disappears in the same
    // tick.
    stone_->setVisible(isRunning());
}

void UITRubyDungeonComponent::setTouchEvent()
{
    if (!isRunning() || stone_->hasActions()) return;
    // The wait does nothing but mark the lock: hasActions() stays true for 0.035 seconds.
    stone_->runAction(wait(kTapLock));
    if (!stone_->takesHits()) return hammer_->overheatAnimation(stone_->getHitPoint());

    hammer_->hitAnimation(stone_->getHitPoint());
    if (!stone_->hitStone()) return;
    // The last hit has already stopped the run inside hitStone(), but it is still paid here,
    // before the drop doubles the total.
    setReward((perKill_ * ++killCount_).toInt());
}

void UITRubyDungeonComponent::updateStoneState(StoneState state)
{
    if (state == StoneState::Broken) {
        // Time must not run out while the last stone breaks and drops.
        stop();
        hammer_->setVisible(false);
    } else if (state == StoneState::Dropped) {
        setReward(rewardTotal_ * 2);
        clearDungeon();
    }
}
