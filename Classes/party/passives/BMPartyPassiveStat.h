#pragma once

#include "menu/MenuContentInterface.h"
#include "party/PassiveData.h"

#include <map>

/// One passive in its tree. A tap opens its popup or, while it is locked, says what it gives and when it is unlocked.
class PartyPassiveSlot : public CustomUI {
public:
    using Passive = DB::Struct::RenewItemPassive::InfoData;

    bool init(const Passive* passive);
    void reloadUI();

private:
    void touch();

    const Passive* passive_ = nullptr;
    engine::Text* level_ = nullptr;
    engine::Sprite* lockMask_ = nullptr;
    engine::Sprite* lock_ = nullptr;
    engine::Sprite* stamp_ = nullptr;
};

/// One tree of passives in four columns. It opens where the player can continue.
class ContainerPartyPassiveStat : public engine::Layout {
public:
    void setData(const DB::Struct::RenewItemPassive::TypeData& kind);  ///< call when it has its size
    void reloadUI();

private:
    int createPassiveStatSlots(const PartyPassiveSlot::Passive* first, int focusRow);

    engine::ScrollView* view_ = nullptr;
    std::vector<PartyPassiveSlot*> slots_;
};

/// The party screen's tab of passives, with a button for each tree.
class BMPartyPassiveStat : public MenuContentInterface {
public:
    void onEnter() override;
    void setData(const engine::Payload&) override {}

private:
    void selectKind(int kind);
    void reloadUI();

    int kind_ = 1;
    std::map<int, CustomButton*> buttons_;
    std::map<int, ContainerPartyPassiveStat*> trees_;  ///< those that have been opened
};
