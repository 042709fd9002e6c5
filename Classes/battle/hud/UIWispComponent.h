#pragma once

#include "app/TimeEventDelegate.h"
#include "foundation/FloatsInteger.h"
#include "foundation/UIComponentBase.h"

class CharObject;
class UIAnimPanel;
namespace DB::Struct {
struct FunctionBuffData;
}

/// The spirit beside the party. With every tap it hits the foremost enemy with the combined attack of all heroes.
class UIWispComponent : public UIComponentBase, public TimeEventDelegate {
public:
    static UIWispComponent* find();  ///< null if the screen has none

    void playAttack();  ///< at most ten a second
    void resetTarget() { target_ = nullptr; }

    void setFunctionBuffData(const DB::Struct::FunctionBuffData* autoTap);  ///< null if that buff has ended
    void setFever(bool on) { fever_ = on; }                                 ///< doubles its hits
    bool getFever() const { return fever_; }

    FloatsInteger getDamage() const;  ///< without the fever's factor; dead heroes count too
    void reloadDamage();              ///< after a change of party or fight; also updates its row in the damage panel
    void resetWispDPS();

    void playWispAnimation(std::string_view animation, bool loop);
    void setAnimVisible(bool visible);

    void timeUpdate(float seconds) override;
    void onAdd() override;
    void onRemove() override;

protected:
    void createUI() override;

private:
    void tapped();
    void resetBuff() { autoRate_ = autoElapsed_ = 0; }

    engine::Hold<UIAnimPanel> panel_;
    engine::Weak<CharObject> target_;
    bool fever_ = false;
    float windowTime_ = 0;
    int attacksInWindow_ = 0;
    float autoRate_ = 0;
    float autoElapsed_ = 0;
};
