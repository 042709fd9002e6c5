#pragma once

#include "items/data/ItemData.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

/// What a hero wears of one type of equipment. A tap opens the piece, or for an empty slot the list of those that fit.
class HeroEquipmentSlot : public CustomUI, private ui::Parts {
public:
    static HeroEquipmentSlot* create() { return engine::make<HeroEquipmentSlot>(); }
    bool init() override;

    // For the next data.
    void setEquipmentType(int type) { type_ = type; }
    int getEquipmentType() const { return type_; }
    void setHeroID(int heroId) { heroId_ = heroId; }
    int getHeroID() const { return heroId_; }
    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }  ///< hears from the popups

    void setData(const DB::Struct::Item::UserData* item);  ///< null empties it; read within the call
    bool setNoticeUI();                                    ///< marks it while something better is to be had; true when that has changed

private:
    void tapped();

    int type_ = 1;
    int heroId_ = 0;
    int recordId_ = 0;
    bool isMarked_ = false;
    engine::Weak<UpdateUIDelegate> owner_;
};
