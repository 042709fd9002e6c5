#pragma once

#include "party/PassiveData.h"
#include "ui/popups/PopupInterface.h"

class PLoadingBar;

/// Raises a party passive by one level with each tap. Its data is the passive.
class PopupPassiveBuildup : public PopupInterface {
public:
    using Passive = DB::Struct::RenewItemPassive::InfoData;
    static constexpr const char* kBuiltUp = "PartyPassiveBuildup";  ///< an event with the passive

    PopupPassiveBuildup();
    static double getEffect(const Passive& passive, bool atNextLevel);  ///< of its first stat, in percent

protected:
    void createUI() override;
    void setData(const engine::Payload& passive) override;

private:
    void createButtons();
    void reloadUI();
    void buildup();
    void actionUI();

    const Passive* passive_ = nullptr;
    engine::Text* name_ = nullptr;
    engine::Text* level_ = nullptr;
    CustomUI* icon_ = nullptr;
    engine::Sprite* stamp_ = nullptr;
    PLoadingBar* bar_ = nullptr;
    engine::Text* effect_ = nullptr;
    CustomButton* buildup_ = nullptr;
};
