/*
 * Turns animation curves into pose values, looks up parts of a figure by name and works out the
 * largest box that a figure can fill. layOver() replaces only those numbers of the caller's pose
 * that have a curve. reach() folds the box of a bone into that of its parent, from the last bone
 * to the first, and so relies on parents standing before their children.
 */
#include "engine/skeleton/SkeletonData.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

using Range = SkeletonData::Range;

// With duplicate names the first one wins. The pointer leads into the list and is void once the
// list grows.
template <class T>
const T* named(const std::vector<T>& list, std::string_view name)
{
    const auto found = std::ranges::find(list, name, &T::name);
    return found == list.end() ? nullptr : &*found;
}

void include(std::optional<Rect>& box, Rect more) { box = box ? box->merged(more) : more; }

// An edge depends linearly on its scale, so the two ends of the range are enough, even for
// mirrored figures: an edge at 10 with scales from -1 to 2 sweeps from -10 to 20.
Rect scaledBy(Rect box, Range x, Range y) { return Affine::scaling(x.low, y.low)(box).merged(Affine::scaling(x.high, y.high)(box)); }

Rect turnedBy(Rect box, Range angles)
{
    constexpr int kSteps = 24;
    Rect swept = Affine::rotation(float(radians(angles.low)))(box);
    if (angles.low == angles.high) return swept;
    // Beyond a full turn nothing new is swept. A full turn gives steps of 15 degrees, for which
    // the bulge below is under 1 % of the radius.
    const double step = radians(std::min(angles.high - angles.low, 360.f)) / kSteps;
    for (int i = 1; i <= kSteps; ++i) swept = swept.merged(Affine::rotation(float(radians(angles.low) + step * i))(box));

    // Between two steps, a corner moves along an arc, which is slightly outside the straight line.
    const float radius = std::hypot(std::max(-box.minX(), box.maxX()), std::max(-box.minY(), box.maxY()));
    const float bulge = radius * float(1 - std::cos(step / 2));
    return {swept.x - bulge, swept.y - bulge, swept.width + 2 * bulge, swept.height + 2 * bulge};
}

Rect movedBy(Rect box, Range x, Range y) { return {box.x + x.low, box.y + y.low, box.width + x.high - x.low, box.height + y.high - y.low}; }

}  // namespace

void SkeletonData::Animation::layOver(Pose& pose, float time) const
{
    for (const Curve& curve : curves) {
        // Finds the first key after the time; the one before it governs. Of several keys at the
        // same time the last one counts, and the divisor below is never 0.
        const auto next = std::ranges::upper_bound(curve.keys, time, {}, &Key::time);
        // Before its first key, a curve leaves the pose as it was, so whatever lies below shows
        // through.
        if (next == curve.keys.begin()) continue;
        const Key& key = *(next - 1);
        const bool runs = !key.held && next != curve.keys.end();
        pose[curve.place] = runs ? std::lerp(key.value, next->value, (time - key.time) / (next->time - key.time)) : key.value;
    }
}

const SkeletonData::Animation* SkeletonData::findAnimation(std::string_view name) const { return named(animations, name); }

const SkeletonData::Skin* SkeletonData::findSkin(std::string_view name) const { return named(skins, name); }

int SkeletonData::findBone(std::string_view name) const
{
    const Bone* bone = named(bones, name);
    return bone ? int(bone - bones.data()) : -1;
}

Rect SkeletonData::reach(std::span<const Range> within) const
{
    std::vector<std::optional<Rect>> onBone(bones.size());
    for (const Skin& skin : skins) {
        for (std::size_t slot = 0; slot < slots.size(); ++slot) {
            for (const auto& attachment : skin.attachments[slot]) {
                if (!attachment) continue;
                for (const Vec2 corner : attachment->corners) include(onBone[slots[slot].bone], {corner, {}});
            }
        }
    }

    std::optional<Rect> whole;
    // A parent's box already includes its children when it is scaled, turned and moved itself.
    for (std::size_t bone = bones.size(); bone-- > 0;) {
        if (!onBone[bone]) continue;
        const auto range = within.subspan(placeOf(bone, X), kValues);
        const Rect onParent = movedBy(turnedBy(scaledBy(*onBone[bone], range[ScaleX], range[ScaleY]), range[Rotation]), range[X], range[Y]);
        include(bones[bone].parent < 0 ? whole : onBone[bones[bone].parent], onParent);
    }
    return whole.value_or(Rect());
}

}  // namespace engine
