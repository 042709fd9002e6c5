#pragma once

#include "tutorial/story/CartoonDB.h"
#include "ui/popups/PopupInterface.h"

/// The list of the story's cartoons. A tap plays one that has been reached; the first viewing is rewarded.
class PopupCartoon : public PopupInterface {
public:
    PopupCartoon() : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_option.plist", "res/dev/ui/cartoon/sheet_cartoon.plist"}}) {}

protected:
    void createUI() override;

private:
    struct Slot {
        DB::Struct::CartoonData* cartoon;
        engine::Widget* row;
        engine::Node* rewardMark;
    };

    void createCartoonSlot(engine::ListView* list, DB::Struct::CartoonData* cartoon);
    void setSlotUI();
    void cartoonShow(DB::Struct::CartoonData* cartoon);
    void cartoonRewardCollect(int contentId);

    std::vector<Slot> slots_;
};
