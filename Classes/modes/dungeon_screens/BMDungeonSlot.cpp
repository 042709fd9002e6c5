#include "modes/dungeon_screens/BMDungeonSlot.h"

#include "engine/action/Actions.h"
#include "ui/Screen.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;
using namespace DB::Struct::Renew;

namespace {

constexpr std::string_view kCard = "res/dev/ui/menu/dungeon/img/img_slot_card_01.png";
constexpr int kDealtCards = 4;

}  // namespace

BMDungeonSlot* BMDungeonSlot::create(SelectDelegate* screen)
{
    auto* card = make<BMDungeonSlot>();
    card->screen_ = screen;
    ui::onTap(card,
              [card] {
                  if (card->screen_) card->screen_->setSelectedUI(card->record_);
              },
              {.inList = true});
    card->setSwallowTouches(false);
    return card;
}

void BMDungeonSlot::createLook(std::string_view frame, std::string_view picture)
{
    if (picture_) return picture_->setPicture(picture);
    setButton(frame);
    picture_ = ui::addPicture(this, picture, {.order = 1});
    selection_ = ui::addPicture(this, "res/dev/ui/menu/dungeon/img/img_slot_card_active.png", {.order = 3, .name = "imgSelected"});
    selection_->setVisible(false);
}

void BMDungeonSlot::setSelected(bool selected)
{
    if (!picture_) return;
    selection_->setVisible(selected);
    picture_->setColor(selected ? Color::white : Color{150, 150, 150});
}

void BMDungeonSlot::setDungeonSlot(const BossModeData* group)
{
    record_ = group;
    createLook(kCard, group->Icon);
}

void BMDungeonSlot::setDungeonSlot(const DailyModeData* level)
{
    record_ = level;
    createLook("res/dev/ui/menu/dungeon_daily/img/img_slot_boss_daily_01.png", level->Icon);
}

// --- A treasure card

void BMDungeonSlot::createTreasureLook()
{
    back_ = ui::addPicture(this, "res/dev/ui/menu/dungeon/img/img_card_background_01.png", {.order = 2, .name = "cardbg"});
    name_ = ui::addText(this, "",
                        {.size = 22,
                         .area = {148, 50},
                         .align = AlignX::Center,
                         .alignY = AlignY::Center,
                         .at = ui::at(UIPoint::TopCenter, {0, -8}),
                         .order = 4,
                         .name = "lbSelectedNum"});
    level_ = ui::add(this, PLoadingBar::create(), ui::atShare(Vec2{0.5f, 0.14f}), 4);
}

void BMDungeonSlot::setDungeonSlot(const TreasureModeData* dungeon)
{
    record_ = dungeon;
    createLook(kCard, dungeon->DungeonIcon);
    if (!back_) createTreasureLook();
    name_->setString(dbText(dungeon->DungeonName));
    stopActions();
    setTouchEnabled(false);
    dungeon->Selected != 0 ? showPick(*dungeon) : shuffle(dungeon->groupSlot);
}

Vec2 BMDungeonSlot::getPlace(int index) const
{
    const Size table = getParent()->getContentSize();
    return {table.width * (float(index) + 0.5f) / kDealtCards, table.height / 2};
}

void BMDungeonSlot::turn(bool faceUp, int shade)
{
    picture_->setVisible(faceUp);
    name_->setVisible(faceUp);
    back_->setOpacity(shade);
}

void BMDungeonSlot::showPick(const TreasureModeData& dungeon)
{
    const bool isPicked = dungeon.Selected == dungeon.DungeonId;
    setPosition(getPlace(dungeon.groupSlot - 1));
    turn(true, 0);
    setSelected(isPicked);
    ui::setGray(picture_, !isPicked);

    level_->setVisible(true);
    level_->setLoadingBar("res/dev/ui/common/base/img/img_bg_bar_menu_01.png",
                          isPicked ? "res/dev/ui/common/base/img/img_bar_menu_01.png" : "res/dev/ui/common/base/img/img_bar_menu_03.png");
    level_->setLoadingBarContentSize({kCardSize.width * 0.8f, 24});
    level_->setPercent(float(dungeon.getExpPercent()));
    level_->setLoadingBarText(text("data_0001", dungeon.Level));
}

void BMDungeonSlot::shuffle(int groupSlot)
{
    setPosition(getPlace(getTag()));
    turn(true, 0);
    selection_->setVisible(false);
    picture_->setColor(Color::white);
    ui::setGray(picture_, false);
    level_->setVisible(false);

    const auto dealt = [this] {
        setTouchEnabled(true);
        turn(true, 0);
    };
    runAction(sequence({wait(0.1f), moveTo(0.2f, getPlace(0)), call([this] { turn(false, 255); }), wait(0.4f),
                        moveTo(0.2f, getPlace(groupSlot - 1)), call(dealt)}));
}
