#pragma once

#include "foundation/DelegateList.h"

#include <map>

namespace DB::Struct::Item {
struct UserData;
}

/// Shows what a hero wears. KorvoHeroClassManager::addUIEquipDelegate() says whose; one that ends needs no removal.
class UIEquipDelegate : public Delegate {
public:
    using EquipMap = std::map<int, DB::Struct::Item::UserData*>;  ///< by equipment type

    virtual ~UIEquipDelegate() = default;
    virtual void updateEquipUI(const EquipMap& worn) = 0;
};
