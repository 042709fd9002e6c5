#pragma once

#include "engine/scene/Node.h"

/// A grade as a row of stars that half overlap; those after the fifth look different. Its position is its middle.
class GradeStars : public engine::Node {
public:
    static GradeStars* create() { return engine::make<GradeStars>(); }

    void setGrade(int grade);  ///< at least one star
};
