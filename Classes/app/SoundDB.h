#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

/// One effect of the sound table.
struct SoundData {
    int Id = 0;
    int TypeVocal = 0;
    std::string Sound;  ///< the file; for a voice, a pattern for the code of the voice language
    std::string Etc;
    std::string Descript;

    bool isVoice() const { return TypeVocal == 1; }
};

}  // namespace Struct

/// The effects, by the number with which the game plays them.
class SoundDB : public UnitData {
public:
    static constexpr Type kType = Sound;

    SoundDB();
    void clear() override { sounds_.clear(); }

    const Struct::SoundData* find(int id) const { return sounds_.find(id); }
    std::vector<Struct::SoundData*> all() { return sounds_.all(); }

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::SoundData> sounds_;
};

}  // namespace DB
