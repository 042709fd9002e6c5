/*
 * Edits a mode's supporters on four cards, whose shape decides what they show. The lineup flows
 * from reloadSlots into the cards, and each card checks for itself whether its slot is locked. A
 * tap on an open card goes on to the shared editor, while a locked one only explains what opens
 * it. Unlike the fighters, the last supporter may be removed.
 */
#include "party/editors/ContainerSupport.h"

#include "data/GameContentManager.h"
#include "hero/model/Heroes.h"
#include "menu/MenuIds.h"
#include "party/PartyWidgets.h"
#include "party/editors/HeroPortraitSlot.h"
#include "party/editors/PopupHeroList.h"
#include "stats/BTSManager.h"

using namespace engine;

// ---- A card

bool SlotSupport::init(int slot, engine::Size size)
{
    if (!ImageView::init()) return false;
    slot_ = slot;
    // Set before anything is laid out, because isWide and addLine read it.
    size_ = size;
    setPicture("res/dev/ui/menu/basic/img/img_bg_menu_box_03.png");
    setSlices({});
    setContentSize(size_);
    setName(format("btn_supporter_%d", slot_));

    // Share and middle are fractions of the card, so one set of numbers suits different sizes.
    const auto addLine = [this](float fontSize, Size share, Vec2 middle, Color color) {
        return ui::addText(this, "",
                           {.size = fontSize,
                            .color = color,
                            .area = {size_.width * share.width, size_.height * share.height},
                            .align = AlignX::Center,
                            .alignY = AlignY::Center,
                            .at = ui::atShare(middle)});
    };
    portrait_ = ui::add(this, HeroPortraitSlot::create(), ui::atShare(isWide() ? Vec2{0.12f, 0.42f} : Vec2{0.5f, 0.66f}));
    portrait_->setTag(slot_);
    portrait_->setScale(isWide() ? 0.45f : 0.88f);
    power_ = ui::add(this, make<party::PowerLabel>(21), ui::atShare(Vec2{0.5f, 0.4f}));
    // On a tall card the heading has the same place as the power. setData fills only one of them:
    // the power for a hero, the heading for an empty or locked slot.
    heading_ = isWide() ? addLine(17, {0.27f, 0.95f}, {0.38f, 0.5f}, ui::kCream) : addLine(21, {0.66f, 0.13f}, {0.5f, 0.4f}, ui::kCream);
    details_ = isWide() ? addLine(16, {0.45f, 0.9f}, {0.75f, 0.5f}, ui::kGold) : addLine(18, {0.9f, 0.28f}, {0.5f, 0.18f}, ui::kGold);
    if (!isWide()) ui::addText(this, std::to_string(slot_), {.color = ui::kFaint, .at = ui::at(UIPoint::TopLeft, {12, -6})});
    return true;
}

bool SlotSupport::isLocked() const { return !party::isSupporterOpen(slot_); }
void SlotSupport::setSelectedHero(int slot) { portrait_->setSelectedHero(slot); }

std::string SlotSupport::lockReason() const
{
    const auto* lock = GameContentManager::getInstance()->getContentLockedData(SubMenu::PartySupport + slot_);
    // A wide card shows only its heading when locked, without the reason.
    return lock && !isWide() ? descriptText(lock->DetailsText + "_01") : "";
}

void SlotSupport::setData(int heroId)
{
    // A locked slot is shown without a hero, even if the lineup names one.
    const auto* hero = isLocked() ? nullptr : heroes::find(heroId);
    portrait_->setData(hero ? heroId : 0, slot_);
    portrait_->setLockedHero(isLocked());
    // Zero hides the label, which a wide card does not use.
    power_->setPower(hero && !isWide() ? hero->BattlePower : 0);
    if (!hero) {
        heading_->setString(text(isLocked() ? "ui_0053" : "ui_0024_40"));
        details_->setString(isLocked() ? lockReason() : "");
        return;
    }
    // Name and level fit only the wide card; a tall one clears the heading to make room for the
    // power.
    heading_->setString(isWide() ? dbText(hero->BasicData->HeroName) + "\n" + text("data_0001", hero->Lv) : "");
    details_->setString(BTSManager::getSupportStatView(hero));
}

// ---- The editor

bool ContainerSupport::init(engine::Size size, int columns)
{
    setContentSize(size);
    // Four cards share the length left after three gaps: 3 * 6 = 18 in a column, 3 * 12 = 36 in a
    // row. A column 418 high gives cards of (418 - 18) / 4 = 100.
    const ui::Grid grid = columns == 1 ? ui::Grid{1, {size.width, (size.height - 18) / 4}, {6, 6}}
                                       : ui::Grid{columns, {(size.width - 36) / 4, size.height}, {12, 12}};
    for (const int slot : placesOf(FormationType::Support)) {
        // Slots count from 1, places in the grid from 0.
        cards_[slot] = ui::add(this, make<SlotSupport>(slot, grid.cell), ui::gridPlace(grid, slot - 1));
        ui::onTap(cards_[slot], [this, slot] { touchCard(slot); });
    }
    return true;
}

void ContainerSupport::touchCard(int slot)
{
    if (!cards_.at(slot)->isLocked()) return touchPlace(slot);
    PopupHeroList::tell(party::whatOpensSupporter(slot));
}

void ContainerSupport::reloadSlots()
{
    // Throws if the lineup has a slot without a card, so both must cover the same slots.
    for (const auto& [slot, heroId] : getFormatinoMap()) cards_.at(slot)->setData(heroId);
}

void ContainerSupport::showSelection(int slot)
{
    for (const auto& [number, card] : cards_) card->setSelectedHero(slot);
}

std::optional<int> ContainerSupport::resolvePick(int heroId) const
{
    // Picking the slot's own hero again empties it, and the player is told.
    if (heroId != getSelectedHeroId()) return heroId;
    PopupHeroList::tell(text("ui_0024_47"), ui::Sound::None);
    return 0;
}

void ContainerSupport::changeFormation(int heroId, Done done)
{
    // The message appears only if the hero was really taken off, but done is called either way.
    if (takeOff(heroId)) PopupHeroList::tell(text("ui_0024_47"), ui::Sound::None);
    done();
}
