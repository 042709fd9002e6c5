#pragma once

#include "engine/core/Geometry.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A key frame's message.
struct SkeletonEvent {
    std::string name;
    int number = 0;
    float real = 0;
    std::string text;
    float time = 0;
};

/// The checked content of one figure's two files, shared by all its nodes. skeleton.fbs says what the values mean.
class SkeletonData {
public:
    /// A pose is one row of numbers: five for each bone, then five for each slot.
    using Pose = std::vector<float>;
    enum BoneValue { X, Y, Rotation, ScaleX, ScaleY };
    enum SlotValue { Red, Green, Blue, Alpha, Picture };
    static constexpr std::size_t kValues = 5;

    struct Bone {
        std::string name;
        int parent = -1;
    };
    struct Slot {
        std::string name;
        int bone = 0;
        bool light = false;
        std::vector<std::string> pictures;
    };
    struct Attachment {
        int page = 0;
        std::array<Vec2, 4> corners;  ///< on the bone, from the top left, clockwise
        Rect region;                  ///< in fractions of the page
    };
    struct Skin {
        std::string name;
        std::vector<std::vector<std::optional<Attachment>>> attachments;  ///< by slot and picture; the default skin's where it lacks one
    };
    struct Key {
        float time = 0;
        float value = 0;
        bool held = false;
    };
    struct Curve {
        std::size_t place = 0;  ///< in the pose
        std::vector<Key> keys;
    };
    struct Animation {
        std::string name;
        float length = 0;
        std::vector<Curve> curves;
        std::vector<SkeletonEvent> events;  ///< by time, then in the file's order

        void layOver(Pose& pose, float time) const;
    };
    struct Range {
        float low = 0;
        float high = 0;
    };

    /// Nothing for files that are damaged or make no sense; the fault says why.
    static std::optional<SkeletonData> read(std::span<const std::uint8_t> skeletonFile, std::span<const std::uint8_t> atlasFile,
                                            std::string& fault);

    const Animation* findAnimation(std::string_view name) const;
    const Skin* findSkin(std::string_view name) const;
    int findBone(std::string_view name) const;  ///< −1 for an unknown name

    std::size_t placeOf(std::size_t bone, BoneValue value) const { return bone * kValues + value; }
    std::size_t placeOf(std::size_t slot, SlotValue value) const { return (bones.size() + slot) * kValues + value; }

    /// Around all that the figure can draw in any skin, while each value of its pose stays in its range.
    Rect reach(std::span<const Range> within) const;

    Size declaredSize;
    std::vector<Bone> bones;            ///< parents before their children
    std::vector<Slot> slots;            ///< in drawing order
    std::vector<Skin> skins;            ///< the default one first
    std::vector<Animation> animations;  ///< in the file's order
    std::vector<std::string> pages;     ///< the picture files
    Pose rest;
    std::vector<Range> ranges;  ///< of each value, over all animations
    Rect box;                   ///< no animation or blend ever leaves it
};

}  // namespace engine
