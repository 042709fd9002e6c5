#pragma once

#include "items/data/Payment.h"
#include "smith/craft/CraftData.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"

class SlotReqItem;

/// The ways to pay for a craft. A tap on one shows its price for 1, 3 or 10 pieces, and the button that orders them.
class ContainerBlackSmithReqItem : public engine::Layout {
public:
    static ContainerBlackSmithReqItem* create() { return engine::make<ContainerBlackSmithReqItem>(); }
    bool init() override;

    /// Receives UpType::Make after a craft, with the row of the level at which it was made.
    void setUpdateUIDelegate(UpdateUIDelegate* owner) { owner_ = owner; }
    void setData(const DB::Struct::Craft::UserData& record);
    void reloadUI();

    int getSelectedReqItem() const { return selected_; }
    void setSelectedReqItem(int itemId);  ///< 0 for none
    int getBlackSmithTicketCount() const;
    int getDefaultMakeCount() const;  ///< as many as the tickets allow, once they are selected

private:
    Price shownItems() const;
    void showSlots(const Price& items);
    void cycleMakeCount();
    void craftCreate();

    engine::Weak<UpdateUIDelegate> owner_;
    const DB::Struct::Craft::UserData* record_ = nullptr;
    int selected_ = 0;
    int makeCount_ = 1;

    engine::Node* slots_ = nullptr;
    engine::Text* prompt_ = nullptr;
    engine::Text* rubyInfo_ = nullptr;
    CustomButton* makeButton_ = nullptr;
    CustomButton* countButton_ = nullptr;
};
