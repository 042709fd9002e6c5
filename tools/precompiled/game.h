#pragma once

// Headers that nearly every file of the game includes, compiled once.
#include "tools/precompiled/precompiled.h"

#include <any>
#include <deque>
#include <ranges>

#include "engine/action/Actions.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/scene/Component.h"
#include "engine/scene/Director.h"
#include "engine/scene/Events.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Text.h"
