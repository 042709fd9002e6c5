#include "events/rewards/gifts/ContainerGiftList.h"

#include "engine/ui/ScrollView.h"
#include "events/rewards/EventDailyGiftManager.h"
#include "events/rewards/gifts/SlotGift.h"
#include "ui/Screen.h"
#include "ui/widgets/MoreArrow.h"
#include "ui/widgets/PLoadingBar.h"

#include <algorithm>

using namespace engine;
using DB::Struct::Event::UserData;
using Kind = ContainerGiftList::Kind;

namespace {

constexpr int kWeek = SlotGift::kWeek;
constexpr float kMargin = 10;  // around the slots, for their light

struct RowLook {
    Kind kind;
    std::string_view picture;
    Size slot;
    float gap;
};

constexpr RowLook kLooks[] = {
    {Kind::Week, "res/dev/ui/menu/daily_gift/img/img_qiandao_xinrenqiandao_gezi02.png", {100, 144}, 6},
    {Kind::SeventhDays, "res/dev/ui/menu/daily_gift/img/img_qiandao_xinrenqiandao_gezi01.png", {134, 170}, 14},
    {Kind::EventDays, "res/dev/ui/common/base/img/img_slot_inventory_01.png", {110, 140}, 26},
    {Kind::EventPrize, "res/dev/ui/common/base/img/img_slot_inventory_05.png", {150, 175}, 0},
};

/// After a seventh day, the row shows the next week once that can begin; until then it shows all weeks.
bool isInShownWeek(int day, const UserData& progress)
{
    const bool isBetweenWeeks = progress.DailyCount != 0 && progress.DailyCount % kWeek == 0;
    return (isBetweenWeeks && !progress.CanReceive) || day / kWeek == progress.DailyCount / kWeek;
}

bool belongsTo(Kind kind, int day, const UserData& progress)
{
    if (kind == Kind::Week) return day % kWeek != 0 && isInShownWeek(day, progress);
    if (kind == Kind::SeventhDays) return day % kWeek == 0;
    return kind == (day == progress.Part->DailyMax ? Kind::EventPrize : Kind::EventDays);
}

}  // namespace

bool ContainerGiftList::init()
{
    if (!Layout::init()) return false;
    view_ = ui::addScroll(this, {}, {.sideways = true, .at = UIPoint::BottomLeft});
    view_->onScroll([this](ScrollView*, ScrollView::Event) { playArrowAnimation(); });
    return true;
}

void ContainerGiftList::setContentSize(Size size)
{
    Layout::setContentSize(size);
    if (view_) view_->setContentSize(size);
}

ContainerGiftList::Gifts ContainerGiftList::getGiftDataAry(Kind kind, const UserData& progress)
{
    Gifts gifts;
    if (!progress.Part) return gifts;
    for (const auto& [day, gift] : progress.Part->DayGifts) {
        if (belongsTo(kind, day, progress)) gifts.push_back(gift);
    }
    return gifts;
}

void ContainerGiftList::setData(Kind kind, UserData* progress)
{
    if (!progress) return;
    kind_ = kind;
    progress_ = progress;
    slots_.clear();
    view_->removeAll();
    createGiftSlots();
    if (slots_.empty()) return;
    if (kind_ == Kind::EventDays) setEventGiftDailyBar();
    showCurrentDay();
    playArrowAnimation();
}

void ContainerGiftList::createGiftSlots()
{
    const Gifts gifts = getGiftDataAry(kind_, *progress_);
    if (gifts.empty()) return;
    const RowLook& look = *std::ranges::find(kLooks, kind_, &RowLook::kind);
    const float step = look.slot.width + look.gap, width = step * float(gifts.size()) - look.gap;
    view_->setInnerSize({width + 2 * kMargin, getContentSize().height});

    float x = (view_->getInnerSize().width - width + look.slot.width) / 2;
    for (auto* gift : gifts) {
        auto* slot = slots_.emplace_back(ui::add(view_, SlotGift::create(), ui::at({x, kMargin}, {0.5f, 0})));
        slot->setFitsPicture(false);
        slot->setButton(look.picture);
        slot->setSlices({});
        slot->setContentSize(look.slot);
        slot->setData(gift, progress_);
        x += step;
    }
}

/// The line that joins the days, lit up to the next one.
void ContainerGiftList::setEventGiftDailyBar()
{
    const Vec2 start = slots_.front()->getPosition() + Vec2{0, slots_.front()->getContentSize().height / 2};
    auto* bar = ui::add(view_, PLoadingBar::create(), ui::at(start, {0, 0.5f}), -1);
    bar->setName("bar_days");
    bar->setLoadingBar("res/dev/ui/menu/basic/img/img_menu_bar_01_bg.png", "res/dev/ui/menu/basic/img/img_menu_bar_02.png");
    bar->setLoadingBarContentSize({slots_.back()->getPositionX() - start.x, 20});
    const int links = progress_->Part->DailyMax - 2;
    bar->setPercent(links > 0 ? ui::percentOf(progress_->DailyCount, links) : 100);
}

void ContainerGiftList::showCurrentDay()
{
    const int day = progress_->DailyCount + (progress_->CanReceive ? 1 : 0);
    const auto current = std::ranges::find_if(slots_, [day](SlotGift* slot) { return slot->getTag() >= day; });
    const SlotGift* shown = current == slots_.end() ? slots_.back() : *current;
    view_->setInnerPosition({getContentSize().width / 2 - shown->getPositionX(), 0});
}

void ContainerGiftList::playArrowAnimation()
{
    if (kind_ != Kind::EventDays || slots_.empty()) return;
    const float width = getContentSize().width;
    if (!left_) {
        const float y = kMargin + slots_.front()->getContentSize().height / 2;
        left_ = ui::add(this, make<MoreArrow>("left"), ui::at({-5, y}));
        right_ = ui::add(this, make<MoreArrow>("right"), ui::at({width + 5, y}));
    }
    const float scrolled = -view_->getInnerPosition().x;
    left_->setMore(scrolled > 0);
    right_->setMore(scrolled < view_->getInnerSize().width - width);
}

SlotGift* ContainerGiftList::findSlot(int day) const
{
    const auto found = std::ranges::find_if(slots_, [day](SlotGift* slot) { return slot->getTag() == day; });
    return found == slots_.end() ? nullptr : *found;
}

void ContainerGiftList::doGfit()
{
    const auto fail = ifAlive(this, [this] {
        if (delegate_) delegate_->failDailyGift();
    });
    const auto answered = ifAlive(this, [this, fail = Callback<void()>(fail)](UserData* claimed, const OwedRewards& gift) {
        if (!claimed) return fail();
        receiveGift(claimed->DailyCount, gift);
    });
    EventDailyGiftManager::getInstance()->doUserDaily(progress_->GiftType, progress_->PartId,
                                                      ui::orElse(EventDailyGiftManager::Claimed(answered), fail));
}

void ContainerGiftList::receiveGift(int day, const OwedRewards& gift)
{
    const auto tell = [this, gift] {
        if (delegate_) delegate_->doDailyGift(progress_, gift);
    };
    SlotGift* slot = findSlot(day);
    if (!slot) return tell();
    slot->recieveDailyGift(tell);
}
