#pragma once

#include "foundation/FieldObject.h"

#include <string_view>

namespace engine {
class Skeleton;
}

/// An animation somewhere on the battle field. Nothing shows one yet: the burst under a finger belongs to UIScreenTouch.
class CommonObject : public FieldObject {
public:
    static CommonObject* create() { return engine::make<CommonObject>(); }

    void setAnimation(std::string_view folder);  ///< only the first call has an effect
    void spawn(engine::Vec2 position);
    void reset() override;

    int getKind() const { return kind_; }  ///< 10 to 13
    void setKind(int kind) { kind_ = kind; }

private:
    engine::Skeleton* animation_ = nullptr;
    int kind_ = 0;
};
