/*
 * Shows the hundred draws in two popups: one with a page of boxes per offer, and one with the
 * heroes of a single box. Neither changes any state itself. A tap sends a request through the
 * controller, and when the answer raises an event, the popups read the activity store again and
 * redraw. As the event is not used to tell which box was drawn, each popup remembers the box it
 * asked for before it sends the request.
 */
#include "app/GameController.h"
#include "battle/stage/StageController.h"
#include "engine/ui/PageView.h"
#include "hero/model/Heroes.h"
#include "items/data/Items.h"
#include "items/screens/PriceButton.h"
#include "shop/screens/draw/HundredDrawController.h"
#include "shop/screens/draw/SlotCardDraw.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"
#include "ui/UIHelper.h"
#include "ui/popups/PopupConfirm.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

#include <algorithm>

using namespace engine;
using namespace DB::Struct;

namespace {

using Draws = HundredDrawController;

// Both the registration below and showResult use this name, so the two can't drift apart.
constexpr std::string_view kResultName = "PopupHundredDrawResult";
constexpr float kBarWidth = 388, kShortestBar = 34, kBarHeight = 20;
constexpr float kMiddle = 350, kBesideProgress = 565;  // positions of "btn_go"
constexpr Vec2 kDotOnCorner{0.08f, 0.2f};              // away from the caption

// Null for an unknown hero, which leaves the box without a card.
const Hero::BasicData* heroRow(int heroId)
{
    const auto* hero = heroes::find(heroId);
    return hero ? hero->BasicData : nullptr;
}

/// The heroes of a box. The first copy of a hero whom the player doesn't have is new; any other copy turns into stones.
std::vector<DrawnItem> heroesOf(const HundredDrawLog& log)
{
    std::vector<DrawnItem> heroes;
    for (const int id : log.HeroIdList) {
        const auto* hero = heroes::find(id);
        if (!hero) continue;
        // Only the copies already added are counted. For the ids 7, 7, 9 with none of them owned,
        // the first 7 and the 9 are new and the second 7 is not.
        const bool isNew = !hero->isOwned() && std::ranges::count(heroes, id, &DrawnItem::ItemId) == 0;
        heroes.push_back({id, ItemCategory::Hero, hero->BasicData->BasicGrade, isNew});
    }
    return heroes;
}

// Returns an iterator, so that its distance from the beginning can serve as a page number; end
// means that every offer is claimed.
auto firstUnclaimed() { return std::ranges::find_if_not(Draws::getActivities(), Draws::isClaimed, &BaseHundredDraw::Id); }

// Meant for the case that getNextFreeBox has found none. Either all offers are claimed, or the
// first unclaimed one has all its boxes drawn, or its zone is still ahead.
std::string whyNoNextBox()
{
    const auto next = firstUnclaimed();
    if (next == Draws::getActivities().end()) return text("ui_hundred_draw_over");
    return Draws::isReached(*next) ? text("ui_hundred_draw_drawn") : text("ui_hundred_draw_condition", next->GoalQuantity);
}

/// The heroes of one box, and a button that draws the next free one. Its data is the box's HundredDrawLog.
class PopupHundredDrawResult : public PopupInterface {
public:
    PopupHundredDrawResult() : PopupInterface({.layout = "res/dev/csb/popup/hundred_draw/HundredDrawResult.csb"}) {}

private:
    void createUI() override
    {
        partsOf("btn_close").writeText("txt", text("ui_draw_close"));
        partsOf("btn_again").writeText("txt", text("ui_hundred_draw_again"));
        onTap("btn_close", [this] { closePopup(); });
        // Looks up the box that was asked for and fills this same window again, instead of opening
        // another.
        listen(ActivityEvent::HundredDrawRolled, [this](const Payload&) { setData(Draws::getDrawList(asked_.id, asked_.index)); });
    }

    // Runs for the first box and again after each further draw, so everything it writes has to
    // replace what was there.
    void setData(const Payload& data) override
    {
        const auto* log = data.as<const HundredDrawLog>();
        if (!log) return;
        writeText("title", text("ui_hundred_draw_box", log->Index));
        const auto heroes = heroesOf(*log);
        // The layout sets the limit: the loop ends at the first missing placeholder. Places beyond
        // the last hero are emptied and stay empty.
        for (std::size_t index = 0; Node* place = getChild(format("ph_card_%d", int(index) + 1)); ++index) {
            place->removeAll();
            if (index < heroes.size()) addCard(place, heroes[index]);
        }
        const Draws::Box next = Draws::getNextFreeBox();
        // Empty exactly when there is a next box; otherwise it holds the text that tells why there
        // is none.
        const std::string obstacle = next.index > 0 ? "" : whyNoNextBox();
        PriceButton::onTap(part<Widget>("btn_again"), obstacle, [this, next] {
            // Must be set before the request, because the listener reads it when the answer comes.
            asked_ = next;
            Draws::getInstance()->send11092(next.id, next.index);
        });
    }

