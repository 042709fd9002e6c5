#include "events/rewards/gifts/SlotGift.h"

#include "engine/action/Actions.h"
#include "engine/skeleton/Skeleton.h"
#include "items/data/UserResourceManager.h"
#include "ui/Screen.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;

namespace {

constexpr ui::Sound kStampSound{2103};
constexpr float kStampScale = 0.66f;
constexpr float kIconShare = 0.66f;  // in fractions of the slot's width

constexpr Color kDay{22, 78, 140};
constexpr Color kLargeDay{132, 46, 16};
constexpr Color kPaper{255, 248, 230};

Action* tremble(float seconds)
{
    return sequence({moveBy(seconds / 4, {-0.2f, 0}), moveBy(seconds / 2, {0.4f, 0}), moveBy(seconds / 4, {-0.2f, 0})});
}

}  // namespace

bool SlotGift::init()
{
    if (!CustomUI::init()) return false;
    day_ = ui::addText(this, "", {.size = 22, .outlineColor = kPaper, .bold = true, .order = int(Custom::UI::TEXT), .name = "lbDay"});
    quantity_ = ui::addText(this, "", {.size = 22, .order = int(Custom::UI::TEXT), .name = "lbQuantity"});
    stamp_ = ui::addPicture(this, "res/dev/ui/common/icon/img/icon_cleared_01.png",
                            {.scale = kStampScale, .order = UIOrder::Topmost, .name = "spClear"});
    ui::onTap(this, [this] { PopupCreator::createPopup("PopupDailyGiftDetail", gift_); }, {.inList = true});
    setSwallowTouches(false);
    return true;
}

void SlotGift::setData(DB::Struct::Event::GiftData* gift, const DB::Struct::Event::UserData* progress)
{
    gift_ = gift;
    progress_ = progress;
    if (gift_ && progress_) reloadUI();
}

void SlotGift::reloadUI()
{
    const bool isClaimed = progress_->DailyCount >= gift_->DayCount;
    const float width = getContentSize().width;
    setTag(gift_->DayCount);
    setName(format("gift_%d", gift_->DayCount));
    setIcon(UserResourceManager::getInstance()->getItemIconPath(gift_->ItemCategory, gift_->ItemId), Custom::Source::File);
    if (getIcon()) {
        ui::scaleToFit(getIcon(), {width * kIconShare, width * kIconShare});
        getIcon()->setOpacity(isClaimed ? 110 : 255);
    }
    quantity_->setString(text("data_0041", gift_->Quantity));
    stamp_->setVisible(isClaimed);

    removeAnimation("");
    if (progress_->GiftType == GiftType::Daily)
        reloadDailyGiftUI();
    else
        reloadEventDailyGiftUI();
    ui::place(day_, ui::at(UIPoint::TopCenter, {0, -7}));
    ui::place(quantity_, ui::at(UIPoint::BottomCenter, {0, 11}));
    ui::place(stamp_, UIPoint::Center);
}

void SlotGift::reloadDailyGiftUI()
{
    const int day = gift_->DayCount;
    const bool isWeekly = day % kWeek == 0;
    colorLabels(isWeekly);
    if (!isWeekly) {
        day_->setString(text("data_0081_03", day));
        if (isNext()) highlight("res/local/spine/ui/btn_dailygift_daily/", "dailygift_daily_active");
        return;
    }
    day_->setString(lastDay() / kWeek == 1 ? text("data_0081_04", day) : text("data_0081_01", day / kWeek));
    if (isNext() || (!progress_->CanReceive && day == progress_->DailyCount))
        highlight("res/local/spine/ui/btn_dailygift_weekly/", isNext() ? "dailygift_weekly_active" : "dailygift_weekly_idle");
}

void SlotGift::reloadEventDailyGiftUI()
{
    const bool isLast = gift_->DayCount == lastDay();
    setButton(isLast || isNext() ? "res/dev/ui/common/base/img/img_slot_inventory_05.png"
                                 : "res/dev/ui/common/base/img/img_slot_inventory_01.png");
    colorLabels(isLast);
    day_->setString(isLast ? text("data_0081_04", gift_->DayCount) : text("data_0081_03", gift_->DayCount));
    if (isLast) {
        quantity_->setString("");
        highlight("res/local/spine/ui/slot_dungeon_tower_reward/", "active");
        setScale(Custom::UI::ANIMATION, 1.6f);
    } else if (isNext()) {
        highlight("res/local/spine/ui/icon_arrow_selected/", "arrow_selected");
        setPoint(Custom::UI::ANIMATION, UIPoint::OnTop, {}, {0, 22});
    }
}

void SlotGift::highlight(std::string_view skeleton, std::string_view animation)
{
    setAnimation(skeleton, "");
    playAnimation(animation, true);
}

void SlotGift::colorLabels(bool isLargeGift)
{
    if (progress_->GiftType == GiftType::Daily)
        day_->setTextColor(isLargeGift ? kLargeDay : kDay);
    else  // an event's tiles are dark
        ui::styleText(day_, {.color = kPaper, .bold = true});
}

void SlotGift::recieveDailyGift(Callback<void()> stamped)
{
    ui::play(kStampSound);
    stamp_->setVisible(true);
    stamp_->setScale(1.5f * kStampScale);
    stamp_->runAction(sequence({
        together({scaleTo(0.1f, 2 * kStampScale), tremble(0.05f)}),
        wait(0.05f),
        together({sequence({scaleTo(0.05f, kStampScale), wait(0.05f)}), tremble(0.04f)}),
        call([this, stamped] {
            reloadUI();
            stamped();
        }),
    }));
}
