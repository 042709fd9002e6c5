#pragma once

#include "menu/MenuContentInterface.h"
#include "ui/popups/InterfacePopup.h"

/// Sums of stats in two columns, over the content of its opener. A touch anywhere hides it and sends HeroEvent::StatPanelClosed.
/// The opener adds it to its holder once; for each opening it calls setData() and makes it visible.
class BMHeroEquipmentStat : public MenuContentInterface, public InterfacePopup {
public:
    enum class View : int {
        Party = 0,      ///< artifacts and party passives
        Equipment = 1,  ///< of the hero
        Artifacts = 2,
        Formation = 3,  ///< the owned groups and the one in use on the stage
    };

    static BMHeroEquipmentStat* create(View view);
    void setData(const engine::Payload&) override;
    void closeBack(bool) override;

private:
    void createUI();

    View view_ = View::Party;
};
