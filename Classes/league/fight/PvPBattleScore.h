#pragma once

#include "battle/characters/CharDelegates.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Node.h"
#include "foundation/ObjectTypes.h"
#include "foundation/UIComponentBase.h"

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// The remaining health of one side and the name of its player. The bar shrinks towards the middle of the screen.
class UIPvPHPBar : public engine::Node, public UIScoreDelegate {
public:
    bool init(IdentityType side, std::string_view userName);

    void addHpBar(CharHpBarObject* bar);
    void updateScoreBar(CharHpBarObject*) override;
    void setBackground(std::string_view picture) { frame_->setPicture(picture); }
    void reset();  ///< without a name, and empty

private:
    void showPercent(int percent);

    std::vector<engine::Weak<CharHpBarObject>> hpBars_;
    engine::Sprite* frame_ = nullptr;
    engine::Text* userName_ = nullptr;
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
