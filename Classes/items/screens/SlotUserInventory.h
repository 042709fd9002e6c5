#pragma once

#include "engine/core/Value.h"
#include "items/screens/ItemTile.h"
#include "ui/UpdateUIDelegate.h"

/// The tile of one thing that the player owns: a resource, a hero's stones or a piece of equipment. A tap opens its popup.
class SlotUserInventory : public ItemTile {
public:
    static constexpr engine::Size kSize{110, 110};

    static SlotUserInventory* create() { return engine::make<SlotUserInventory>(); }
    bool init() override;
    void onExit() override;

    /// A hero's category and id mean the hero's stones; for equipment, the id is the record's.
    void setData(int category, int id);
    void setData(const engine::ValueMap& data);  ///< "ItemCategory" and "ItemId"
    void reloadUI();
    void selectedSlot(bool selected);  ///< only the frame, for lists that fill it themselves

    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }  ///< gets the reports of the popups that the tile opens
    void confirmInvnetoryNotice() { setVisible(Custom::UI::NOTICE, false); }

    int getCategory() const { return category_; }
    void setCategory(int category) { category_ = category; }
    int getId() const { return id_; }
    void setId(int id) { id_ = id; }

private:
    void setResourceSlot();
    void setHeroStoneSlot();
    void setEquipmentSlot();
    void open();

    engine::Weak<UpdateUIDelegate> owner_;
    int category_ = 0;
    int id_ = 0;
};
