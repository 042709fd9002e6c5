#pragma once

namespace engine {

class Texture;

/// The next scene, or the same screen opened again, soon asks for most removed sheets, and decoding one can take longer than a
/// frame. So the graphics card keeps the last ones, within a budget.
class SpareTextures {
public:
    static void keep(Texture* texture);  ///< those that have been spare longest make room
    static void takeBack(Texture* texture);
    static void clear();
};

}  // namespace engine
