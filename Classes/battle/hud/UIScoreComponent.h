#pragma once

#include "foundation/UIComponentBase.h"
#include "modes/tower/ScoreListener.h"

class BossTimeBar;
class UIModeExit;
namespace engine {
class Text;
}

/// The world boss's panel: the time, the damage dealt so far, and the exit button.
class UIScoreComponent : public UIComponentBase, public ScoreListener {
public:
    void showBossUI();  ///< with the full time
    void hideBossUI();
    void start();
    void stop();
    void setExitVisible(bool visible);

    void addScore(const FloatsInteger& total) override;
    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    engine::Node* layout_ = nullptr;
    engine::Text* score_ = nullptr;
    UIModeExit* exit_ = nullptr;
    BossTimeBar* timeBar_ = nullptr;
};
