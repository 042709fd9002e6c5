/*
 * Sends monsters down up to four lanes towards a hero in the middle, and turns a touch of the pad
 * into a strike at one lane. The lanes are measured from the background's bones first, since the
 * hero, the combo bar and the monsters are placed by them. A monster's tag ties it to a direction
 * of the pad. Hits raise the combo, its level and the coins; an empty strike or a monster that
 * gets through resets combo and level. When all monsters are dealt with, objectAction() decides
 * the run once, and a clear waits for the hero's last animation.
 */
#include "engine/core/Random.h"
#include "engine/ui/LoadingBar.h"
#include "items/data/UserResourceManager.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon/UIDungeonBackgroundComponent.h"
#include "modes/dungeon/treasure/TreasureWidgets.h"
#include "modes/dungeon/treasure/UITreasureComponentBase.h"
#include "ui/CustomActionManager.h"
#include "ui/ScreenComponents.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using MonsterState = DungeonObject::MonsterState;

/// The coin game: thieves run towards the hero along four lanes, and the pad strikes into one of them.
class UITKCoinDungeonComponent : public UITreasureComponentBase {
protected:
    void createUI() override;
    void play(float seconds) override;
    void objectAction(DungeonObject* monster, MonsterState state) override;

private:
    void measureLanes();
    void createHero();
    void createComboUI();

    void touchEvent(TouchType direction);
    void hit(DungeonObject* monster, const char* heading);
    void miss();
    void updateComboBarUI();
    void shakeComboBar(Action* shake);

    Vec2 middle_;
    Vec2 reach_;  // from the middle to the ends of the lanes
    Skeleton* hero_ = nullptr;
    Sprite* comboFrame_ = nullptr;
    LoadingBar* lastLevelBar_ = nullptr;
    LoadingBar* comboBar_ = nullptr;
    LoadingBar* flashBar_ = nullptr;
    Text* levelText_ = nullptr;
    ComboLabel* comboLabel_ = nullptr;

    int combo_ = 0;
    int comboLevel_ = 0;
    int comboTotal_ = 0;  // adds the level at every kill; a miss doesn't reduce it
    bool isResultDecided_ = false;
};

namespace {

const ComponentClass<UITKCoinDungeonComponent> componentClass("UITKCoinDungeonComponent");

/// In the order of TouchType; a monster's tag is the touch that hits its lane.
constexpr struct Lane {
    Vec2 outwards;
    const char* side;
    const char* heading;  ///< of its monsters
} kLanes[] = {{{-1, 0}, "w", "e"}, {{1, 0}, "e", "w"}, {{0, 1}, "n", "s"}, {{0, -1}, "s", "n"}};

constexpr float kDeathReach = 60;
constexpr float kStrikeReach = 155;
constexpr float kFeetBelow = 35;
constexpr float kComboBarBelow = 40;
constexpr Color kLevelColors[] = {{250, 200, 0}, {250, 170, 0}, {250, 140, 0}, {220, 130, 0}, {190, 120, 0}, {160, 110, 0}};

Color getChangeBarColor(int level) { return level >= 1 && level <= int(std::size(kLevelColors)) ? kLevelColors[level - 1] : Color::white; }

}  // namespace

void UITKCoinDungeonComponent::createUI()
{
    measureLanes();
    createHero();
    createComboUI();
    ui::add(mainLayout_, PTouchPad::create(500, 50, ifAlive(this, [this](TouchType direction) { touchEvent(direction); })),
            ui::at(Vec2{mainLayout_->getContentSize().width / 2, 200}));
}

// Half the distance between opposite bones is the length of a lane. With w and e at x 60 and 660,
// and n and s at y 900 and 300, reach_ is (300, 300) and middle_ has y 600. Without a background
// both keep their defaults.
void UITKCoinDungeonComponent::measureLanes()
{
    const auto* background = findOnField<UIDungeonBackgroundComponent>("UIDungeonBackgroundComponent");
    const Skeleton* ground = background ? background->getAnimation() : nullptr;
    if (!ground) return;
    const BonePose north = ground->getBone("pos_spawn_n");
    reach_ = Vec2{std::abs(ground->getBone("pos_spawn_w").x - ground->getBone("pos_spawn_e").x),
                  std::abs(north.y - ground->getBone("pos_spawn_s").y)} /
             2;
    middle_ = {north.x, north.y - reach_.y};
}

void UITKCoinDungeonComponent::createHero()
{
    auto* stand = Node::create();
    UIController::getInstance()->addGameUI(stand, kMonsterOrder - int(middle_.y));
    hero_ = addFigure(stand, "res/local/spine/dungeon/kcoin/hero/", middle_ - Vec2{0, kFeetBelow}, "skin_a");
    hero_->setName("striker");
    hero_->play("idle_e", true);
    hero_->onComplete(ifAlive(this, [this](const Playback& played) {
        if (played.animation == "home") return clearDungeon();
        // Returns to idle facing the same way: attack_w ends in w, so idle_w follows.
        if (played.animation.starts_with("attack_")) hero_->play(format("idle_%c", played.animation.back()), true);
    }));
}

void UITKCoinDungeonComponent::createComboUI()
{
    const Vec2 below = middle_ - Vec2{0, reach_.y + kComboBarBelow};
    comboFrame_ = ui::addPicture(mainLayout_, "res/dev/ui/common/base/img/img_zhujiem_bossxuetiao_bg.png", {.at = ui::at(below)});
    for (auto* bar : {&lastLevelBar_, &comboBar_, &flashBar_})
        *bar = ui::add(comboFrame_, LoadingBar::create("res/dev/ui/common/base/img/img_bg_bar_long_dungeon_01.png", 0));
    flashBar_->setPercent(100);
    flashBar_->setVisible(false);
    levelText_ = ui::addText(comboFrame_, "", {.size = 25, .name = "lbl_combo_level"});
    comboLabel_ = ui::add(mainLayout_, ComboLabel::create(70), ui::at(below - Vec2{0, 26}), 1);
}

