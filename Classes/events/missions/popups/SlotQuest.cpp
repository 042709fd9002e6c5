/*
 * Draws one daily quest or achievement and asks QuestController for its reward. setData() binds
 * the row to a record owned elsewhere, and setUI() turns that record into one of three looks:
 * taken, done or still in progress.
 */
#include "events/missions/popups/SlotQuest.h"

#include "events/missions/QuestController.h"

using namespace engine;

namespace {

constexpr Size kButton{150, 76};

}  // namespace

SlotQuest* SlotQuest::create(Size size)
{
    auto* row = make<SlotQuest>();
    row->setContentSize(size);
    row->createUI();
    return row;
}

void SlotQuest::createUI()
{
    const Size size = getContentSize();
    background_ = ui::addPicture(this, "res/dev/ui/menu/quest/img/img_bg_quest_03.png", {.size = size, .border = 20});
    emblem_ = {this, ui::atShare(UIPoint::Left, {0.02f, 0})};
    // In a row 611 wide the title ends near 434 and the button begins near 443, so a wider title
    // would run into the button.
    title_ =
        ui::addText(this, "", {.size = 25, .area = {size.width * 0.48f, 62}, .align = AlignX::Center, .at = ui::atShare({0.47f, 0.68f})});
    bar_ = goalUI::addBar(this, {size.width * 0.47f, 32}, ui::atShare({0.47f, 0.3f}));
    button_ = goalUI::addCollectButton(this, kButton, ui::atShare(UIPoint::Right, {-0.03f, 0}), [this] { reward(); });
}

// The quest must not be null and must stay valid as long as the row does. create() has to have
// run, since the button is renamed here.
void SlotQuest::setData(DB::Struct::QuestData* quest)
{
    quest_ = quest;
    button_->setName(format("btn_quest_%d", quest->Id));
    setUI();
}

void SlotQuest::setUI()
{
    const auto& quest = *quest_;
    title_->setString(dbText(quest.QuestName, quest.GoalQuantity));
    emblem_.show(quest.Icon, quest.isDaily() ? "" : text("data_0001", quest.Difficulty));

    // Tested first, because a rewarded quest may also count as done and would otherwise offer its
    // reward again.
    if (quest.rewarded) {
        background_->setColor(goalUI::kTakenTint);
        goalUI::showFinished(bar_);
        return goalUI::showTaken(button_);
    }
    background_->setColor(quest.isDone() ? engine::Color::white : goalUI::kWaitingTint);
    goalUI::showProgress(bar_, quest.userCount, quest.GoalQuantity);
    goalUI::showReward(button_, quest.ItemCategory, quest.RewardItemId, quest.RewardQuantity, quest.isDone());
}

// After a success, the popup has already replaced its rows.
void SlotQuest::reward()
{
    // setUI() therefore matters for an answer that leaves this row in place. waitFor() is given
    // the row as owner because a refresh of the popup removes it.
    QuestController::getInstance()->reward(quest_->contentType, quest_, ui::waitFor(this, [this](DB::Struct::QuestData*) { setUI(); }));
}
