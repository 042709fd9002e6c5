#include "app/SoundDB.h"

#include "engine/core/Pending.h"

namespace DB {

const Struct::SoundData* SoundDB::find(int)
{
    PENDING("the content database");
    return nullptr;
}

std::vector<const Struct::SoundData*> SoundDB::all()
{
    PENDING("the content database");
    return {};
}

}  // namespace DB
