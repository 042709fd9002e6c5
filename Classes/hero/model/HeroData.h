#pragma once

namespace DB::Struct::Hero {

/// One row of the hero table.
struct BasicData {
    int BasicGrade = 0;
};

}  // namespace DB::Struct::Hero
