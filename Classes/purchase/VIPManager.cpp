#include "purchase/VIPManager.h"

#include "events/missions/AdventureManager.h"
#include "modes/tower/TowerManager.h"

#include <algorithm>

namespace {

using Pass = VIPManager::Pass;

Pass* findBy(const std::vector<Pass*>& passes, int Pass::* member, int value)
{
    const auto found = std::ranges::find(passes, value, member);
    return found == passes.end() ? nullptr : *found;
}

void handToFeature(VIPType type, Pass* pass)
{
    if (type == VIPType::Adventure) AdventureManager::getInstance()->setAdventurePathVIPData(pass);
    if (type == VIPType::Tower) TowerManager::getInstance()->setVIPData(pass);
}

}  // namespace

void VIPManager::addVIPData(Pass* pass)
{
    if (getData(pass->Id)) return;
    handToFeature(VIPType(pass->PassType), pass);
    passes_.push_back(pass);
}

Pass* VIPManager::getData(int id) const { return findBy(passes_, &Pass::Id, id); }

Pass* VIPManager::getData(VIPType type) const { return findBy(passes_, &Pass::PassType, int(type)); }

bool VIPManager::isActive(int id) const { return getData(id) && getData(id)->active; }

bool VIPManager::isActive(VIPType type) const { return getData(type) && getData(type)->active; }

void VIPManager::dailyReset()
{
    for (const Pass* pass : passes_) handToFeature(VIPType(pass->PassType), nullptr);
    passes_.clear();
}
