#pragma once

#include "foundation/FieldObject.h"

class CharObject;
namespace engine {
class Skeleton;
}

/// A pooled effect that plays one animation of a skeleton where a character stands. Free as "Pooled", "Spawn" while it shows.
class FieldEffect : public FieldObject {
public:
    void reset() override;

protected:
    /// Null, and still free, when the folder or the animation is missing.
    engine::Skeleton* play(const CharObject& target, std::string_view folder, std::string_view skin, std::string_view animation);

private:
    engine::Hold<engine::Skeleton> animation_;
};
