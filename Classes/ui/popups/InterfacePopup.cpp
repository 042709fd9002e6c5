/*
 * Searches the drawn children from front to back and looks inside each before testing it, so a
 * panel wins over the menu around it.
 */
#include "ui/popups/InterfacePopup.h"

#include "engine/scene/Node.h"

#include <ranges>

InterfacePopup* InterfacePopup::findTopmost(engine::Node* root)
{
    for (engine::Node* child : root->getDrawnChildren() | std::views::reverse) {
        // Skips the whole branch: what lies inside a hidden node isn't searched.
        if (!child->isVisible()) continue;
        if (auto* within = findTopmost(child)) return within;
        if (auto* layer = dynamic_cast<InterfacePopup*>(child)) return layer;
    }
    return nullptr;
}
