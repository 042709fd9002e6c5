/*
 * Keeps one list of nodes that darken the play area, each with a function for its present
 * darkness, and combines them when asked. The nodes are held weakly, so nobody has to unregister:
 * a dead entry is skipped on reading and erased by the next registration.
 */
#include "ui/Shade.h"

#include "engine/core/Callback.h"
#include "engine/ui/Layout.h"

#include <vector>

using namespace engine;

namespace {

struct Shade {
    Weak<Node> node;
    Callback<float()> darkness;
};

auto& shades()
{
    static std::vector<Shade> shades;
    return shades;
}

void add(Node* node, Callback<float()> darkness)
{
    std::erase_if(shades(), [](const Shade& shade) { return !shade.node; });
    shades().push_back({node, std::move(darkness)});
}

}  // namespace

namespace ui {

void addShade(Layout* box)
{
    add(box, [box] { return box->isBackgroundOn() ? float(box->getBackgroundOpacity()) / 255 : 0; });
}

void addShade(Node* veil, float darkness)
{
    add(veil, [veil, darkness] { return darkness * float(veil->getOpacity()) / 255; });
}

float getDarkness()
{
    float light = 1;
    for (const Shade& shade : shades()) {
        // The node is tested first because the darkness functions hold plain pointers to it. Two
        // shown shades of 0.5 let 0.25 of the light through, which gives 0.75.
        if (shade.node && shade.node->isShown()) light *= 1 - shade.darkness();
    }
    return 1 - light;
}

}  // namespace ui
