#pragma once

#include "engine/ui/Layout.h"
#include "foundation/FloatsInteger.h"

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// One row of the damage panel: a fighter, its damage, and its share of the side's damage.
class UIBattleDPS : public engine::Layout {
public:
    static constexpr int kWispSlot = 0;  ///< the others are the formation's positions

    static UIBattleDPS* create() { return engine::make<UIBattleDPS>(); }
    bool init() override;

    void setFighter(int heroId, std::string_view icon);  ///< the wisp has id 0
    void updateBattleDPS(FloatsInteger value, FloatsInteger total);
    void resetBattleDPS();

    int getHeroId() const { return getTag(); }
    const std::string& getIcon() const { return iconName_; }  ///< empty while the row has no fighter
    FloatsInteger getDamage() const { return damage_; }

private:
    FloatsInteger damage_;
    std::string iconName_;
    engine::Sprite* icon_ = nullptr;
    engine::LoadingBar* bar_ = nullptr;
    engine::Text* text_ = nullptr;
};
