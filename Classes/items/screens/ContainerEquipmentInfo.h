#pragma once

#include "items/data/ItemData.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

class SlotGradeStat;

/// One piece of equipment in detail, with buttons to put it on, take it off, change or extract it.
class ContainerEquipmentInfo : public engine::Layout, ui::Parts {
public:
    static ContainerEquipmentInfo* create() { return engine::make<ContainerEquipmentInfo>(); }
    bool init() override;

    void setData(int recordId, int heroId);  ///< the hero whose screen it was opened from, or 0
    void reloadUI();

    /// Gets UpType::Select with "RecordId" when the piece was taken off, and UpType::Remove with "Id" and "Quantity" when it is gone.
    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }

private:
    using Piece = DB::Struct::Item::UserData;

    Piece* getPiece() const;
    void showButtons(const Piece& piece);
    void setEquipmentInfo(const Piece& piece);
    void setEquipmentStat(const Piece& piece);
    void setEquipmentQnty(const Piece& piece);

    void equip(Piece& piece);
    void unequip(Piece& piece);
    void askToExtract(Piece& piece);
    void extract();
    void change(Piece& piece);
    void report(UpType kind, engine::ValueMap data) const;

    int recordId_ = 0;
    int heroId_ = 0;
    engine::Weak<UpdateUIDelegate> owner_;
    SlotGradeStat* grade_ = nullptr;
};
