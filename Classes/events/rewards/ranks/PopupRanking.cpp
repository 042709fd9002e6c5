/*
 * Shows one rank event at a time and loads its rows page by page. createUI() builds the widgets
 * and asks RankController for the standings; the answer selects the first event, and the popup
 * appears when that event's first page arrives or a request fails. Tabs, buttons and the daily
 * refresh lead back to select(), which reloads the list and the player's own part from event_ and
 * listType_. Those two members are the whole selection, so later callbacks read them instead of
 * keeping copies.
 */
#include "events/rewards/ranks/PopupRanking.h"

#include "engine/ui/ListView.h"
#include "events/rewards/RankController.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupRanking> popupClass("PopupRanking");

constexpr Size kFrame{700, 1080};
constexpr Size kListBox{664, 650};
constexpr float kTabGap = 14;
constexpr Size kTab{260, 64};
constexpr std::string_view kChosenTab = "res/dev/ui/common/button/img/img_btn_toggle_big_01.png";
constexpr std::string_view kOtherTab = "res/dev/ui/common/button/img/img_btn_toggle_big_02.png";

RankController& ranks() { return *RankController::getInstance(); }

}  // namespace

PopupRanking::PopupRanking()
    : PopupInterface({.sheets = {"res/dev/ui/menu/sheet_menu_ranking.plist", "res/dev/ui/menu/sheet_menu_basic.plist"},
                      .dimming = 0.75f,
                      .backgroundCloses = false,
                      .box = kFrame})
{
}

void PopupRanking::createUI()
{
    Node* frame = getBox();
    ui::place(frame, ui::at(UIPoint::Center, {0, -6}));
    reloadBasicPopupUI(text("ui_0081"), 32);
    ui::addPicture(getTitlePlate(), "res/dev/ui/common/icon/img/icon_ranking_01.png", {.at = ui::at(UIPoint::Left, {24, 6})});
    createCloseButton2()->setName("btn_close");
    createRankingGroup(frame);
    createRankingListView(frame);
    createButtons(frame);
    // No event is selected yet, so this hides the player's row and all three buttons until the
    // standings arrive. It needs the widgets from the calls above.
    setUserRankingSlot();

    // The popup has no entrance of its own, so a failed request must show it too, or it would stay
    // invisible.
    const auto showAnyway = ifAlive(this, [this] { show(ShowPopupType::InOut); });
    const auto begin = [this](const RankController::Standings&) {
        const auto events = ranks().getRankEventList();
        // With no event there is no list to wait for, so the popup has to be shown here.
        if (events.empty()) return show(ShowPopupType::InOut);
        select(events.front());
    };
    ranks().callbackRankingInitialize(ui::waitFor(this, begin, showAnyway));
    // Before the first selection there is nothing to refresh. Later the chosen tab and kind of
    // list are kept.
    ui::onNewDay(this, [this] {
        if (event_) select(event_, listType_);
    });
}

void PopupRanking::createRankingGroup(Node* frame)
{
    const auto events = ranks().getRankEventList();
    // There is one gap fewer than there are tabs: two take 2 * 274 - 14 = 534, while three would
    // need 808 and are cut to 664, so the strip scrolls. Without events the result is -14, which
    // the next line raises to 0.
    const float width = std::min(kListBox.width, float(events.size()) * (kTab.width + kTabGap) - kTabGap);
    auto* strip = ui::addList(frame, {std::max(width, 0.f), kTab.height},
                              {.sideways = true, .gap = kTabGap, .bounce = false, .at = ui::at(UIPoint::TopCenter, {0, -88})});
    for (const auto* event : events) {
        auto* tab = ui::addButton(strip,
                                  {.picture = kOtherTab,
                                   .caption = dbText(event->RankTitle),
                                   .fontSize = 24,
                                   .size = kTab,
                                   .tap = {.inList = true},
                                   .name = format("tab_%d", event->Id)},
                                  [this, event] {
                                      // A tap on the chosen tab is ignored and doesn't reload its
                                      // list. Another tab starts with the records, the default of
                                      // select().
                                      if (event != event_) select(event);
                                  });
        // select() finds the chosen tab by this tag.
        tab->setTag(event->Id);
        tabs_.push_back(tab);
    }
}

void PopupRanking::createRankingListView(Node* frame)
{
    auto* box = ui::addPicture(frame, "res/dev/ui/menu/basic/img/img_bg_menu_box_18.png",
                               {.size = kListBox, .border = 0, .at = ui::at(UIPoint::TopCenter, {0, -152})});
    list_ = ui::addList(box, {SlotRankingRecord::kSize.width, kListBox.height - 20}, {.name = "list_ranks"});
    ui::onEndReached(list_, [this] { setNextRankingRecordSlot(); });
    hint_ = ui::addText(frame, "",
                        {.size = 20,
                         .color = ui::kCream,
                         .area = {630, 56},
                         .align = AlignX::Center,
                         .alignY = AlignY::Center,
                         .at = ui::at(UIPoint::BottomCenter, {0, 218})});
}

