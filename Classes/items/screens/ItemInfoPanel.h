#pragma once

#include "items/screens/SlotGradeStat.h"
#include "ui/Screen.h"
#include "ui/widgets/CardSlot.h"

/// A card, and beside it the grade, a description and a box about the stats: what the popups about a kind of thing have in common.
class ItemInfoPanel : public engine::Layout {
public:
    static ItemInfoPanel* create() { return engine::make<ItemInfoPanel>(); }
    bool init() override;

    void setCard(CardSlotType type, const engine::Payload& row);
    void setGrade(SlotGradeStat::Base base, int grade);
    /// The key's description, and that of the key with "_01" in the box: alone, or as the values beside the names.
    void setTexts(const std::string& detailsKey, std::string_view statNames = {});

private:
    CardSlot* card_ = nullptr;
    SlotGradeStat* grade_ = nullptr;
    engine::Text* description_ = nullptr;
    engine::ScrollView* stats_ = nullptr;
};
