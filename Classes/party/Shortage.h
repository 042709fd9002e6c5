#pragma once

/// The server's purse doesn't cover a price that the device's did. Giving it back would not bring the two together: read it anew.
constexpr bool isShortage(int resultCode) { return resultCode == 6 || resultCode == 2006; }
