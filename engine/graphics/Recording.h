#pragma once

#include "engine/core/Geometry.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/Image.h"

#include <cstdint>
#include <vector>

namespace engine {

/// The draw calls that the renderer collects for a picture, ready for the graphics card.
struct Recording {
    struct Corner {
        Vec2 position;  ///< in points of the screen or the canvas
        Vec2 texture;
        std::uint8_t color[4];  ///< multiplied by alpha
    };

    /// Masks nest: the stencil counts how many of them let a pixel through.
    enum class Stencil : std::uint8_t { Inside, Enter, Leave };

    struct Scissor {
        int x = 0, y = 0, width = 0, height = 0;
        bool operator==(const Scissor&) const = default;
    };

    struct Look {
        Texture* texture = nullptr;
        Shader* shader = nullptr;
        Blend blend;
        Scissor scissor;  ///< in pixels, from the top left
        Stencil stencil = Stencil::Inside;
        std::uint8_t depth = 0;  ///< number of masks around it
        bool operator==(const Look&) const = default;
    };

    struct Call {
        Look look;
        std::size_t firstCorner = 0;
        std::size_t firstIndex = 0;
        std::size_t indices = 0;
    };

    /// A band across the picture in one opaque colour.
    struct Cover {
        std::size_t calls = 0;  ///< number of calls that it covers
        Scissor area;
    };

    /// A target with its calls.
    struct Pass {
        Texture* target = nullptr;  ///< null means the screen
        Size points;
        Size pixels;
        bool clears = true;
        std::vector<Call> calls;
        std::vector<Cover> covers;

        Vec2 toPixels(Vec2 point) const;        ///< from the top left; a window may stretch a picture by part of a pixel
        void cover(Rect box, Scissor scissor);  ///< the last call has filled this area
    };

    /// Removes what is hidden by covers, and combines each call with an earlier one that is painted the same way, unless it touches
    /// something drawn in between. No pixel changes.
    void bundle();

    std::vector<Corner> corners;
    std::vector<std::uint16_t> indices;
    std::vector<Pass> passes;  ///< in the order in which they are sent
};

/// The part of the renderer that talks to the graphics card.
class GraphicsCard {
public:
    static int send(const Recording& recording);  ///< returns the number of calls
    static Image readScreen();
};

unsigned linkProgram(std::string_view vertexSource, std::string_view fragmentSource);  ///< 0 if they don't compile

}  // namespace engine
