#pragma once

namespace engine {
class Node;
}

// What has raised a reward, in a row below the left corner of its box. A tap explains a badge.
// One for a bonus that the player doesn't have, or that is shown already, is left out.
void addFunctionBuffBadge(engine::Node* box, int functionType);
void addCollectBadge(engine::Node* box, int collectType);
