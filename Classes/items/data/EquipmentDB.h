#pragma once

#include "data/Rows.h"
#include "data/UnitData.h"
#include "items/data/ItemData.h"

#include <map>

namespace DB {

/// The kinds of equipment, and the pieces that the player owns. A piece keeps its address until it is used up, extracted or dropped by a
/// sync; by then, its hero no longer refers to it.
class EquipmentDB : public UnitData {
public:
    static constexpr Type kType = Equipment;

    using Piece = Struct::Item::UserData;
    using Pieces = std::vector<Piece*>;
    using PieceDone = engine::Callback<void(Piece*)>;  ///< null if it wasn't done
    using CodeDone = engine::Callback<void(int code)>;

    EquipmentDB();
    void clear() override;

    const Struct::Item::BasicData* findKind(int equipmentId) const { return kinds_.find(equipmentId); }
    int getStatGroupGrouping(int equipmentId, int grade) const;

    Piece* getUserItemData(int recordId);
    Pieces all();  ///< the highest grade first
    Pieces ofType(int equipmentType);
    int count() const { return int(pieces_.size()); }
    int countOfType(int equipmentType) { return int(ofType(equipmentType).size()); }
    Piece* getAutoEquipItem(int equipmentType, int heroClass);  ///< the best one that nobody wears
    Pieces getAutoEquipItems(int heroClass);                    ///< the best one of each type

    Piece* itemAdd(int recordId, int equipmentId);  ///< null if the record exists or the kind is unknown
    void syncItemList(const engine::json::Value& list);

    // Through the server (EquipmentActions.cpp). The calling hero then updates who wears what.
    void itemEquip(int recordId, int heroId, PieceDone done);
    void itemUnEquip(int recordId, PieceDone done);
    void itemEquipAll(CodeDone done);  ///< the pieces in the facade's change map
    void itemBuildUp(int recordId, int materialId, PieceDone done);
    void itemUpgrade(int recordId, PieceDone done);
    void itemExtract(int recordId, CodeDone done);
    void itemExtractAll(CodeDone done);                      ///< the pieces in the facade's list
    void itemAutoBuildup(int equipmentType, CodeDone done);  ///< afterwards the facade's target map holds the raised pieces

private:
    void load(const TSqliteConnection& connection) override;
    void syncAutoItemUpgradeList(const engine::json::Value& list);

    void setKind(Piece& piece, const Struct::Item::BasicData& kind, int grade, int buildUp);
    void setBuildUp(Piece& piece, int buildUp);
    void remove(int recordId);
    void useUp(int recordId);

    // As operations by name. Those with a result code pass on its address, or null for success.
    void addByName(int recordId, int equipmentId, PieceDone done) { done(itemAdd(recordId, equipmentId)); }
    void equipAllByName(RowCallback done);
    void extractByName(int recordId, RowCallback done);
    void extractAllByName(RowCallback done);
    void autoBuildupByName(int equipmentType, RowCallback done);
    void syncItemData(const engine::json::Value&) {}  ///< does nothing: the operation that sent the request changes the piece

    Rows<Struct::Item::BasicData> kinds_;
    Rows<Struct::Item::BuildData> buildUps_;
    Rows<Struct::Item::UpgradeData> upgrades_;
    Rows<Struct::Item::ExtractData> yields_;
    std::map<std::pair<int, int>, int> groupings_;  ///< by kind and grade
    std::map<int, Piece> pieces_;
    bool isFirstSync_ = true;
};

}  // namespace DB
