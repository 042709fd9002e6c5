#pragma once

#include "account/StackedPopup.h"

class SlotTerms;

/// Asks the player to accept the service's documents. It closes when every row is ticked; the only other button quits the game.
class PopupBasicTerms : public StackedPopup {
public:
    PopupBasicTerms();

    void onAgree(Done agreed) { agreed_ = std::move(agreed); }  ///< instead of closing
    void closeBack(bool) override {}

protected:
    void createUI() override;
    void setAction() override;

private:
    void checkTerms();

    Done agreed_;
    std::vector<SlotTerms*> rows_;
};