void PopupRanking::createButtons(Node* frame)
{
    ownRow_ = ui::add(frame, SlotRankingRecord::create(), ui::at(UIPoint::BottomCenter, {0, 130}));
    ownRow_->setName("own_row");

    // event_ is read again when the answer arrives, so a tab chosen in the meantime stays
    // selected. The button is visible only with an event, which makes the access to its Id valid.
    const auto join = [this] { ranks().joinRankEvent(event_->Id, ui::waitFor(this, [this](auto*) { select(event_); })); };
    joinButton_ = ui::addButton(
        frame,
        {.look = ButtonLook::Yellow + ButtonLook::Big, .caption = text("ui_rank_join"), .at = ui::at({350, 124}), .name = "btn_join"},
        join);

    const auto enterNextRace = [this](const RankController::Standings&) { select(event_, listType_); };
    // Two requests in a row: the reward first, and only if a standing comes back, the standings
    // again. The list is then reloaded without changing its kind. A null standing leaves
    // everything as it is.
    const auto collect = [this, enterNextRace] {
        ranks().doUserRankReward(event_->Id, ui::waitFor(this, [this, enterNextRace](auto* standing) {
                                     if (standing) ranks().callbackRankingInitialize(ui::waitFor(this, enterNextRace));
                                 }));
    };
    collectButton_ = ui::addButton(frame,
                                   {.look = ButtonLook::Green + ButtonLook::Big,
                                    .caption = text("ui_0074"),
                                    .tap = {.sound = ui::Sound::Receive},
                                    .at = ui::at({490, 78}),
                                    .name = "btn_collect"},
                                   collect);
    ui::onDisabledTap(collectButton_, [] { SimpleNotification::showNoti(text("ui_0081_09")); });

    const auto toggle = [this] {
        select(event_, listType_ == RankingSlotType::Record ? RankingSlotType::Reward : RankingSlotType::Record);
    };
    typeButton_ = ui::addButton(
        frame,
        {.look = ButtonLook::Yellow + ButtonLook::Big, .sort = CustomButton::SortUI::MIDDLE, .at = ui::at({210, 78}), .name = "btn_type"},
        toggle);
}

void PopupRanking::select(const DB::Struct::Rank::EventData* event, RankingSlotType list)
{
    event_ = event;
    listType_ = list;
    for (CustomButton* tab : tabs_) {
        tab->initButtonTexture(tab->getTag() == event->Id ? kChosenTab : kOtherTab);
        // Set after the texture, so that a tab keeps its size whichever picture it gets.
        tab->setContentSize(kTab);
    }
    setRankingListView();
    setUserRankingSlot();
}

// Needs a selected event. A player who hasn't joined has no group and is shown the records of
// group 1.
int PopupRanking::groupNo() const
{
    const auto* standing = ranks().getUserRankEventData(event_->Id);
    return standing ? standing->GroupNo : 1;
}

// Makes the callback for one page of either list; the type of the rows picks the matching
// setData() of the slot. Its return type is deduced, so the definition must stay above the methods
// that call it.
auto PopupRanking::whenListed(bool isFirstPage)
{
    const auto append = [this, isFirstPage](const auto& rows) {
        // The count before adding is the index of the first new row: with 50 rows listed, the new
        // ones start at 50.
        const int firstNew = list_->getCount();
        for (const auto* row : rows) ui::add(list_, SlotRankingRecord::create())->setData(row);
        if (isFirstPage) {
            list_->jumpToTop();
            show(ShowPopupType::InOut);
        } else if (!rows.empty()) {
            // Takes the player to the first row of the new page. An empty page leaves the list
            // where it is.
            list_->jumpToItem(firstNew, {0, 0}, {0, 0});
        }
    };
    return pages_.waitFor(this, 1, append, [this] { show(ShowPopupType::InOut); });
}

void PopupRanking::setRankingListView()
{
    // The old rows go before the request, so rows of two events or of both kinds don't mix when
    // the answer is appended.
    list_->removeAll();
    pages_.restart();
    if (listType_ == RankingSlotType::Reward) return ranks().callbackRewardInfoList(event_->Id, whenListed(true));
    ranks().callbackRecordList(event_->Id, groupNo(), whenListed(true));
}

void PopupRanking::setNextRankingRecordSlot()
{
    // The rewards are requested once in setRankingListView() and have no further pages, so
    // reaching their end does nothing.
    if (pages_.hasMore() && listType_ == RankingSlotType::Record) ranks().nextRecordList(event_->Id, groupNo(), whenListed(false));
}

void PopupRanking::setUserRankingSlot()
{
    // Null both before an event is selected and for an event the player hasn't joined. Only the
    // second case offers the join button.
    const RankController::Standing* standing = event_ ? ranks().getUserRankEventData(event_->Id) : nullptr;
    const bool showsRewards = listType_ == RankingSlotType::Reward;
    joinButton_->setVisible(event_ && !standing);
    for (Node* node : std::initializer_list<Node*>{ownRow_, collectButton_, typeButton_}) node->setVisible(standing != nullptr);
    // Null is allowed here. The type of the pointer still picks the overload for the player's own
    // standing.
    ownRow_->setData(standing);
    collectButton_->setTouchEnabled(standing && standing->isRewardReady());
    typeButton_->setSpriteFrame(showsRewards ? "res/dev/ui/menu/ranking/img/icon_menu_rank_info.png"
                                             : "res/dev/ui/common/icon/img/icon_detail_reward_02.png");
    typeButton_->setString(showsRewards ? text("ui_0081_10") : text("ui_0081_07"));
    // A rank of 0 means the event is still running; the slot treats it the same way. The hint for
    // a finished event goes before those for the two lists.
    const bool isOver = standing && standing->UserRank != 0;
    hint_->setString(text(isOver ? "ui_rank_over" : showsRewards ? "ui_0081_52" : "ui_0081_50"));
}
