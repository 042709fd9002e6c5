#pragma once

#include "engine/scene/Scene.h"
#include "foundation/EventListenerGesture.h"

/// Publishes swipes as events while play is running.
class GestureEventLayer : public engine::Layer {
public:
    static GestureEventLayer* create() { return engine::make<GestureEventLayer>(); }
    bool init() override;

private:
    engine::Hold<EventListenerGesture> swipes_;
};

/// A listener, not yet attached, that sends "swipe.up", "swipe.down", "swipe.left" and "swipe.right" if `allowed` returns true.
EventListenerGesture* createSwipePublisher(engine::Callback<bool()> allowed);
