#pragma once

#include "battle/characters/CharDelegates.h"
#include "engine/scene/Node.h"
#include "foundation/ObjectTypes.h"
#include "foundation/UIComponentBase.h"

namespace engine {
class LoadingBar;
}

/// What is left of one side's health, and whose side it is. It shrinks towards the middle of the screen.
class UIPvPHPBar : public engine::Node, public UIScoreDelegate {
public:
    bool init(IdentityType side, std::string_view userName);

    void addHpBar(CharHpBarObject* bar);
    void updateScoreBar(CharHpBarObject*) override;

private:
    void showPercent(int percent);

    std::vector<engine::Weak<CharHpBarObject>> hpBars_;
    engine::LoadingBar* gauge_ = nullptr;
    engine::Node* finishLine_ = nullptr;
};

/// The two bars at the top of a league fight.
class PvPBattleScore : public UIComponentBase {
public:
    void addScoreDelegate(IdentityType side, CharHpBarObject* hpBar);
    void onAdd() override;

protected:
    void createUI() override;

private:
    UIPvPHPBar* playerBar_ = nullptr;
    UIPvPHPBar* enemyBar_ = nullptr;
};
