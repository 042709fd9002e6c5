#pragma once

#include "engine/action/Actions.h"
#include "engine/ui/Layout.h"
#include "ui/Screen.h"
#include "ui/UIController.h"

/// An empty box as large as the screen, centred on the menu layer, for the panels of a battle.
template <class Box = engine::Layout>
Box* addHudLayer(std::string_view name, int order)
{
    auto* root = UIController::getInstance();
    Box* layer = Box::create();
    layer->setName(name);
    layer->setContentSize(root->getMenuUISize());
    root->addMenuUI(layer, order);
    ui::place(layer, UIPoint::Center);
    return layer;
}

/// Such a box slides in from above, and leaves the same way.
inline constexpr float kHudSlide = 270;
inline constexpr float kHudSlideSeconds = 0.25f;

inline engine::Action* blinkSlowly() { return engine::repeatForever(engine::sequence({engine::fadeOut(0.75f), engine::fadeIn(0.75f)})); }
