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

/// An event in an animation.
struct SkeletonEvent {
    std::string name;
    int number = 0;
    float real = 0;
    std::string text;
    float time = 0;
};

/// The verified content of a figure's two files, shared by all its nodes. skeleton.fbs explains the values.
class SkeletonData {
public:
    /// A pose is a list of numbers: five for each bone, then five for each slot.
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
        Rect region;                  ///< as fractions of the page
    };
    struct Skin {
        std::string name;
        std::vector<std::vector<std::optional<Attachment>>> attachments;  ///< by slot and picture; gaps are filled from the default skin
    };
    struct Key {
        float time = 0;
        float value = 0;
        bool held = false;
    };
    struct Curve {
        std::size_t place = 0;  ///< index in the pose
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

    /// Nothing if the files are damaged or inconsistent; `fault` then says why.
    static std::optional<SkeletonData> read(std::span<const std::uint8_t> skeletonFile, std::span<const std::uint8_t> atlasFile,
                                            std::string& fault);

    const Animation* findAnimation(std::string_view name) const;
    const Skin* findSkin(std::string_view name) const;
    int findBone(std::string_view name) const;  ///< −1 if the name is unknown

    std::size_t placeOf(std::size_t bone, BoneValue value) const { return bone * kValues + value; }
    std::size_t placeOf(std::size_t slot, SlotValue value) const { return (bones.size() + slot) * kValues + value; }

    /// The box around everything that the figure can draw in any skin, if all values of the pose stay in these ranges.
    Rect reach(std::span<const Range> within) const;

    Size declaredSize;
    std::vector<Bone> bones;            ///< parents before their children
    std::vector<Slot> slots;            ///< in drawing order
    std::vector<Skin> skins;            ///< beginning with the default one
    std::vector<Animation> animations;  ///< in the file's order
    std::vector<std::string> pages;     ///< the picture files
    Pose rest;
    std::vector<Range> ranges;  ///< of each value, for all animations
    Rect box;                   ///< contains all animations and blends
};

}  // namespace engine
