#pragma once

namespace engine {
class Node;
}

/// The pictures behind the boot's screens. Each fills its parent, whatever the size.
namespace Scenery {

void addBackdrop(engine::Node* parent);   ///< dark leather
void addLandscape(engine::Node* parent);  ///< the valley at dawn
void addTitle(engine::Node* parent);      ///< the valley, with the heroes and their foes under the game's name

}  // namespace Scenery
