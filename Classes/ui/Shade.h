#pragma once

namespace engine {
class Layout;
class Node;
}  // namespace engine

namespace ui {

/// Anything that darkens the whole play area registers here, so that the bands around it on longer or wider screens get equally dark.
void addShade(engine::Layout* box);                 ///< as dark as its background
void addShade(engine::Node* veil, float darkness);  ///< that dark when it has faded in

float getDarkness();  ///< from everything that is visible at this moment, 0 to 1

}  // namespace ui
