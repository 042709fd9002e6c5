/*
 * Turns shares of the visible area, 0 to 1 on each axis, into positions in points.
 */
#include "foundation/VisibleRect.h"

#include "engine/scene/View.h"

engine::Rect VisibleRect::getVisibleRect() { return engine::View::getVisible(); }

engine::Vec2 VisibleRect::at(float acrossShare, float upShare)
{
    const auto rect = getVisibleRect();
    return {rect.x + rect.width * acrossShare, rect.y + rect.height * upShare};
}
