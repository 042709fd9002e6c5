/*
 * Prepares recorded calls for sending: it leaves out those that can't be seen and joins those that
 * can be sent together. While a pass is recorded, cover() notes bands that the last call has
 * filled. bundle() then drops the calls whose pixels lie under later covers, files the others into
 * bundles, and writes a new list of indices in which the calls of a bundle follow one another.
 */
#include "engine/graphics/Recording.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

namespace engine {

namespace {

constexpr std::size_t kFarthestBack = 128;

/// Calls that are sent as one, each with the box around its triangles.
struct Bundle {
    std::vector<std::pair<const Recording::Call*, Rect>> calls;

    bool takes(const Recording::Call& call) const
    {
        const Recording::Call& first = *calls.front().first;
        // Indices are relative to firstCorner, so only calls that share it can have their indices
        // strung together unchanged.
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

using Pixels = Recording::Scissor;

/// The pixels of a picture whose centres are in a box. The graphics card rounds coordinates, so some pixels at the edge are uncertain.
Pixels pixelsIn(const Recording::Pass& pass, Rect box, Pixels scissor, bool withDoubtful)
{
    const Vec2 low = pass.toPixels(box.origin()), high = pass.toPixels({box.maxX(), box.maxY()});
    // A pixel counts by its centre: with an edge at 10.5, the first pixel is 10 if doubtful ones
    // are wanted and 11 if not. Calls are measured generously and covers narrowly, so that
    // rounding doesn't hide a visible pixel.
    const float slack = withDoubtful ? 1.f / 16 : -1.f / 16;
    const auto first = [slack](float edge, int start, int size) {  // invalid numbers are uncertain, too
        return int(std::ceil(std::min(float(start + size), std::max(float(start), edge - 0.5f - slack))));
    };
    const auto end = [slack](float edge, int start, int size) {
        return int(std::floor(std::max(float(start - 1), std::min(float(start + size - 1), edge - 0.5f + slack)))) + 1;
    };
    const int left = first(low.x, scissor.x, scissor.width), top = first(high.y, scissor.y, scissor.height);
    return {left, top, end(high.x, scissor.x, scissor.width) - left, end(low.y, scissor.y, scissor.height) - top};
}

bool isHidden(Pixels box, std::span<const Recording::Cover> covers)
{
    if (box.width <= 0 || box.height <= 0) return true;
    if (covers.empty()) return false;
    // The others must cover what the first one leaves free on its four sides.
    const Pixels& area = covers.front().area;
    const int right = box.x + box.width, bottom = box.y + box.height;
    // The clamps let the sides add up to the whole box if the cover misses it. For a box of 10 ×
    // 10 at 0, 0 and a full-width cover from row 4 down, only the top side of 10 × 4 is left for
    // the other covers.
    const int fromX = std::clamp(area.x, box.x, right), toX = std::clamp(area.x + area.width, fromX, right);
    const int fromY = std::clamp(area.y, box.y, bottom), toY = std::clamp(area.y + area.height, fromY, bottom);
    const Pixels sides[] = {{box.x, box.y, box.width, fromY - box.y},
                            {box.x, toY, box.width, bottom - toY},
                            {box.x, fromY, fromX - box.x, toY - fromY},
                            {toX, fromY, right - toX, toY - fromY}};
    return std::ranges::all_of(sides, [&](Pixels side) { return isHidden(side, covers.subspan(1)); });
}

/// The earliest place that is still above everything under the call, so that later calls can be combined, too.
Bundle& findPlace(std::vector<Bundle>& bundles, const Recording::Call& call, Rect box)
{
    Bundle* earliest = nullptr;
    std::size_t free = bundles.size();
    for (; free > 0 && bundles.size() - free < kFarthestBack; --free) {
        Bundle& bundle = bundles[free - 1];
        if (bundle.takes(call)) earliest = &bundle;
        // A bundle that touches the call may still take it, since the call is then drawn after it,
        // but nothing further down may. Among A, B and C, a call that touches only B and fits none
        // gets a new bundle between B and C.
        if (bundle.touches(box)) break;
    }
    // The new bundle is empty, and takes() needs a first call, so the caller must add one at once.
    return earliest ? *earliest : *bundles.emplace(bundles.begin() + std::ptrdiff_t(free));
}

}  // namespace

Vec2 Recording::Pass::toPixels(Vec2 point) const
{
    return {point.x * (pixels.width / points.width), (points.height - point.y) * (pixels.height / points.height)};
}

void Recording::Pass::cover(Rect box, Scissor scissor)
{
    const Pixels area = pixelsIn(*this, box, scissor, false);
    const bool isBand = area.width == int(pixels.width) || area.height == int(pixels.height);
    // The fill must be the last call, as only the calls before it are counted.
    if (isBand && area.width > 0 && area.height > 0) covers.push_back({calls.size() - 1, area});
}

void Recording::bundle()
{
    std::vector<std::uint16_t> ordered;
    ordered.reserve(indices.size());
    for (Pass& pass : passes) {
        std::vector<Bundle> bundles;
        // Covers are stored in growing order of their counts, so those that don't lie above the
        // current call can be dropped from the front.
        std::span<const Cover> covers = pass.covers;
        for (const Call& call : pass.calls) {
            const Rect box = boxOf(*this, call);
            while (!covers.empty() && covers.front().calls <= std::size_t(&call - pass.calls.data())) covers = covers.subspan(1);
            if (!covers.empty() && isHidden(pixelsIn(pass, box, call.look.scissor, true), covers)) continue;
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
        // The bundles point into the old calls up to here. The covers still count those, so a
        // second run would compare them with the wrong calls.
        pass.calls = std::move(joined);
    }
    indices = std::move(ordered);
}

}  // namespace engine
