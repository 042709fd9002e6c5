#pragma once

namespace engine {
class Node;
}

// The bonuses that have raised a reward, in a row below the left corner of its box. A tap explains a badge.
// A bonus that the player doesn't have, or that is already shown, is left out.
void addFunctionBuffBadge(engine::Node* box, int functionType);
void addCollectBadge(engine::Node* box, int collectType);
