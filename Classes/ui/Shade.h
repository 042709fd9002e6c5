#pragma once

namespace engine {
class Layout;
class Node;
}  // namespace engine

namespace ui {

/// Whatever darkens the whole play area says so: on a longer or wider screen, the bands around it get as dark.
void addShade(engine::Layout* box);                 ///< by its background
void addShade(engine::Node* veil, float darkness);  ///< of that strength when it has faded in

float getDarkness();  ///< by all that is shown at this moment, 0 to 1

}  // namespace ui
