#pragma once

#include "league/core/PvPController.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

// Shared by the league's screens.
namespace league {

using Record = DB::Struct::PvP::UserData;

inline constexpr std::string_view kSheet = "res/dev/ui/menu/sheet_menu_pvp.plist";
inline constexpr std::string_view kTicketIcon = "res/dev/ui/common/icon/img/icon_ticket_01.png";

// Sent from the main tab to the lobby, besides UpType::Refresh.
inline constexpr UpType kOpenPartyTab{7};
inline constexpr UpType kHideTabs{11};

inline PvPController& controller() { return *PvPController::getInstance(); }

/// One line that is shrunk to the given width.
engine::Text* addLine(engine::Node* parent, std::string_view line, float size, float width, const ui::Place& place,
                      engine::AlignX align = engine::AlignX::Center, engine::Color color = engine::Color::white);
void addPortraits(engine::Node* row, const std::vector<int>& heroIds, engine::Vec2 middle);  ///< four; 0 is an empty frame
engine::Node* addItemIcon(engine::Node* parent, int category, int itemId, const ui::Place& place);
engine::Text* addIconPlate(engine::Node* parent, std::string_view icon, engine::Size size, const ui::Place& place);  ///< returns the text
void showWinStreak(engine::Text* plateText, const Record* record);  ///< hides the plate if there is no streak
engine::Text* addWinStreak(engine::Node* parent, const ui::Place& place);

}  // namespace league
