#pragma once

#include "engine/core/Geometry.h"

namespace engine {

class ScrollView;
class Touch;
class Widget;

/// What the widgets know together about the fingers on the screen: who follows each of them, which view scrolls
/// by it, and whom it still reaches when it lifts. Hears every touch before the widgets do.
class Fingers {
public:
    enum class Ending { Silent, Told };

    static void watch();                                                 ///< from the first widget on that takes touches
    static void take(const Touch& touch, Widget* widget);                ///< the widget follows the touch
    static bool setOver(const Touch& touch, Widget* widget, bool over);  ///< answers whether any finger is over it
    static void hear(const Touch& touch, Widget* widget);                ///< the widget gets its share of the present event
    static bool reaches(const Touch& touch, Widget* widget);             ///< whether the lifted finger ends on it
    static Ending endingOf(const Touch& touch, Widget* widget);          ///< what a cancelled touch means to it
    static void drop(const Touch& touch, Widget* widget);
};

}  // namespace engine
