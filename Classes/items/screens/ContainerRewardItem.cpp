#include "items/screens/ContainerRewardItem.h"

#include "engine/ui/ScrollView.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/BonusBadges.h"
#include "items/screens/RewardItemSlot.h"

using namespace engine;

namespace {

constexpr Size kSize{450, 266};
constexpr Size kWidestRow{610, 165};  // five tiles
constexpr float kCutTile = 55;        // of a longer row, to show that it continues
constexpr float kNarrowestFrame = 466;
constexpr float kFrameRim = 22;
constexpr float kCellWidth = 110;
constexpr float kGap = 10;

}  // namespace

bool ContainerRewardItem::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    ui::place(loadLayout("res/dev/csb/popup/gain_reward/GainReward.csb", this), UIPoint::Center);
    writeText("lbl_heading", text("ui_reward_heading"));
    bind("scroll_view", row_);
    return true;
}

void ContainerRewardItem::showItemSlots(const RewardList& rewards)
{
    if (rewards.empty()) return;
    const float width = float(slots_.size() + rewards.entries().size()) * (kCellWidth + kGap) + kGap;
    const bool scrolls = width > kWidestRow.width;
    row_->setContentSize({scrolls ? kWidestRow.width - kCutTile : width, kWidestRow.height});
    part("img_frame")->setContentSize({std::max(row_->getContentSize().width + 2 * kFrameRim, kNarrowestFrame), kSize.height});
    row_->setInnerSize({width, kWidestRow.height});
    row_->setTouchEnabled(scrolls);  // otherwise a tap between the tiles would miss what is under it
    if (onTapOn) ui::onTap(row_, onTapOn, {.sound = ui::Sound::None, .inList = true});
    if (!slots_.empty()) row_->scrollToRight(0.4f);
    for (const auto& reward : rewards.entries()) addCell(reward);
}

void ContainerRewardItem::addCell(const RewardList::Entry& reward)
{
    Parts cell;
    Node* root = cell.loadLayout("res/dev/csb/popup/gain_reward/GainRewardItem.csb", row_);
    root->setPosition(kGap + float(slots_.size()) * (kCellWidth + kGap), 0);

    auto* slot = ui::add(cell.part("ph_item"), RewardItemSlot::create());
    slot->setName(format("reward_%d", reward.ItemId));
    slot->setButton("res/dev/ui/common/base/img/bg_reward_item.png");
    slot->showNewMark = true;
    slot->popupDepth = popupDepth_;
    slot->setData(reward);
    slot->setSwallowTouches(true);  // a tap that asks about an item doesn't close the list
    slot->onTapOn = onTapOn;
    slot->setPoint(Custom::UI::TEXT, UIPoint::BottomRight, {-0.08f, 0.02f});
    slot->actionRewardItemSlot();
    slots_.push_back(slot);
    shownCategories_.push_back(reward.ItemCategory);

    const std::string name = dbText(UserResourceManager::getInstance()->getItemViewData(reward.ItemCategory, reward.ItemId)->Name);
    cell.writeText("lbl_title", "")->setMarkedText(format("%s [#ffd66e]x%s[/]", name, RewardItemSlot::quantityText(reward)));
}

void ContainerRewardItem::setRewardPopupDepth(int depth)
{
    popupDepth_ = depth;
    for (auto* slot : slots_) slot->popupDepth = depth;
}

void ContainerRewardItem::showFunctionBuff(int functionType) { addFunctionBuffBadge(this, functionType); }

void ContainerRewardItem::showCollectBuff(int collectType) { addCollectBadge(this, collectType); }

void ContainerRewardItem::showCollectStatBuffs()
{
    for (const int category : shownCategories_) {
        if (const int type = UserResourceManager::getItemCollectType(category)) showCollectBuff(type);
    }
}
