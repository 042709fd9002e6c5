#pragma once

#include "engine/skeleton/Skeleton.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>
#include <string_view>

/// Creates skeleton nodes from folders, and counts the users of figures shared by screens.
class SpineManager : public Singleton<SpineManager> {
public:
    engine::Skeleton* getAnimation(std::string_view folder);       ///< not counted; null for an empty, missing or damaged folder
    engine::Skeleton* getCloneAnimation(std::string_view folder);  ///< adds a user, unless it is null
    void clearAnimation(std::string_view folder);                  ///< removes a user; the figure's data are freed with the last
    void removeAnimation(engine::Skeleton* node);                  ///< removes a counted node, which must be named after its folder
    void clear();

private:
    std::map<std::string, int, std::less<>> users_;
};
