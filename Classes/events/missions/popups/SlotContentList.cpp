/*
 * Draws one milestone of the adventure pass with its normal and its VIP reward. create() builds
 * the widgets, setData() keeps a pointer to the milestone, and reloadUI() reads that record and
 * the highest zone afresh. A tap goes through reward() to AdventureManager, whose answer redraws
 * the row from the same record.
 */
#include "events/missions/popups/SlotContentList.h"

#include "battle/stage/StageController.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

constexpr Size kButton{120, 70};

// A quantity of 0 means that this track has no reward, and its button disappears. A taken reward
// is shown as taken whether or not the milestone is open.
void showTrack(CustomButton* button, int category, int itemId, int quantity, bool isTaken, bool isOpen)
{
    button->setVisible(quantity != 0);
    if (quantity != 0) isTaken ? goalUI::showTaken(button) : goalUI::showReward(button, category, itemId, quantity, isOpen);
}

}  // namespace

SlotContentList* SlotContentList::create(Size size)
{
    auto* row = make<SlotContentList>();
    // The size comes before createUI(), which gives it to the background.
    row->setContentSize(size);
    row->createUI();
    return row;
}

void SlotContentList::createUI()
{
    background_ = ui::addPicture(this, "res/dev/ui/menu/quest/img/img_bg_quest_03.png", {.size = getContentSize(), .border = 20});
    emblem_ = {this, ui::atShare(UIPoint::Left, {0.02f, 0})};
    title_ = ui::addText(this, "", {.size = 25, .area = {210, 60}, .align = AlignX::Center, .at = ui::atShare({0.38f, 0.7f})});
    bar_ = goalUI::addBar(this, {210, 40}, ui::atShare({0.38f, 0.1f}, {0.5f, 0}));
    // The two buttons are 140 - 14 = 126 apart and 120 wide, which leaves a gap of 6.
    normalButton_ = goalUI::addCollectButton(this, kButton, ui::at(UIPoint::Right, {-kButton.width - 20, 0}),
                                             [this] { reward(AdventureType::Normal); });
    vipButton_ = goalUI::addCollectButton(this, kButton, ui::at(UIPoint::Right, {-14, 0}), [this] { reward(AdventureType::Vip); });
    vipButton_->setName("btn_collect_vip");
}

// Null leaves the row as it was. The record is not copied, so it must outlive the row.
void SlotContentList::setData(const DB::Struct::ContentData* content)
{
    if (!content) return;
    content_ = content;
    reloadUI();
}

// Needs a record from setData(), as content_ is used unchecked.
void SlotContentList::reloadUI()
{
    const auto& content = *content_;
    const int highestZone = StageController::getInstance()->getHighZoneNum();
    const bool isReached = highestZone >= content.Zone;

    title_->setString(dbText(content.ContentName));
    emblem_.show(content.Icon, std::to_string(content.Zone - 1));
    // Counts zones beaten, one less than the zone reached. For Zone 11, a player whose highest
    // zone is 8 sees 7 of 10; at 11 the bar is full and isReached is true.
    goalUI::showProgress(bar_, highestZone - 1, content.Zone - 1);
    background_->setColor(content.isRewarded ? goalUI::kTakenTint : goalUI::kWaitingTint);
    showTrack(normalButton_, content.ItemCategory, content.RewardItemId, content.Quantity, content.isRewarded, isReached);
    showTrack(vipButton_, content.VIPItemCategory, content.VIPRewardItemId, content.VIPRewardQuantity, content.isVipRewarded, isReached);
}

void SlotContentList::reward(AdventureType track)
{
    // The row is held weakly and no owner is given to waitFor(), because the reward popup does not
    // depend on the row. Only the redraw needs it to be alive.
    const auto answered = [self = Weak<SlotContentList>(this)](const AdventureManager::Milestone* rewarded, const OwedRewards& paid) {
        if (rewarded && self) self->reloadUI();
        PopupCreator::createRewardPopup(paid.take());
    };
    if (content_) AdventureManager::getInstance()->rewardAdventure(track, content_->ContentNo, ui::waitFor(nullptr, answered));
}