    static void addCard(Node* place, const DrawnItem& hero)
    {
        auto* card = ui::add(place, SlotCardDraw::create());
        card->setScale(0.75f);
        card->setData(hero);
        card->playStoneQuantityAction();
        card->showFace();
    }

    // The box of the last request from this window; index 0 until "btn_again" has been used.
    Draws::Box asked_;
};

/// A page with three boxes for each offer, up to the first unclaimed one.
class PopupHundredDraw : public PopupInterface {
public:
    PopupHundredDraw()
        : PopupInterface(
              {.layout = "res/dev/csb/popup/hundred_draw/HundredDraw.csb", .sheets = {"res/dev/ui/hundred_draw/sheet_hundred_draw.plist"}})
    {
    }

private:
    void createUI() override
    {
        writeText("title", dbText("content_171004"));
        writeText("lbl_pitch", text("ui_hundred_draw_pitch"));
        partsOf("btn_go").writeText("txt", text("ui_hundred_draw_go"));
        for (const auto* name : {"btn_close", "btn_go"}) onTap(name, [this] { closePopup(); });
        onTap("btn_left", [this] { turnTo(pages_->getCurrentPage() - 1); });
        onTap("btn_right", [this] { turnTo(pages_->getCurrentPage() + 1); });

        bind("pageview", pages_);
        // The arrows and the progress wait until the scrolling has ended, because the current page
        // is settled only then.
        pages_->onScroll([this](ScrollView*, ScrollView::Event event) {
            if (event == ScrollView::Event::AutoScrollEnded) onPageChanged();
        });
        // The pages must exist before the jump, and the items before updateItems looks them up by
        // name.
        const int first = addPages();
        pages_->jumpToPage(first);
        updateItems();
        // Called directly for the first page, since the listener above reacts only to the end of
        // an automatic scroll.
        onPageChanged();

        listen(ActivityEvent::HundredDrawRolled, [this](const Payload&) {
            updateItems();
            // Taking the box out of lastDraw_ makes it open one result only. A draw requested by
            // the result popup leaves lastDraw_ empty, so its answer updates the boxes here
            // without a second window on top.
            showResult(std::exchange(lastDraw_, {}));
        });
        listen(ActivityEvent::HundredDrawClaimed, [this](const Payload&) {
            // Keeping a box makes the following offer the first unclaimed one, so its page is
            // added and shown. After the last offer the view stays where it is.
            if (const int next = addPages(); !Draws::isClaimedAll()) turnTo(next);
            updateItems();
        });
    }

    // --- Pages

    /// Adds the missing pages, up to the first unclaimed offer, and returns that one's page.
    int addPages()
    {
        // Can be called again at any time, because it continues from the number of pages already
        // there. If the first two of five offers are claimed, the first unclaimed one is at
        // position 2: pages 0 to 2 exist afterwards, and 2 is returned.
        const auto& activities = Draws::getActivities();
        if (activities.empty()) return 0;
        const auto unclaimed = firstUnclaimed();
        const int last = unclaimed == activities.end() ? 0 : int(unclaimed - activities.begin());
        while (int(offers_.size()) <= last) addPage(activities[offers_.size()]);
        return last;
    }

    void addPage(const BaseHundredDraw& activity)
    {
        // Grows together with the pages, so that offers_[page] is the offer of that page.
        offers_.push_back(activity);
        auto* panel = Layout::create();
        pages_->addChild(panel);
        ui::Parts page;
        page.loadLayout("res/dev/csb/popup/hundred_draw/HundredDrawPage.csb", panel);

        for (int index = 1; index <= Draws::kBoxes; ++index) {
            const Draws::Box box{activity.Id, index};
            ui::Parts item;
            // The name is how updateItem finds this item later; box 2 of offer 5 is "item_5_2".
            item.loadLayout("res/dev/csb/popup/hundred_draw/HundredDrawItem.csb", page.part(format("ph_%d", index)))->setName(nameOf(box));
            GameController::callLuaGlobalFunc("PopupHundredDraw_CreateBtns", item.getPartsRoot(), "");
            item.partsOf("btnDraw").writeText("txt", text("ui_hundred_draw_draw"));
            item.partsOf("btnResult").writeText("txt", text("ui_hundred_draw_look"));
            item.partsOf("btnClaim").writeText("txt", text("ui_hundred_draw_keep"));
            // The capture copies the offer and the box, so the handler doesn't depend on the
            // reference passed to addPage.
            item.onTap("btnDraw", [=, this] { draw(activity, box); });
            item.onTap("btnResult", [box] { showResult(box); });
            item.onTap("btnClaim", [=, this] { claim(box); });
        }
    }

    static std::string nameOf(Draws::Box box) { return format("item_%d_%d", box.id, box.index); }

    // Ignores pages out of range, such as -1 from the left arrow on the first page.
    void turnTo(int page)
    {
        if (page >= 0 && page < pages_->getPageCount()) pages_->scrollToPage(page);
    }

