#pragma once

#include "ui/widgets/CustomUI.h"

class CharElementType;
class CharObject;
class HeroBuffArea;
class HeroSkillSlot;
namespace DB::Struct::Hero {
struct UserData;
}

/// One portrait of the hero bar, with level, badge, skill button and buffs. A tap uses the skill if auto skills are off;
/// otherwise, on the stage, it opens the hero's screen, or the party's for an empty place.
class UIBottomHero : public CustomUI {
public:
    static constexpr float kSide = 124;

    static UIBottomHero* create() { return engine::make<UIBottomHero>(); }
    bool init() override;

    void setData(int heroId);  ///< 0 or an unknown id means an empty place
    int getHeroId() const { return heroId_; }
    void updateHeroUI();  ///< a fallen hero stays grey
    void levelupHeroUI();
    void deathHeroUI();
    bool isDead() const { return dead_; }
    void resetUI();  ///< releases its hero's character

    void playLevelupBottomHeroAnim();  ///< the hint of how many levels the player can afford
    void setEnabledBottomHeroAnim(bool on);
    void enterBoss(bool boss) { boss_ = boss; }
    void setEnableBuff(bool visible);

    HeroBuffArea* getBuffArea() const { return buffs_; }
    engine::Size getBottomHeroSize() const { return {1.1f * kSide, kSide}; }  ///< including the skill button

private:
    DB::Struct::Hero::UserData* getHero() const;
    CharObject* getFighter() const;
    void showHint(int levels);
    void playHeroUsedSkillAnim();
    void useSkill();
    void openMenu();

    int heroId_ = 0;
    int hintedLevels_ = 0;
    bool dead_ = false;
    bool boss_ = false;
    bool hintEnabled_ = true;

    engine::Sprite* picture_ = nullptr;
    engine::Text* level_ = nullptr;
    CharElementType* badge_ = nullptr;
    HeroSkillSlot* skill_ = nullptr;
    HeroBuffArea* buffs_ = nullptr;
};
