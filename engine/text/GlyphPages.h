#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine {

class Typeface;

/// The pictures of glyphs, in textures that all labels share. They are white, multiplied by alpha; emojis keep their colours.
class GlyphPages {
public:
    struct Image {
        Texture* page = nullptr;  ///< null for glyphs without a picture, such as a space
        Rect texture;             ///< fractions of the page, from the top left
        Rect place;               ///< relative to the pen and the font size; y points up
        bool colored = false;     ///< has its own colours
    };

    static GlyphPages& getInstance();

    /// Glyphs are drawn in only a few sizes. Returns one of them, in pixels: the present one as long as it is sharp enough.
    static int chooseSize(float wanted, int present);

    const Image& get(const Typeface& face, unsigned glyph, int pixels, float outline = 0);  ///< outline relative to the font size
    int getGeneration() const { return generation_; }  ///< when it changes, older pictures will soon be gone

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
    Cells oldCells_;  ///< those of the previous pages; if still used, they are copied without drawing them again
    std::vector<Hold<Texture>> oldPages_;
    int shelfX_ = 0, shelfY_ = 0, shelfHeight_ = 0;
    int generation_ = 0;
    int firstFrame_ = 0;  ///< in which the current pages were begun
};

}  // namespace engine
