/*
 * Holds removed textures in a queue so that they stay alive, and drops the oldest when their total
 * size passes the budget.
 */
#include "engine/graphics/SpareTextures.h"

#include "engine/graphics/Texture.h"
#include "engine/scene/View.h"

#include <algorithm>
#include <deque>

namespace engine {

namespace {

constexpr std::size_t kBudget = 32 << 20;

/// The oldest ones first.
std::deque<Hold<Texture>>& spare()
{
    static auto& one = *new std::deque<Hold<Texture>>;
    return one;
}

// Counts four bytes a pixel: 2048 × 2048 is 16 MiB, so two fill the budget exactly and a third
// pushes out the first.
std::size_t bytesOf(const Texture* texture) { return std::size_t(texture->getWidth()) * texture->getHeight() * 4; }

}  // namespace

void SpareTextures::keep(Texture* texture)
{
    if (!View::getContext() || std::ranges::count(spare(), texture, &Hold<Texture>::get) > 0) return;
    spare().emplace_back(texture);
    std::size_t bytes = 0;
    for (const Texture* each : spare()) bytes += bytesOf(each);
    for (; bytes > kBudget; spare().pop_front()) bytes -= bytesOf(spare().front());
}

void SpareTextures::takeBack(Texture* texture) { std::erase(spare(), texture); }
void SpareTextures::clear() { spare().clear(); }

}  // namespace engine
