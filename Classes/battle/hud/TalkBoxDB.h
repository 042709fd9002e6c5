#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"

namespace DB {

namespace Struct {

struct TalkBoxData {
    int Id = 0;
    int PlayType = 0;      ///< 0 is the first zone
    std::string TextJson;  ///< its lines are this key with "_0001" up to TextLimit
    int TextLimit = 0;
    int TextRand = 0;  ///< seconds by which a pause may be longer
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
