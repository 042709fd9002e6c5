#pragma once

#include "engine/scene/Scene.h"
#include "foundation/EventListenerGesture.h"

/// Publishes swipes as events while play runs.
class GestureEventLayer : public engine::Layer {
public:
    static GestureEventLayer* create() { return engine::make<GestureEventLayer>(); }
    bool init() override;

private:
    engine::Hold<EventListenerGesture> swipes_;
};

/// A listener, not yet attached, that sends "swipe.up", "swipe.down", "swipe.left" and "swipe.right" whenever that is allowed.
EventListenerGesture* createSwipePublisher(engine::Callback<bool()> allowed);
