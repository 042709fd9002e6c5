#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "foundation/FindComponent.h"
#include "ui/UIController.h"

// The components of the running play screen, by their class names.

/// Null if the screen has none.
template <class T>
T* findOnField(std::string_view name)
{
    return FindComponent::find<T>(UIController::getInstance()->getGameUI(), name, true);
}

/// Null if the screen has none.
template <class T>
T* findOnMenu(std::string_view name)
{
    return FindComponent::find<T>(UIController::getInstance()->getMenuUI(), name, true);
}

/// Created if it is missing.
template <class T>
T* onScene(std::string_view name)
{
    return FindComponent::find<T>(engine::Director::getScene(), name);
}