    void onPageChanged()
    {
        const int page = pages_->getCurrentPage();
        showPart("btn_left", page > 0);
        showPart("btn_right", page < pages_->getPageCount() - 1);
        // Without any page there is no offer to read below.
        if (page < 0) return;

        const bool isReached = Draws::isReached(offers_[page]);
        for (const char* name : {"lbl_condition", "lbl_prog", "prog_bg", "prog_bar"}) showPart(name, !isReached);
        // The progress parts are hidden once the zone is reached, so the button moves to the
        // middle.
        part("btn_go")->setPositionX(isReached ? kMiddle : kBesideProgress);

        const int zone = StageController::getInstance()->getHighZoneNum();
        const int goal = offers_[page].GoalQuantity;
        // The total counts all offers, also those without a page yet: the third page of five
        // offers shows "3/5".
        writeText("lbl_round", format("%d/%d", page + 1, int(Draws::getActivities().size())));
        writeText("lbl_condition", text("ui_hundred_draw_condition", goal));
        writeText("lbl_prog", format("%d/%d", zone, goal));
        // Zone 50 of 100 gives 194, half of the full bar. Zone 5 of 100 would give 19.4 and is
        // raised to the shortest bar, 34; zones past the goal stop at 388. A goal of 0 counts as a
        // full bar, which avoids the division.
        const float width = goal > 0 ? float(zone) * kBarWidth / float(goal) : kBarWidth;
        part("prog_bar")->setContentSize({std::clamp(width, kShortestBar, kBarWidth), kBarHeight});
    }

    // --- Boxes

    void updateItems()
    {
        for (const BaseHundredDraw& activity : offers_) {
            for (int index = 1; index <= Draws::kBoxes; ++index) updateItem(activity, index);
        }
    }

    // A box is in one of three states. Undrawn in an unclaimed offer, it can be drawn; drawn, it
    // can be looked at, and kept while the offer is unclaimed; once a box is kept, the other
    // undrawn ones offer nothing more.
    void updateItem(const BaseHundredDraw& activity, int index)
    {
        ui::Parts item = partsOf(nameOf({activity.Id, index}));
        const HundredDrawLog* log = Draws::getDrawList(activity.Id, index);
        const bool isClaimed = Draws::isClaimed(activity.Id);
        item.showPart("img_wenhao", !log && !isClaimed);
        item.showPart("btnDraw", !log && !isClaimed);
        item.showPart("btnResult", log != nullptr);
        item.showPart("btnClaim", log && !isClaimed);
        // The state can be read without a null check because isClaimed, tested first, is true only
        // if there is one.
        item.showPart("icon_claimed", isClaimed && Draws::getDrawInfoById(activity.Id)->DrawIndex == index);
        item.setPartGray("btnDraw", !Draws::isOpen(activity));
        UIHelper::setNotice(item.part("btnDraw"), Draws::isOpen(activity), kDotOnCorner);
        // Needs no condition, since the button itself is shown only while the box can be kept.
        UIHelper::setNotice(item.part("btnClaim"), true, kDotOnCorner);

        Node* place = item.part("ph_card");
        const auto* hero = log ? heroRow(log->ShowHeroId) : nullptr;
        // Updates run after every answer, so the card is added once and then left alone; a second
        // one would lie on top of it.
        if (!hero || place->getChild("HeroSlot")) return;
        auto* card = ui::add(place, CardSlot::create());
        card->setName("HeroSlot");
        card->setData(hero, true);
        card->swallowTouches(false);
    }

    void draw(const BaseHundredDraw& activity, Draws::Box box)
    {
        if (!Draws::isReached(activity)) return SimpleNotification::showNoti(text("ui_condition_not_enough"));
        // Remembered before sending, so that the answer can open the result of this box.
        lastDraw_ = box;
        Draws::getInstance()->send11092(box.id, box.index);
    }

    // Does nothing for a box without a log. The popup gets a pointer into the store, which is
    // valid only until the next answer, so it has to be used at once.
    static void showResult(Draws::Box box)
    {
        if (const HundredDrawLog* log = Draws::getDrawList(box.id, box.index)) PopupCreator::createPopup(kResultName, log);
    }

    void claim(Draws::Box box)
    {
        // The box is captured by value, because the answer to the question comes after claim has
        // returned. The boxes change only when the server's answer raises the claimed event.
        PopupConfirm::ask({{"content", text("ui_hundred_draw_claim_tips")}}, [box] { Draws::getInstance()->send11093(box.id, box.index); });
    }

    PageView* pages_ = nullptr;
    // Copies rather than pointers, so the pages keep their offers even if the store's array is
    // replaced.
    std::vector<BaseHundredDraw> offers_;  // one per page
    // The box whose result is still to be shown; empty when none is due.
    Draws::Box lastDraw_;
};

const PopupClass<PopupHundredDraw> popupClass("PopupHundredDraw");
const PopupClass<PopupHundredDrawResult> resultClass(kResultName);

}  // namespace
