#pragma once

#include "engine/scene/Component.h"

#include <set>
#include <string>
#include <string_view>

/// The sprite sheets and pictures that a screen uses, each counted once. They are released when the screen is destroyed.
class AtlasComponent : public engine::Component {
public:
    static constexpr int kPath = 0;   ///< the picture's name is its path
    static constexpr int kLocal = 2;  ///< the name is relative to "res/dev/ui/" and means the copy in the local sprite folder

    static AtlasComponent* create() { return engine::make<AtlasComponent>(); }

    void addAtlas(std::string_view sheet);
    std::string addSpriteCache(std::string_view name, int kind = kPath);  ///< returns the path to show
    void removeSpriteCache(std::string_view path, int kind = kPath);
    std::string getLocalItemSprite(std::string_view name, int kind = kPath) const;
    void clear();

    void onRemove() override { clear(); }

private:
    std::set<std::string, std::less<>> sheets_;
    std::set<std::string, std::less<>> pictures_;
};
