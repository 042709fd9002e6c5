#pragma once

#include "engine/scene/Component.h"

/// How the component factory makes a class that it knows by name only. See FindComponent.h.
template <class T> engine::Component* makeComponent() { return engine::make<T>(); }
