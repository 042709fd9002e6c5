#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/popups/InterfacePopup.h"
#include "ui/widgets/UIAnimPanel.h"

#include <array>

class CustomButton;
class CustomUI;
class EcoDropList;

namespace engine {
class LoadingBar;
class Text;
}  // namespace engine

/// What the battle has achieved since power-save mode was started.
struct EcoModeTally {
    double seconds = 0;  // a float would lose the frames of a long night
    int monsterKills = 0;
    int heroDeaths = 0;
    int clearedWaves = 0;
    int dungeonKeys = 0;
    FloatsInteger wood;
    FloatsInteger kcoin;
};

/// The black screen of power-save mode. It takes every touch.
class EcoModeScreen : public UIAnimPanel, public InterfacePopup {
public:
    static EcoModeScreen* create(engine::Size size, engine::Callback<void()> leave);

    void showTime(float seconds);
    void showCounters(const EcoModeTally& tally);
    void showWave();
    void showBoss();
    void showEquipment();
    void setAutoBossMode(bool on);  ///< the player's choice; does nothing in a zone without a boss left to beat
    void followLastWish();          ///< bosses are challenged, unless the player has switched that off here before
    void closeBack(bool) override;  ///< asks whether to quit: only the slide ends the mode

private:
    void createTimer();
    void createWaveBar();
    void createAutoBossSwitch();
    void showAutoBoss();
    void createBuffs();
    void createCounters();
    void createEquipmentBar();

    CustomButton* timer_ = nullptr;
    engine::Text* zone_ = nullptr;
    engine::LoadingBar* waveBar_ = nullptr;
    CustomUI* autoBoss_ = nullptr;
    std::array<engine::Text*, 6> counters_ = {};
    EcoDropList* drops_ = nullptr;
};
