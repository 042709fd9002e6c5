#pragma once

#include "foundation/FloatsInteger.h"

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

/// The kinds of items, each with its own table.
enum class ItemType : std::int16_t { Artifact = 1, Equipment, Skin, PartyPassive };

inline constexpr int kEquipmentTypes = 4;    ///< a hero's slots, numbered from 1
inline constexpr int kEquipmentLimit = 300;  ///< pieces in a full bag

/// Equipment and artifacts share their records.
namespace DB::Struct::Item {

/// The common data of all pieces of one kind of equipment, or the data of an artifact.
struct BasicData {
    int ItemCategory = 0;
    int Id = 0;
    ::ItemType ItemType = ::ItemType::Equipment;
    int BuildUp = 1;  ///< of a new piece
    int BasicGrade = 0;
    int StatGroupGrouping = 0;
    int CombatRate = 0;
    int GradeMaximum = 0;
    std::string Name = {};
    std::string Icon = {};
    std::string InboxIcon = {};
    std::string DetailsText = {};

    // Only for equipment.
    int EquipmentType = 0;
    int ELType = -1;  ///< no element
    int ReqClass = 0;
    int SortNum = 0;
    int OwnedStatId = 0;
    int NextEquipmentId = 0;  ///< the kind that a grade-up turns it into

    // Only for artifacts.
    std::string DetailsNameText = {};
    std::string TypeColor = {};
};

/// One cost of a build-up level.
struct BuildData {
    int Id = 0;
    int EquipmentType = 0;
    int Grade = 0;
    int BuildUp = 0;  ///< the level that it pays for
    int Maximum = 0;
    int ItemCategory = 0;
    int CostItemId = 0;
    int Quantity = 0;
};

/// One cost of a grade.
struct UpgradeData {
    int Id = 0;
    int Grade = 0;  ///< the grade that it pays for
    int ReqBuildUp = 0;
    int ItemCategory = 0;
    int CostItemId = 0;
    int Quantity = 0;
};

/// One thing that an extraction yields, for each build-up level of the piece.
struct ExtractData {
    int Id = 0;
    int Grade = 0;
    int EquipmentType = 0;
    int ItemCategory = 0;
    int ItemId = 0;
    int Quantity = 0;
};

struct StatGroupingData {
    int Id = 0;
    int EquipmentId = 0;  ///< or an artifact's
    int Grade = 0;
    int StatGroupGrouping = 0;
};

struct ArtifactListCostData;
struct ArtifactCostData;
using ArtifactChangeData = ArtifactCostData;

/// An item that the player owns. It belongs to its table: code that waits for an answer keeps the Id.
struct UserData {
    int Id = 0;           ///< unique among the player's items
    int EquipmentId = 0;  ///< of its kind
    const Item::BasicData* BasicData = nullptr;
    bool IsOwned = false;
    int BuildUp = 0;
    int Grade = 0;
    int StatGroupGrouping = 0;
    FloatsInteger BattlePower = {};  ///< set by its stat container

    ::ItemType ItemType = ::ItemType::Equipment;
    int Quantity = 0;
    bool IsEquipped = false;  ///< set by the hero who wears it; for an artifact, it is in a slot
    int LinkHeroId = 0;
    int ListNo = 0;  ///< an artifact's slot
    int BuildMaximum = 0;
    int GradeMaximum = 0;
    const Item::ArtifactChangeData* ArtifactChangeData = nullptr;
    std::vector<const BuildData*> BuildDataList = {};      ///< the price of the next level
    std::vector<const UpgradeData*> UpgradeDataList = {};  ///< the price of the next grade
    std::vector<const ExtractData*> ExtractDataList = {};

    bool isWorn() const { return LinkHeroId != 0; }
    bool hasLevelsLeft() const { return BuildUp < BuildMaximum; }
    bool hasGradesLeft() const { return Grade < GradeMaximum; }
    bool isDueForGradeUp() const { return !hasLevelsLeft() && hasGradesLeft(); }
    int buildUpPercent() const  ///< 0 at level 1, rounded up; 100 if there are no other levels
    {
        const std::int64_t steps = BuildMaximum - std::int64_t(1), done = BuildUp - std::int64_t(1);
        return steps <= 0 ? 100 : int(std::clamp<std::int64_t>((done * 100 + steps - 1) / steps, 0, 100));
    }
    bool isBetterThan(const UserData& other) const { return Grade != other.Grade ? Grade > other.Grade : BuildUp > other.BuildUp; }
};

}  // namespace DB::Struct::Item
