#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Button;
class Node;
class ScrollView;
}  // namespace engine

/// The red dot, the space for a grid, and measures relative to another node, which nothing uses yet: screens are built with ui/Screen.h.
class UIHelper {
public:
    /// The edges from which to measure: `UIHelper::Top | UIHelper::Left`.
    enum Pivot : int { NoPivot = 0, Left = 1, Right = 2, Top = 4, Bottom = 8 };
    friend constexpr Pivot operator|(Pivot a, Pivot b) { return Pivot(int(a) | int(b)); }

    /// The red dot in a node's top right corner. The offset, in fractions of the node's size, counts only the first time.
    static void setNotice(engine::Node* node, bool show, engine::Vec2 offset = {});
    static void setScrollViewInnerSize(engine::ScrollView* view, int count, int columns, engine::Size cell, engine::Size gap = {},
                                       engine::Size margin = {});
    static void changeButtonState(engine::Button* button, bool enabled, bool shaderToo);

    // Without a reference node, the window is measured.
    static engine::Size getPivotSize(const engine::Node* reference);
    static void setPercentPosition(engine::Node* node, const engine::Node* reference, engine::Vec2 fraction, Pivot pivot);
    static void setPercentSize(engine::Node* node, const engine::Node* reference, engine::Vec2 fraction);  ///< a share of 0 keeps that side
    static engine::Size getPercentSize(const engine::Node* reference, engine::Vec2 fraction);
    static float getPercentXPos(const engine::Node* reference, float fraction, Pivot pivot);
    static float getPercentYPos(const engine::Node* reference, float fraction, Pivot pivot);
    static engine::Vec2 getPercentPos(const engine::Node* reference, engine::Vec2 fraction, Pivot pivot);

    // The position at a distance outside a node's edge; 0 on an axis for which the pivot names no edge.
    static float getPosXAwayFrom(const engine::Node* node, float distance, Pivot pivot);
    static float getPosYAwayFrom(const engine::Node* node, float distance, Pivot pivot);
    static engine::Vec2 getPosAwayFrom(const engine::Node* node, engine::Vec2 distances, Pivot pivot);

    static std::int32_t stringHash(std::string_view text, std::size_t from = 0);

    /// Keeps sprite sheets loaded as long as one of these needs them.
    class SmartSpriteFrameCache {
    public:
        using Names = std::vector<std::string>;

        SmartSpriteFrameCache() = default;
        explicit SmartSpriteFrameCache(Names names, bool autoRelease = true);
        SmartSpriteFrameCache(const SmartSpriteFrameCache&) = delete;
        SmartSpriteFrameCache& operator=(const SmartSpriteFrameCache&) = delete;
        ~SmartSpriteFrameCache();

        static void initialize(const Names& names);
        static void release(const Names& names);
        void releaseAll();

    private:
        static std::map<std::string, int>& refCounter();

        bool autoRelease_ = true;
        Names names_;
    };
};
