#pragma once

#include "items/data/ItemData.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

/// A hero's slot for one type of equipment. A tap opens the piece or, if the slot is empty, the list of those that fit.
class HeroEquipmentSlot : public CustomUI, private ui::Parts {
public:
    static HeroEquipmentSlot* create() { return engine::make<HeroEquipmentSlot>(); }
    bool init() override;

    // Take effect with the next setData().
    void setEquipmentType(int type) { type_ = type; }
    int getEquipmentType() const { return type_; }
    void setHeroID(int heroId) { heroId_ = heroId; }
    int getHeroID() const { return heroId_; }
    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }  ///< gets the popups' reports

    void setData(const DB::Struct::Item::UserData* item);  ///< null empties it; the item isn't kept
    bool setNoticeUI();                                    ///< marks it if something better is available; true if the mark has changed

private:
    void tapped();

    int type_ = 1;
    int heroId_ = 0;
    int recordId_ = 0;
    bool isMarked_ = false;
    engine::Weak<UpdateUIDelegate> owner_;
};
