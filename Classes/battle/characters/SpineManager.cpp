#include "battle/characters/SpineManager.h"

#include "engine/skeleton/SkeletonLibrary.h"

using namespace engine;

Skeleton* SpineManager::getAnimation(std::string_view folder) { return Skeleton::create(folder); }

Skeleton* SpineManager::getCloneAnimation(std::string_view folder)
{
    Skeleton* node = Skeleton::create(folder);
    if (node) ++users_[std::string(folder)];
    return node;
}

void SpineManager::clearAnimation(std::string_view folder)
{
    const auto found = users_.find(folder);
    if (found == users_.end() || --found->second > 0) return;
    SkeletonLibrary::drop(folder);
    users_.erase(found);
}

void SpineManager::removeAnimation(Skeleton* node)
{
    if (!node) return;
    node->onComplete({});
    node->onEvent({});
    node->stopActions();
    node->remove();
    clearAnimation(node->getName());
}

void SpineManager::clear()
{
    for (const auto& [folder, users] : users_) SkeletonLibrary::drop(folder);
    users_.clear();
}
