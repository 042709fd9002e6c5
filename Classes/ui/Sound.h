#pragma once

namespace ui {

/// The effects that many screens play, by their number in the sound table. A feature names its own:
/// `constexpr ui::Sound kBuildSound{1209};`
enum class Sound : int {
    None = 0,
    Tap = 1001,
    Tab = 1002,
    Receive = 1003,  ///< a reward is collected
    Choose = 1005,   ///< one of a row of levels
    ScreenTouch = 1008,
    GradeUp = 1205,
    Buy = 1207,
    EnterFight = 1301,
    Skip = 1401,
    PopupOpen = 2001,
    Fanfare = 2004,
    Refusal = 2104,   ///< a toast says why not
    GoodNews = 2105,  ///< a toast with good news
    ItemOpen = 2201,
};

void play(Sound sound);

}  // namespace ui
