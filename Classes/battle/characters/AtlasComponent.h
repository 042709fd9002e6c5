#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <string_view>

/// The sprite sheets and pictures that a screen uses. They are given back when the screen goes.
class AtlasComponent : public engine::Component {
public:
    void addAtlas(std::string_view sheet);
    std::string addSpriteCache(std::string_view name, int kind);       ///< kind 0: a path; 2: a name below "res/dev/ui/". Gives the path.
    void removeSpriteCache(std::string_view path, int kind);
    void clear();

    void onRemove() override { clear(); }
};
