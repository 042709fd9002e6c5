#pragma once

#include "engine/core/Object.h"
#include "foundation/ClassRegistry.h"

class PopupInterface;

/// Makes a popup from its class name; null for an unknown one.
using UIPopupFactory = ClassRegistry<PopupInterface>;
extern template class ClassRegistry<PopupInterface>;

/// A popup registers itself in its own source file: const PopupClass<PopupWagon> popupClass("PopupWagon");
template <class T>
struct PopupClass {
    explicit PopupClass(std::string_view name)
    {
        UIPopupFactory::add(name, []() -> PopupInterface* { return engine::make<T>(); });
    }
};
