/*
 * Makes a picture tappable inside a scroll view by refusing touches that begin outside the view's
 * window and ending long drags as cancelled touches.
 */
#include "ui/widgets/ScrollableImageView.h"

#include "engine/ui/ScrollView.h"

using namespace engine;

bool ScrollableImageView::init()
{
    if (!ImageView::init()) return false;
    setSwallowTouches(false);
    return true;
}

bool ScrollableImageView::onTouchBegan(const Touch& touch)
{
    Node* view = getParent();
    while (view && !dynamic_cast<ScrollView*>(view)) view = view->getParent();
    // Without a scroll view among its ancestors, the picture refuses the touch.
    return view && view->contains(touch.getPosition()) && ImageView::onTouchBegan(touch);
}

void ScrollableImageView::onTouchEnded(const Touch& touch)
{
    constexpr float kScrollDistance = 10;
    if (touch.getPosition().distance(touch.getStart()) < kScrollDistance) {
        ImageView::onTouchEnded(touch);
    } else {
        ImageView::onTouchCancelled(touch);
    }
}
