#pragma once

#include "menu/MenuContentInterface.h"
#include "ui/popups/InterfacePopup.h"

/// Totals of stats in two columns, covering the content of its opener. A touch anywhere hides it and sends HeroEvent::StatPanelClosed.
/// The opener adds it to its holder once, and calls setData() and shows it each time.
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
