#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

struct TalkBoxData {
    int Id = 0;
    int PlayType = 0;      ///< 0 is for the first zones
    std::string TextJson;  ///< the keys of its lines are this with "_0001" up to TextLimit
    int TextLimit = 0;
    int TextRand = 0;  ///< maximum seconds added to a pause at random
};

}  // namespace Struct

/// The wisp's sets of lines, one for each kind of play.
class TalkBoxDB : public UnitData {
public:
    static constexpr Type kType = TalkBox;

    TalkBoxDB();
    void clear() override { sets_.clear(); }

    const Struct::TalkBoxData* find(int playType) const { return sets_.find(playType); }

private:
    void load(const TSqliteConnection& connection) override;

    Rows<Struct::TalkBoxData, &Struct::TalkBoxData::PlayType> sets_;
};

}  // namespace DB
