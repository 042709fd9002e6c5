#pragma once

#include "engine/core/Geometry.h"

#include <string_view>

namespace engine {

/// The screen and its size, in pixels and in points. Where pictures are drawn is chosen at startup.
class View {
public:
    enum class Output { Window, Picture, Nothing };  ///< a window; a picture in memory; no drawing at all
    enum class Keep { Width, Height };               ///< the side of the design size that fills the screen

    static void setOutput(Output output, Size pixels = {720, 1280});  ///< must be called before open()
    static Output getOutput();
    static bool open(std::string_view title);  ///< does nothing if a view is already open
    static bool isOpen();
    static void close();

    /// For windows that can be resized: the game keeps the shape given to setOutput(), or that of the phone's first surface. It is as large
    /// as possible, between black bars.
    static void keepShape(bool keep);

    static void setDesign(Size size, Keep keep);
    static void setContentScale(float pixelsPerPoint);  ///< for pictures, before the design size is applied; 0 or less counts as 1
    static float getContentScale();
    static Rect getVisible();        ///< in points, from (0, 0); the game calls this the window size
    static Size getPixels();         ///< without the bars
    static Vec2 getBars();           ///< the number of pixels to the left of the game and below it
    static Rect toWindow(Rect box);  ///< converts points to the system's units, from the window's top left
    static void keepScreenOn(bool on);

    // For the frame.
    static void readEvents();  ///< passes the window's events to Input; called first in each frame
    static bool isAway();      ///< in the background; a phone may stop the thread when events are read for the second time
    static void show();        ///< shows the drawn picture on the screen
    static int getContext();   ///< the graphics context's number; when it changes, everything on the card is lost. 0 without one
};

}  // namespace engine
