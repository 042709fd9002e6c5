#pragma once

#include "hero/model/SkinData.h"
#include "menu/MenuContentInterface.h"
#include "ui/popups/InterfacePopup.h"

#include <vector>

class HeroSkinSlot;
class StatSlot;

/// The wardrobe, which slides in over the equipment tab: all of the hero's skins, and the hero in the chosen one.
class BMHeroSkin : public MenuContentInterface, public InterfacePopup, public SelectDelegate {
public:
    static BMHeroSkin* create() { return engine::make<BMHeroSkin>(); }
    bool init() override;
    void onExit() override;

    void setData(const engine::Payload&) override;
    void setSelectedUI(const engine::Payload& skin) override;

    void showUI();
    void closeBack(bool) override;
    bool isOpen() const { return isOpen_; }

private:
    void createUI();
    void showWorn();
    void showOwnedEffect(const DB::Struct::ItemSkinData& skin);

    std::vector<HeroSkinSlot*> slots_;
    StatSlot* effect_ = nullptr;
    bool isOpen_ = false;
};
