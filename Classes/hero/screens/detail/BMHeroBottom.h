#pragma once

#include "hero/model/HeroData.h"
#include "hero/model/UIEquipDelegate.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

#include <map>

class BMSubContentDelegate;

/// The buttons at the bottom of a hero's screen. Depending on the tab they buy and refund levels, open grade-up and extraction, or put
/// on and take off equipment.
class BMHeroBottom : public engine::Node, public UpdateUIDelegate, public UIEquipDelegate {
public:
    static BMHeroBottom* create() { return engine::make<BMHeroBottom>(); }
    bool init() override;

    void setSubContentDelegate(BMSubContentDelegate* body) { body_ = body; }
    void setHeroID(int heroId);
    void setTab(int subMenu);
    void reloadUI();

    void updateUI(UpType kind, const engine::Payload& data) override;
    void updateEquipUI(const EquipMap&) override { reloadUI(); }

private:
    using Record = DB::Struct::Hero::UserData;

    engine::Node* createStrip();
    void createHeroGrowth(ui::Parts strip);
    void createHeroPassive(ui::Parts strip);
    void createHeroItems(ui::Parts strip);
    void setHeroGrowth(ui::Parts strip, const Record& hero);
    void setHeroPassive(ui::Parts strip, const Record& hero);
    void setHeroItems(ui::Parts strip);

    void levelUp();
    void askRefund();
    void levelChanged(const Record* hero);
    void openGradeUp();

    int heroId_ = 0;
    int tab_ = 0;
    int step_ = 1;                         ///< levels bought with one tap
    std::map<int, engine::Node*> strips_;  ///< by tab, once shown
    engine::Weak<BMSubContentDelegate> body_;
};
