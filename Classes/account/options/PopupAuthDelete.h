#pragma once

#include "account/StackedPopup.h"
#include "engine/ui/EditBox.h"

/// Deletes the account once the player has typed the confirmation, and then logs out.
class PopupAuthDelete : public StackedPopup, public engine::EditBoxDelegate {
public:
    PopupAuthDelete() : StackedPopup(440) {}

    void closeBack(bool close) override;  ///< closes the keyboard first

protected:
    void createUI() override;

private:
    void addInputText();
    void addButtons();
    void editingBegan(engine::EditBox* box) override;
    void editingEnded(engine::EditBox*) override { setButton(); }
    void setButton() { confirm_->setTouchEnabled(IsEnabledDelete()); }
    bool IsEnabledDelete() const;
    void deleteAuth();
    static void resetAuth();

    engine::EditBox* input_ = nullptr;
    CustomButton* confirm_ = nullptr;
};
