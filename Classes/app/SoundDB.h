#pragma once

#include <string>
#include <vector>

namespace DB {

namespace Struct {

/// One effect of the sound table.
struct SoundData {
    int Id = 0;
    int TypeVocal = 0;
    std::string Sound;  ///< the file; for a voice a pattern that takes the code of the voice language
    std::string Etc;
    std::string Descript;

    bool isVoice() const { return TypeVocal == 1; }
};

}  // namespace Struct

/// The effects by the number that the game plays them by.
class SoundDB {
public:
    static const Struct::SoundData* find(int id);
    static std::vector<const Struct::SoundData*> all();
};

}  // namespace DB
