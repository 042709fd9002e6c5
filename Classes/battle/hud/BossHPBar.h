#pragma once

#include "battle/characters/FightPanels.h"
#include "engine/ui/Layout.h"

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// A boss's health in ten lines, of which only the current one is shown. It doesn't store the health itself.
class BossHPBar : public engine::Layout {
public:
    using HPType = BossPanel::HPType;
    using HPActionType = BossPanel::HPActionType;

    static BossHPBar* create() { return engine::make<BossHPBar>(); }
    bool init() override;

    void reset();
    void show();  ///< full and without a shield
    void death();
    void update(HPType type, const FloatsInteger& value, const FloatsInteger& full);
    void playAction(HPActionType type, const FloatsInteger& amount);
    using Layout::update;

    static engine::Color getUpdateHpBarColor(int linesLost);  ///< from yellow to dark red

private:
    void updateHPBar(const FloatsInteger& current, const FloatsInteger& full);
    void updateShieldHPBar(const FloatsInteger& shield, const FloatsInteger& reference);
    void updateHpBarColor();

    engine::Sprite* nextLine_ = nullptr;
    engine::LoadingBar* front_ = nullptr;
    engine::LoadingBar* shield_ = nullptr;
    engine::Text* damage_ = nullptr;
    engine::Text* heal_ = nullptr;
    engine::Text* counter_ = nullptr;
    int linesLost_ = 0;
};
