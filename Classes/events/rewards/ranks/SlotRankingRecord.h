#pragma once

#include "events/rewards/RankData.h"
#include "ui/Screen.h"

enum class RankingSlotType : std::int16_t { None = 0, User = 1, Record = 2, Reward = 3 };

/// A row of a rank event: the player's own standing, a ranked player or a tier of rewards. It keeps no reference to the record.
class SlotRankingRecord : public engine::Layout {
public:
    static constexpr engine::Size kSize{650, 84};

    static SlotRankingRecord* create() { return engine::make<SlotRankingRecord>(); }
    bool init() override;

    RankingSlotType getRankingSlotType() const { return type_; }
    void setData(const DB::Struct::Rank::UserData* standing);  ///< null if the player hasn't joined
    void setData(const DB::Struct::Rank::RecordData* record);
    void setData(const DB::Struct::Rank::RewardInfoData* tier);

private:
    void startAnew(RankingSlotType type);
    void addCell(const std::string& words, float left, float width, engine::AlignX align, std::string_view name);
    void setRank(int rank);
    void setRankScore(int score);

    RankingSlotType type_ = RankingSlotType::None;
    engine::Sprite* background_ = nullptr;
};
