#pragma once

namespace DB::Struct {

/// Another look of a hero.
struct ItemSkinData {
    int Id = 0;
    int Grade = 1;
    int OwnedStatId = 0;
};

}  // namespace DB::Struct
