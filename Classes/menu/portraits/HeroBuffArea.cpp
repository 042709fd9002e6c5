#include "menu/portraits/HeroBuffArea.h"

#include "battle/characters/CharBattleStat.h"
#include "menu/UIBottomMenuComponent.h"
#include "ui/Screen.h"

using namespace engine;

namespace {

constexpr int kPerRow = 4;
constexpr float kSpacing = 1;

}  // namespace

bool HeroBuffArea::init(float width)
{
    if (!Layout::init()) return false;
    setName("heroBuffs");
    side_ = (width - kSpacing * (kPerRow - 1)) / kPerRow;
    setContentSize({width, side_ + kSpacing});
    toggle_ = ui::add(this, Sprite::create(), ui::at({0, 0}, {0, 0}), 1);
    changeBuffState(true);
    ui::onTap(this, [this] {
        if (auto* menu = UIBottomMenuComponent::find()) menu->changeBuffState(showsTimed_ ? 0 : 1);
    });
    return true;
}

void HeroBuffArea::follow(CharBattleStat* buffs)
{
    if (followed_ && followed_->getUIBTSDelegate() == this) followed_->setUIBTSDelegate(nullptr);
    for (const Slot& slot : std::exchange(slots_, {})) slot.icon->remove();
    buffs_.clear();
    followed_ = buffs;
    if (buffs) buffs->setUIBTSDelegate(this);
    reloadBuffUI();
}

HeroBuffArea::Slot* HeroBuffArea::findLasting(int statType)
{
    const auto found =
        std::ranges::find_if(slots_, [=](const Slot& slot) { return !slot.timedBy && slot.icon->getStatType() == statType; });
    return found == slots_.end() ? nullptr : &*found;
}

void HeroBuffArea::addBuffUI(BTSContainer* container)
{
    if (std::ranges::any_of(buffs_, [=](const auto& buff) { return buff->isOf(*container); })) return;
    UIClassBuff& buff = *buffs_.emplace_back(std::make_unique<UIClassBuff>(*container));
    for (const int type : buff.getStatTypes()) {
        Slot* slot = buff.isTimed() ? nullptr : findLasting(type);
        if (!slot) {
            auto* icon = ui::add(this, UISlotBuff::create(type, side_, buff.isTimed()), ui::at({0, 0}, {0, 0}));
            slot = &slots_.emplace_back(Slot{icon, buff.isTimed() ? &buff : nullptr});
            buff.addProgressDelegate(icon);
        }
        slot->icon->setStatCount(slot->icon->getStatCount() + 1);
    }
    reloadBuffUI();
}

void HeroBuffArea::removeBuffUI(BTSContainer* container)
{
    const auto found = std::ranges::find_if(buffs_, [=](const auto& buff) { return buff->isOf(*container); });
    if (found == buffs_.end()) return;
    const UIClassBuff* buff = found->get();
    for (const Slot& slot : slots_) {
        const bool isRaised = buff->isTimed() ? slot.timedBy == buff
                                              : !slot.timedBy && std::ranges::count(buff->getStatTypes(), slot.icon->getStatType()) > 0;
        if (isRaised) slot.icon->setStatCount(slot.icon->getStatCount() - 1);
        if (slot.icon->getStatCount() == 0) slot.icon->remove();
    }
    std::erase_if(slots_, [](const Slot& slot) { return slot.icon->getStatCount() == 0; });
    buffs_.erase(found);
    reloadBuffUI();
}

void HeroBuffArea::changeBuffState(bool timed)
{
    showsTimed_ = timed;
    toggle_->setPicture(timed ? "res/dev/ui/common/button/img/img_btn_change_02.png"
                              : "res/dev/ui/common/button/img/img_btn_change_01.png");
    toggle_->setContentSize({side_, side_});
    reloadBuffUI();
}

// Rows are added upwards; the toggle is in the last cell of the top row.
void HeroBuffArea::reloadBuffUI()
{
    const float step = side_ + kSpacing;
    int shown = 0;
    for (const Slot& slot : slots_) {
        slot.icon->setVisible((slot.timedBy != nullptr) == showsTimed_);
        if (!slot.icon->isVisible()) continue;
        slot.icon->setPosition(float(shown % kPerRow) * step, float(shown / kPerRow) * step);
        ++shown;
    }
    const auto fullRows = float(shown / kPerRow);
    toggle_->setPosition((kPerRow - 1) * step, fullRows * step);

    const Size size{getContentSize().width, (fullRows + 1) * step};
    if (size == getContentSize()) return;
    setContentSize(size);
    if (auto* menu = isOnScene() ? UIBottomMenuComponent::find() : nullptr) menu->reloadStageUIPosition();
}

float HeroBuffArea::getContainerBuffHeight() const { return isVisible() ? kGap + getContentSize().height : side_ + kSpacing; }
