#pragma once

#include "engine/scene/Node.h"

/// A grade as a row of stars, each half over the one before; those past the fifth look different. It stands on its own middle.
class GradeStars : public engine::Node {
public:
    static GradeStars* create() { return engine::make<GradeStars>(); }

    void setGrade(int grade);  ///< at least one star
};
