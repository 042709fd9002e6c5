#pragma once

#include "engine/core/Geometry.h"

namespace engine {

class ScrollView;
class Touch;
class Widget;

/// Shared by all widgets: which of them follows each finger, which view scrolls with it, and which widgets it reaches
/// when it is lifted. Gets every touch before the widgets do.
class Fingers {
public:
    enum class Ending { Silent, Told };

    static void watch();                                                 ///< called by the first widget that takes touches
    static void take(const Touch& touch, Widget* widget);                ///< the widget follows the touch
    static bool setOver(const Touch& touch, Widget* widget, bool over);  ///< returns whether any finger is over it
    static void hear(const Touch& touch, Widget* widget);                ///< the widget gets the current event
    static bool reaches(const Touch& touch, Widget* widget);             ///< whether the finger was lifted on it
    static Ending endingOf(const Touch& touch, Widget* widget);          ///< what a cancelled touch means for it
    static void drop(const Touch& touch, Widget* widget);
};

}  // namespace engine
