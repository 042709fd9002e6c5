#pragma once

#include "foundation/DelegateList.h"

#include <map>

namespace DB::Struct::Item {
struct UserData;
}

/// Shows the equipment of the hero for which it was added by KorvoHeroClassManager::addUIEquipDelegate(). Removes itself when destroyed.
class UIEquipDelegate : public Delegate {
public:
    using EquipMap = std::map<int, DB::Struct::Item::UserData*>;  ///< by equipment type

    virtual ~UIEquipDelegate() = default;
    virtual void updateEquipUI(const EquipMap& worn) = 0;
};
