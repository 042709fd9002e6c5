#include "battle/characters/AtlasComponent.h"

#include "engine/core/Pending.h"
#include "foundation/FindComponent.h"

template <> engine::Component* createComponent<AtlasComponent>() { return engine::make<AtlasComponent>(); }

void AtlasComponent::addAtlas(std::string_view) { PENDING("counting the users of a sheet"); }

std::string AtlasComponent::addSpriteCache(std::string_view name, int)
{
    PENDING("counting the users of a picture");
    return std::string(name);
}

void AtlasComponent::removeSpriteCache(std::string_view, int) { PENDING("counting the users of a picture"); }

void AtlasComponent::clear() { PENDING("counting the users of sheets and pictures"); }
