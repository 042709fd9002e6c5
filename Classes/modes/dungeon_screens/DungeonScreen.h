#pragma once

#include "menu/BMContentInterface.h"
#include "modes/ModeType.h"

/// Base of the screens below the dungeon list. The back key returns to the list.
class DungeonScreen : public BMContentInterface {
public:
    void closeBack(bool back) override;
    void onExit() override;

protected:
    void offerPartyPopup(ModeType mode, engine::Callback<void()> closed = {});  ///< on the layout's "btn_popup"

    /// Placed on a part of the layout. PriceButton shows its price, and why it is disabled.
    CustomButton* addActionButton(std::string_view spot, std::string_view name, int look, ui::Sound sound, engine::Callback<void()> action);

    static engine::Text* addZoneLabel(engine::Node* parent, engine::Vec2 iconPosition);
    static void showZone(engine::Text* label, int zone);  ///< the recommended zone
};
