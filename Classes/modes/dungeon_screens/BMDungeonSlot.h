#pragma once

#include "menu/MenuDelegates.h"
#include "modes/dungeon/ModeData.h"
#include "ui/widgets/CustomUI.h"

class PLoadingBar;

/// The card of a dungeon. A tap passes its level to the screen.
class BMDungeonSlot : public CustomUI {
public:
    static constexpr engine::Size kCardSize{168, 232};

    static BMDungeonSlot* create(SelectDelegate* screen);

    void setDungeonSlot(const DB::Struct::Renew::BossModeData* group);
    void setDungeonSlot(const DB::Struct::Renew::DailyModeData* level);
    /// Places itself in its parent. Before the pick, the cards are shuffled and dealt, starting from the places given by their tags.
    void setDungeonSlot(const DB::Struct::Renew::TreasureModeData* dungeon);
    void setSelected(bool selected);

private:
    void createLook(std::string_view frame, std::string_view picture);
    void createTreasureLook();
    void showPick(const DB::Struct::Renew::TreasureModeData& dungeon);
    void shuffle(int groupSlot);
    void turn(bool faceUp, int shade);
    engine::Vec2 getPlace(int index) const;

    engine::Weak<SelectDelegate> screen_;
    engine::Payload record_;
    engine::Sprite* picture_ = nullptr;
    engine::Sprite* selection_ = nullptr;

    // Only on a treasure card.
    engine::Sprite* back_ = nullptr;
    engine::Text* name_ = nullptr;
    PLoadingBar* level_ = nullptr;
};
