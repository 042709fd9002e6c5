/*
 * Draws one table row from one of three kinds of data. Each setData() first calls startAnew(),
 * which empties the row, and then places text cells at fixed offsets, so a slot can be filled
 * again at any time. Rank and score go through setRank() and setRankScore(), which keeps these
 * columns in line across the kinds.
 */
#include "events/rewards/ranks/SlotRankingRecord.h"

#include "items/data/UserResourceManager.h"
#include "net/V2HttpSession.h"
#include "shop/data/ShopAssistant.h"

using namespace engine;
using namespace DB::Struct::Rank;

namespace {

constexpr Size kBackground{640, 76};
constexpr int kLastMedal = 3;
constexpr Color kOwnRow{120, 120, 120};

const GameServer::V2HttpSession& session() { return *GameServer::V2HttpSession::getInstance(); }

}  // namespace

bool SlotRankingRecord::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSize);
    return true;
}

void SlotRankingRecord::startAnew(RankingSlotType type)
{
    type_ = type;
    removeAll();
    // The old background was removed with the other children, so the pointer has to be renewed
    // before setData() tints it.
    background_ = ui::addPicture(this, "res/dev/ui/popup/img/img_inbox_list_01.png", {.size = kBackground, .border = 20});
}

void SlotRankingRecord::setData(const UserData* standing)
{
    startAnew(RankingSlotType::User);
    addCell(session().getNickname(), 335, 175, AlignX::Right, "lbl_nickname");
    // This text and the one for a running event take the space of medal, rank and share, from 28
    // to 318. That is free because both cases return before those are drawn.
    if (!standing) return addCell(text("ui_0081_20"), 28, 290, AlignX::Left, "lbl_rank");

    setRankScore(standing->Quantity);
    if (standing->UserRank == 0) return addCell(text("ui_rank_running"), 28, 290, AlignX::Left, "lbl_rank");
    setRank(standing->UserRank);
    const EventGroupData* group = standing->Event ? standing->Event->UserGroup : nullptr;
    if (!group) return;
    // The share in percent: rank 5 of 200 gives 2.5. A rank at or beyond the count gives 100,
    // which also avoids dividing by a count of 0.
    const double share = standing->UserRank < group->UserCount ? 100.0 * standing->UserRank / group->UserCount : 100;
    addCell(text("data_0080_07", share), 205, 125, AlignX::Left, "lbl_rate");
}

void SlotRankingRecord::setData(const RecordData* record)
{
    startAnew(RankingSlotType::Record);
    if (record->UserId == session().getPID()) background_->setColor(kOwnRow);
    setRank(record->Ranks);
    addCell(record->Nickname, 200, 280, AlignX::Center, "lbl_nickname");
    setRankScore(record->Quantity);
}

void SlotRankingRecord::setData(const RewardInfoData* tier)
{
    startAnew(RankingSlotType::Reward);
    // A rate of 0 marks the tier for first place, which gets the rank and its medal. Other tiers
    // have only their text.
    if (tier->RankRate == 0) setRank(1);
    addCell(descriptText(tier->DetailsText), 200, 260, AlignX::Center, "lbl_rate");

    const auto items = ShopAssistant::getListPackageItem(tier->PackageGroupId);
    // Without items the row keeps its text but has no icon or amount. Otherwise just the first
    // item of the package is shown, with its amount in the score column.
    if (items.empty()) return;
    const std::string icon = UserResourceManager::getInstance()->getItemIconPath(items[0]->ItemCategory, items[0]->PackageItemId);
    ui::addPicture(this, Custom::resolvePicture(this, icon, Custom::Source::File),
                   {.fit = {50, 50}, .at = ui::at({515, kSize.height / 2})});
    setRankScore(items[0]->Quantity);
}

void SlotRankingRecord::addCell(const std::string& words, float left, float width, AlignX align, std::string_view name)
{
    ui::addText(
        this, words,
        {.size = 26, .area = {width, 44}, .align = align, .alignY = AlignY::Center, .at = ui::at(UIPoint::Left, {left, 0}), .name = name});
}

void SlotRankingRecord::setRank(int rank)
{
    addCell(text("data_0080_01", rank), 86, 110, AlignX::Left, "lbl_rank");
    // Pictures exist for ranks 1 to 3 only: rank 2 takes the one ending in "_02", rank 4 has just
    // its number.
    if (rank < 1 || rank > kLastMedal) return;
    ui::addPicture(this, format("res/dev/ui/menu/ranking/img/icon_menu_rank_%02d.png", rank),
                   {.fit = {56, 56}, .at = ui::at({50, kSize.height / 2}), .name = "img_medal"});
}

void SlotRankingRecord::setRankScore(int score) { addCell(std::to_string(score), 510, 110, AlignX::Right, "lbl_score"); }
