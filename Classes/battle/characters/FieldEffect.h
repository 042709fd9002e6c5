#pragma once

#include "foundation/FieldObject.h"

class CharObject;
namespace engine {
class Skeleton;
}

/// A pooled effect that plays one animation of a skeleton at a character's place. "Pooled" while free, "Spawn" while shown.
class FieldEffect : public FieldObject {
public:
    void reset() override;

protected:
    /// Returns null and stays free if the folder or the animation is missing.
    engine::Skeleton* play(const CharObject& target, std::string_view folder, std::string_view skin, std::string_view animation);

private:
    engine::Hold<engine::Skeleton> animation_;
};
