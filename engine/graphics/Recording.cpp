#include "engine/graphics/Recording.h"

#include <algorithm>
#include <limits>

namespace engine {

namespace {

constexpr std::size_t kFarthestBack = 128;

/// Calls that go out as one, each with the box around its triangles.
struct Bundle {
    std::vector<std::pair<const Recording::Call*, Rect>> calls;

    bool takes(const Recording::Call& call) const
    {
        const Recording::Call& first = *calls.front().first;
        return call.look.stencil == Recording::Stencil::Inside && call.look == first.look && call.firstCorner == first.firstCorner;
    }
    bool touches(Rect box) const
    {
        return std::ranges::any_of(calls, [box](const auto& call) { return call.second.intersects(box); });
    }
};

Rect boxOf(const Recording& recording, const Recording::Call& call)
{
    constexpr float kFar = std::numeric_limits<float>::max();
    Vec2 low{kFar, kFar}, high{-kFar, -kFar};
    for (std::size_t i = call.firstIndex; i < call.firstIndex + call.indices; ++i) {
        const Vec2 corner = recording.corners[call.firstCorner + recording.indices[i]].position;
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

/// As early as what lies under the call allows, so that what lies over it may join others too.
Bundle& findPlace(std::vector<Bundle>& bundles, const Recording::Call& call, Rect box)
{
    Bundle* earliest = nullptr;
    std::size_t free = bundles.size();
    for (; free > 0 && bundles.size() - free < kFarthestBack; --free) {
        Bundle& bundle = bundles[free - 1];
        if (bundle.takes(call)) earliest = &bundle;
        if (bundle.touches(box)) break;
    }
    return earliest ? *earliest : *bundles.emplace(bundles.begin() + std::ptrdiff_t(free));
}

}  // namespace

void Recording::bundle()
{
    std::vector<std::uint16_t> ordered;
    ordered.reserve(indices.size());
    for (Pass& pass : passes) {
        std::vector<Bundle> bundles;
        for (const Call& call : pass.calls) {
            const Rect box = boxOf(*this, call);
            findPlace(bundles, call, box).calls.emplace_back(&call, box);
        }

        std::vector<Call> joined;
        for (const Bundle& bundle : bundles) {
            Call& whole = joined.emplace_back(*bundle.calls.front().first);
            whole.firstIndex = ordered.size();
            for (const auto& [call, box] : bundle.calls) {
                const auto first = indices.begin() + std::ptrdiff_t(call->firstIndex);
                ordered.insert(ordered.end(), first, first + std::ptrdiff_t(call->indices));
            }
            whole.indices = ordered.size() - whole.firstIndex;
        }
        pass.calls = std::move(joined);
    }
    indices = std::move(ordered);
}

}  // namespace engine
