#pragma once

#include "hero/model/HeroData.h"
#include "items/screens/SlotGradeStat.h"
#include "ui/Screen.h"
#include "ui/widgets/CardSlot.h"

/// A card and, beside it, the grade, a description and a box about the stats: the common part of the popups about a kind of thing.
class ItemInfoPanel : public engine::Layout {
public:
    static ItemInfoPanel* create() { return engine::make<ItemInfoPanel>(); }
    bool init() override;

    void setCard(CardSlotType type, const engine::Payload& row);
    void setGrade(SlotGradeStat::Base base, int grade);
    void setTexts(const std::string& detailsKey);  ///< the key's text as the description, and the text of the key with "_01" in the box
    void setHero(const DB::Struct::Hero::BasicData& hero);  ///< everything; the box shows the hero's initial stats

private:
    void showStats(std::string_view names, std::string_view values);

    CardSlot* card_ = nullptr;
    SlotGradeStat* grade_ = nullptr;
    engine::Text* description_ = nullptr;
    engine::ScrollView* stats_ = nullptr;
};
