#pragma once

#include "engine/skeleton/Skeleton.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>
#include <string_view>

/// Makes skeleton nodes from folders, and counts the users of the figures that screens share.
class SpineManager : public Singleton<SpineManager> {
public:
    engine::Skeleton* getAnimation(std::string_view folder);       ///< not counted; null for an empty, missing or damaged folder
    engine::Skeleton* getCloneAnimation(std::string_view folder);  ///< one more user, unless it is null
    void clearAnimation(std::string_view folder);                  ///< one user less; the figure's data go with the last
    void removeAnimation(engine::Skeleton* node);                  ///< takes away a counted node that is named after its folder
    void clear();

private:
    std::map<std::string, int, std::less<>> users_;
};
