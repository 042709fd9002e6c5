#pragma once

#include "events/rewards/ranks/SlotRankingRecord.h"
#include "ui/popups/PopupInterface.h"
#include "ui/widgets/ListEnd.h"

/// The rank events, each on its own tab: the ranking of the player's group or the rewards, with the player's own standing below.
class PopupRanking : public PopupInterface {
public:
    PopupRanking();
    static PopupRanking* create() { return engine::make<PopupRanking>(); }

protected:
    void createUI() override;
    void setAction() override {}  ///< it appears once the first list has arrived

private:
    void createRankingListView(engine::Node* frame);
    void createRankingGroup(engine::Node* frame);
    void createButtons(engine::Node* frame);

    void select(const DB::Struct::Rank::EventData* event, RankingSlotType list = RankingSlotType::Record);
    void setRankingListView();
    void setNextRankingRecordSlot();
    void setUserRankingSlot();
    auto whenListed(bool isFirstPage);
    int groupNo() const;

    const DB::Struct::Rank::EventData* event_ = nullptr;
    RankingSlotType listType_ = RankingSlotType::Record;
    ui::Pages pages_;

    engine::ListView* list_ = nullptr;
    std::vector<CustomButton*> tabs_;
    engine::Text* hint_ = nullptr;
    SlotRankingRecord* ownRow_ = nullptr;
    CustomButton* joinButton_ = nullptr;
    CustomButton* collectButton_ = nullptr;
    CustomButton* typeButton_ = nullptr;
};
