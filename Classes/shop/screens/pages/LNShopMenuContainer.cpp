/*
 * Turns a ring of five entries beneath a row of five slots that never change places. Taps and
 * swipes go through moveTo(), which slides the strip by one pitch and then lets changeMenuUI()
 * refill the slots; menuSelect() refills them without a slide. changeMenuUI() is also where the
 * screen learns the current page. The area that catches swipes belongs to UIController's menu
 * layer, so onEnter() adds it and onExit() removes it.
 */
#include "shop/screens/pages/LNShopMenuContainer.h"

#include "engine/action/Actions.h"
#include "shop/data/ShopAssistant.h"
#include "ui/UIController.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr Size kPanel{650, 170};
constexpr float kPitch = 236;  // so that both neighbours of the chosen page fit into the panel
constexpr float kSwipe = 200;
constexpr float kSlideTime = 0.085f, kRestTime = 0.05f;

constexpr std::string_view kLeftArrow = "res/dev/ui/menu/shop/img/but_gongyong_fanye_02_xiao.png";
constexpr std::string_view kRightArrow = "res/dev/ui/menu/shop/img/but_gongyong_fanye_02_xiao2.png";

/// An entry that shows its page.
class LNShopMenuSlot : public LinkedListNode {
public:
    void setData(LinkedData* entry) override
    {
        constexpr int kFirstTextAhead = 5;
        LinkedListNode::setData(entry);
        setName(format("shop_menu_%d", entry->value));
        setIMG(UI_TYPE::Background, format("res/dev/ui/menu/shop/img/img_btn_shop_%02d.png", entry->value));
        // The texts run five numbers ahead of the pictures: the entry with value 2 has picture 02
        // and text ui_0064_07.
        setString(text(format("ui_0064_%02d", entry->value + kFirstTextAhead)));
    }
};

}  // namespace

bool LNShopMenuContainer::init()
{
    if (!Layout::init()) return false;
    setContentSize(kPanel);
    setClipping(true);
    strip_ = ui::addBox(this, {kPages * kPitch, kPanel.height});

    for (int i = 0; i < kPages; ++i) {
        // Both links wrap around. Adding kPages - 1 instead of subtracting 1 keeps the index from
        // going negative: for i = 0 the previous entry is 4 % 5 = 4.
        ring_[i] = {&ring_[(i + 1) % kPages], &ring_[(i + kPages - 1) % kPages], Shop::ContentType::Box + i};
        auto* slot = slots_[i] = ui::add(strip_, make<LNShopMenuSlot>(), ui::at({(float(i) + 0.5f) * kPitch, kPanel.height / 2 + 10}));
        slot->setUIPoint(LinkedListNode::UI_TYPE::Label, {0.5f, 1}, {0.5f, 0.05f});
        slot->setUISize(LinkedListNode::UI_TYPE::Button, {LinkedListNode::kSlotSize.width, 140});
        slot->addTouchEventListener([this, slot] { moveTo(slot->getData()); });
        if (i > 0)
            ui::addPicture(strip_, i <= kPages / 2 ? kLeftArrow : kRightArrow, {.at = ui::at({float(i) * kPitch, kPanel.height / 2})});
    }
    changeMenuUI();
    ui::repeatEvery(this, 0.5f, [this] { markGift(); });  // it is taken while the shop is open, and comes back at midnight
    return true;
}

void LNShopMenuContainer::onEnter()
{
    Layout::onEnter();
    auto* area = Layout::create();
    area->setContentSize(UIController::getInstance()->getMenuUISize());
    area->setTouchEnabled(true);
    // The area covers the whole menu, so it has to let touches through to the buttons and lists
    // there.
    area->setSwallowTouches(false);
    area->onTouch(ifAlive(this, [this](Widget* touched, Phase phase) {
        if (phase == Phase::Ended || phase == Phase::Cancelled) swiped(touched->getTouchPosition() - touched->getTouchStart());
    }));
    UIController::getInstance()->addMenuUI(area, UIOrder::BottomMenu);
    swipeArea_ = area;
}

void LNShopMenuContainer::onExit()
{
    if (swipeArea_) UIController::getInstance()->removeMenuUI(swipeArea_.get());
    Layout::onExit();
}

void LNShopMenuContainer::menuSelect(int page)
{
    if (const auto entry = std::ranges::find(ring_, page, &LinkedData::value); entry != ring_.end()) current_ = &*entry;
    changeMenuUI();
}

void LNShopMenuContainer::swiped(Vec2 way)
{
    // A swipe must be longer than 200 and more sideways than upright. (-250, 100) leads to the
    // next page; (-150, 0) is too short, and (-250, 300) counts as scrolling.
    if (std::abs(way.x) > std::max(std::abs(way.y), kSwipe)) moveTo(way.x < 0 ? current_->next : current_->previous);
}

void LNShopMenuContainer::moveTo(LinkedData* entry)
{
    if (moving_) return;
    const LinkedData* before = std::exchange(current_, entry);
    // A tap on the middle button doesn't slide, but still reports its page to the screen.
    if (entry == before) return changeMenuUI();

    moving_ = true;
    // Of the four other entries, the two after the old one count as forward and the two before it
    // as backward. The strip moves by one pitch even for an entry two places away.
    const bool isForward = entry == before->next || entry == before->next->next;
    strip_->runAction(sequence({moveBy(kSlideTime, {isForward ? -kPitch : kPitch, 0}), wait(kRestTime), call([this] {
                                    // After the slide a neighbouring slot stands in the middle.
                                    // Refilling the slots and putting the strip back in the same
                                    // call hides the swap, because the middle slot now shows what
                                    // had just moved there.
                                    changeMenuUI();
                                    ui::place(strip_, UIPoint::Center);
                                    moving_ = false;
                                })}));
}

void LNShopMenuContainer::changeMenuUI()
{
    // Starting two entries back puts the current one into the third slot. With the first entry
    // current, the slots hold the fourth, fifth, first, second and third.
    LinkedData* entry = current_->previous->previous;
    for (LinkedListNode* slot : slots_) {
        slot->setData(entry);
        slot->setSelect(entry == current_);
        entry = entry->next;
    }
    markGift();
    // During init() no screen has been set yet, so the first page is reported only by a later
    // call.
    if (screen_) screen_->reloadUI(current_->value);
}

/// The outermost entries are out of sight, so the ones before them lead there.
void LNShopMenuContainer::markGift()
{
    const int page = ShopAssistant::getGiftPage();
    const auto isThere = [&](int slot) { return slots_[slot]->getData()->value == page; };
    for (int i = 0; i < kPages; ++i) slots_[i]->setNotice(isThere(i) || (i == 1 && isThere(0)) || (i == 3 && isThere(4)));
}
