#pragma once

#include "hero/model/HeroData.h"
#include "items/data/ItemData.h"
#include "ui/popups/ReportingPopup.h"

class ContainerBuildup;
class ContainerGradeup;
class ContainerGradeupReqItem;

/// Raises a hero's grade, or a piece's level and, at its top level, its grade. Its map holds "ItemCategory" and the "Id" of the hero
/// or the piece. It stays open, and sends UpType::GradeUp with the hero's record or a map with "RecordId", and UpType::BuildUp
/// with "RecordId" and "ConsumeEquipmentRecordId".
class PopupGradeup : public ReportingPopup, public UpdateUIDelegate {
public:
    PopupGradeup();

    void updateUI(UpType kind, const engine::Payload& chosenMaterial) override;

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    using Hero = DB::Struct::Hero::UserData;
    using Piece = DB::Struct::Item::UserData;

    Piece* findPiece() const;
    void chooseDefaultMaterial();

    void reloadUI();
    void showHero(const Hero& hero);
    void showPiece(const Piece& piece);
    void setButton(const std::string& caption, const std::string& obstacle);

    void act();
    void gradeupHero(const Hero& hero);
    void buildupItem();
    void gradeupItem();
    void showFailure();

    int heroId_ = 0;
    int recordId_ = 0;
    int materialId_ = 0;
    ContainerGradeup* gradeup_ = nullptr;
    ContainerBuildup* buildup_ = nullptr;
    ContainerGradeupReqItem* materials_ = nullptr;
    CustomButton* button_ = nullptr;
};
