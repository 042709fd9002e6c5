#pragma once

#include "hero/model/HeroData.h"
#include "items/data/ItemData.h"
#include "items/data/Payment.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/UIAnimPanel.h"

class PLoadingBar;

/// The lower half of the grade-up popup: what the next step costs and, for equipment, its level's progress.
class ContainerGradeupReqItem : public UIAnimPanel {
public:
    static ContainerGradeupReqItem* create() { return engine::make<ContainerGradeupReqItem>(); }
    bool init() override;

    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }  ///< gets the copy chosen from the list
    void setData(const DB::Struct::Hero::UserData& hero);
    void setData(const DB::Struct::Item::UserData& piece, int materialId);
    void playGradeupAnimation(std::string_view name) { playAnimation(name, false); }

private:
    void showPrice(const Price& price);
    void showMaterial(const DB::Struct::Item::UserData& piece, int materialId);
    void setItemBuildGuageBar(const DB::Struct::Item::UserData& piece);

    engine::Weak<UpdateUIDelegate> owner_;
    engine::Node* slots_ = nullptr;
    PLoadingBar* gauge_ = nullptr;
};