/// The pattern is the number of lanes in use; an invalid one means two.
void UITKCoinDungeonComponent::play(float seconds)
{
    if (!isSpawnDue(seconds)) return;
    const int pattern = level_.RespawnPoint;
    // A pattern of 3 draws from west, east and north; 0 or 7 falls back to west and east.
    const int number = sharedRandom().integer(1, pattern >= 1 && pattern <= int(std::size(kLanes)) ? pattern : 2);
    const Lane& lane = kLanes[number - 1];

    DungeonObject* monster = loadMonster();
    monster->setTag(number);
    monster->setPosition(middle_ + Vec2{lane.outwards.x * reach_.x, lane.outwards.y * reach_.y});
    monster->setGroundZOrder();
    // The walk leads from the end of the lane to 60 from the middle, well inside the strike
    // square, which reaches 155. It lasts at least 0.01 seconds even if the level gives less.
    monster->spawn({format("spawn_%s", lane.heading), format("run_%s", lane.heading), format("attack_%s", lane.heading)},
                   middle_ + lane.outwards * kDeathReach, std::max(getWalkSeconds(), 0.01f));
}

void UITKCoinDungeonComponent::touchEvent(TouchType direction)
{
    // Once all are dealt with, a stray touch must not count as a miss, as that would reset a full
    // combo before the result is decided.
    if (isResultDecided_ || isAllDealtWith()) return;
    const Lane& lane = kLanes[int(direction) - 1];
    hero_->play(format("attack_%s", lane.side), false);

    const Rect ring(middle_ - Vec2{kStrikeReach, kStrikeReach}, Size{kStrikeReach, kStrikeReach} * 2);
    const auto struck = std::ranges::find_if(monsters_, [&](auto* monster) {
        return monster->isTarget() && monster->getTag() == int(direction) && monster->getHitBox().intersects(ring);
    });
    struck == monsters_.end() ? miss() : hit(*struck, lane.heading);
}

void UITKCoinDungeonComponent::hit(DungeonObject* monster, const char* heading)
{
    monster->onCollision(format("death_%s", heading), MonsterState::Done);
    resetMonster(monster);
    ++killCount_;
    // The level rises by at most one per hit, once the combo passes the last one of the current
    // level.
    if (++combo_ > ModeDataManager::lastComboOf(comboLevel_)) ++comboLevel_;
    comboTotal_ += comboLevel_;

    updateComboBarUI();
    // Computes the whole run anew rather than adding the last kill: kills at levels 1, 1 and 2
    // make a comboTotal_ of 4, so with 10 per kill the amount passed on is 40.
    setReward(UserResourceManager::getInstance()->addUserResIsBuff(ItemCategory::KCoin, FloatsInteger((perKill_ * comboTotal_).toInt())));
    comboLabel_->setKCoinDungeonCombo(rewardTotal_.toInt());
}

void UITKCoinDungeonComponent::updateComboBarUI()
{
    const auto before = ModeDataManager::lastComboOf(comboLevel_ - 1), last = ModeDataManager::lastComboOf(comboLevel_);
    levelText_->setString(text("data_0060_16", comboLevel_));
    lastLevelBar_->setPercent(comboLevel_ > 1 ? 100 : 0);
    lastLevelBar_->setColor(getChangeBarColor(comboLevel_ - 1));
    // The share of the current level: if level 1 ends at 10 and level 2 at 25, a combo of 13 fills
    // 3 of 15, or 20 percent.
    comboBar_->setPercent(std::ceil(100 * float(combo_ - before) / float(last - before)));
    comboBar_->setColor(getChangeBarColor(comboLevel_));
    flashBar_->runAction(CustomActionManager::createBuilupBarAction(0.08f));
    shakeComboBar(CustomActionManager::createLeftRightAction());
}

void UITKCoinDungeonComponent::miss()
{
    combo_ = comboLevel_ = 0;
    levelText_->setString("");
    for (auto* bar : {lastLevelBar_, comboBar_}) bar->setPercent(0);
    comboLabel_->setMiss();
    shakeComboBar(CustomActionManager::createHpBarMoveAction());
}

void UITKCoinDungeonComponent::shakeComboBar(Action* shake)
{
    if (!comboFrame_->hasActions()) comboFrame_->runAction(shake);
}

void UITKCoinDungeonComponent::objectAction(DungeonObject* monster, MonsterState state)
{
    if (state == MonsterState::Engaged) {
        resetMonster(monster);
        miss();
        if (!hero_->hasActions()) hero_->runAction(CustomActionManager::createLeftRightAction());
    }
    // The flag is set only when all are dealt with, and from then on a later report can't decide
    // again.
    if (!isAllDealtWith() || std::exchange(isResultDecided_, true)) return;
    // The combo equals the count only if no miss came after the first hit: of 20 monsters, 5 hits,
    // a miss and 15 hits leave a combo of 15, and the run fails.
    if (combo_ != monsterCount_) return failDungeon();
    // Normally the end of this animation clears the run, through the callback set in createHero().
    // If it can't be played, that end would never come, so the run is cleared at once.
    if (!hero_->play("home", false)) clearDungeon();
}
