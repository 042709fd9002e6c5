#include "foundation/GestureEventLayer.h"

#include "app/GameController.h"

using namespace engine;

bool GestureEventLayer::init()
{
    if (!Layer::init()) return false;
    swipes_ = createSwipePublisher([] { return !GameController::getInstance()->isPlayHeld(); });
    swipes_->attach(this);
    return true;
}

EventListenerGesture* createSwipePublisher(Callback<bool()> allowed)
{
    auto* listener = EventListenerGesture::create();
    listener->setLongTapThreshouldSeconds(0.3f);
    listener->setSwipeThreshouldDistance(75);
    listener->onSwipe = [allowed = std::move(allowed)](EventListenerGesture::SwipeDirection direction) {
        constexpr std::string_view kEvents[] = {"swipe.up", "swipe.down", "swipe.left", "swipe.right"};
        if (allowed()) Events::send(kEvents[int(direction) - int(EventListenerGesture::SwipeDirection::UP)]);
    };
    return listener;
}
