#pragma once

#include "engine/core/Geometry.h"

#include <limits>

/// All screens are designed for this size. A longer or wider one shows more around it.
inline constexpr engine::Size kDesignSize{720, 1280};

/// The z orders on the menu layer, from the back to the front.
namespace UIOrder {
inline constexpr int BattlePanel = 20000;
inline constexpr int Stage = 20100;  ///< side menus, mission strip, navigation
inline constexpr int BottomMenu = 21000;
inline constexpr int BottomMenuTop = 22000;
inline constexpr int Result = 23000;
inline constexpr int Popup = 24000;
inline constexpr int Reward = 25000;  ///< also item information
inline constexpr int ResourceBar = 26000;
inline constexpr int Tooltip = 27000;  ///< also rewards that must be above other popups
inline constexpr int Tutorial = 28000;
inline constexpr int Loading = 29000;
inline constexpr int PowerSave = 31000;
inline constexpr int Urgent = 33000;  ///< notices that can't wait until power saving ends
inline constexpr int Toast = 34000;
inline constexpr int Topmost = std::numeric_limits<int>::max();
}  // namespace UIOrder

/// The tags of the nodes on the menu layer.
namespace UITag {
inline constexpr int Plain = 0;
inline constexpr int Pausing = 1;  ///< play is held while it is open
}  // namespace UITag
