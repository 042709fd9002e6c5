#pragma once

namespace engine {

class Texture;

/// Most removed sheets are soon needed again, by the next scene or when the same screen opens again, and decoding one can take longer than
/// a frame. So the graphics card keeps the latest ones, within a budget.
class SpareTextures {
public:
    static void keep(Texture* texture);  ///< the oldest ones are dropped to make room
    static void takeBack(Texture* texture);
    static void clear();
};

}  // namespace engine
