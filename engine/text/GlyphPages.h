#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine {

class Typeface;

/// The images of glyphs, in textures that all labels share. White, multiplied by alpha; emojis keep their colours.
class GlyphPages {
public:
    struct Image {
        Texture* page = nullptr;  ///< null for what has no picture, such as a blank
        Rect texture;             ///< fractions of the page, from the top left
        Rect place;               ///< around the pen, in font sizes, y up
        bool colored = false;     ///< has colours of its own
    };

    static GlyphPages& getInstance();

    /// One of the few sizes in which glyphs are drawn, in pixels; stays with the present one while that is sharp enough.
    static int chooseSize(float wanted, int present);

    const Image& get(const Typeface& face, unsigned glyph, int pixels, float outline = 0);  ///< outline in font sizes
    int getGeneration() const { return generation_; }  ///< another one: images from before are on their way out

private:
    struct Key {
        int face = 0;
        unsigned glyph = 0;
        std::uint16_t pixels = 0;
        std::uint16_t outline = 0;  ///< in 64ths of a pixel
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        std::size_t operator()(const Key& key) const;
    };
    struct Cell {
        Image image;
        int x = 0, y = 0, width = 0, height = 0;
    };
    using Cells = std::unordered_map<Key, Cell, KeyHash>;

    void takeRoom(Cell& cell);
    void addPage();

    std::vector<Hold<Texture>> pages_;
    Cells cells_;
    Cells oldCells_;  ///< of the pages before: what is still used moves over without being drawn again
    std::vector<Hold<Texture>> oldPages_;
    int shelfX_ = 0, shelfY_ = 0, shelfHeight_ = 0;
    int generation_ = 0;
    int firstFrame_ = 0;  ///< in which the present pages were begun
};

}  // namespace engine
