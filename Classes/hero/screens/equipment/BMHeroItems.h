#pragma once

#include "hero/model/UIEquipDelegate.h"
#include "items/data/UserResDelegate.h"
#include "menu/MenuContentInterface.h"

#include <vector>

class BMHeroEquipmentStat;
class BMHeroSkin;
class CharElementType;
class HeroEquipmentSlot;

/// The third tab of a hero's screen: its four pieces of equipment. The totals of their stats and the hero's skins open over it.
class BMHeroItems : public MenuContentInterface, public UpdateUIDelegate, public UIEquipDelegate, public UserResDelegate {
public:
    static constexpr int kContentOrder = 10;  ///< of the tab's holder: below the tab buttons, unless a panel is open

    static BMHeroItems* create() { return engine::make<BMHeroItems>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setHeroID(int heroId) override;
    void setData(const engine::Payload& data) override;
    void showSkinUI();
    void showEquipStatUI();

    void updateUI(UpType kind, const engine::Payload& data) override;
    void updateEquipUI(const EquipMap&) override { setEquipSlot(); }
    void updateItem(int category, int id) override;
    void update(int, int, int, int, bool) override {}
    void update(int, int, FloatsInteger, FloatsInteger, bool) override {}
    using Node::update;

private:
    void setEquipSlot();
    void showSlots(bool shown);
    void reloadButtons();

    CharElementType* badge_ = nullptr;
    std::vector<HeroEquipmentSlot*> slots_;
    BMHeroSkin* skins_ = nullptr;  // these two are siblings of the tab, in its holder
    BMHeroEquipmentStat* stats_ = nullptr;
};
