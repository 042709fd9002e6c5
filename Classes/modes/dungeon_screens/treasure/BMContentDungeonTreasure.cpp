/*
 * Builds the treasure dungeon screen once and then redraws it from what ModeDataManager holds.
 * createContentUI makes the cards, guide, boxes and buttons, many with empty texts, and only then
 * lets initializeTreasureData draw. showDeal chooses the view: without a pick it shows the guide,
 * with one it shows the details of level_ through setUI, which also stores level_ back as the
 * selected treasure. What the buttons do is in TreasureActions.cpp.
 */
#include "modes/dungeon_screens/treasure/BMContentDungeonTreasure.h"

#include "items/data/Items.h"
#include "items/screens/PriceButton.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon_screens/BMDungeonSlot.h"
#include "modes/dungeon_screens/DungeonEntry.h"
#include "modes/dungeon_screens/RankStrip.h"
#include "net/V2Type.h"
#include "purchase/ads/AdPButton.h"
#include "ui/SimpleNotification.h"

using namespace engine;
using GameServer::V2Type;

namespace {

const ContentScreenClass<BMContentDungeonTreasure> screenClass({MainMenu::TreasureDungeon});

using Screen = BMContentDungeonTreasure;
using Treasure = ModeDataManager::Treasure;

constexpr ui::Sound kTreasureSound{1302};
constexpr Size kInfoBox{312, 330};

/// The highest difficulty unlocked by the player's level; the first is always open.
const Treasure* highestOpen(int dungeonId)
{
    const Treasure* highest = nullptr;
    for (const Treasure* level : ModeDataManager::getTreasureDungeonList(dungeonId)) {
        // The last match wins, so the list has to run from the easiest to the hardest. With
        // ReqLevel 10, 50 and 100 and a Level of 60, the first is taken unchecked, the second
        // replaces it (60 >= 50) and the third doesn't. The result is null only for an empty list.
        if (!highest || level->Level >= level->ReqLevel) highest = level;
    }
    return highest;
}

}  // namespace

void BMContentDungeonTreasure::createContentUI()
{
    loadTip(MainMenu::TreasureDungeon);
    loadLayout("res/dev/csb/menu/dungeon/content_detail_dungeon.csb", getMainContent());
    showPart("lair", false);
    setPartPicture("icon", "res/dev/ui/menu/dungeon/img/icon_dungeon_entrance_01.png");
    ui::addText(part("content"), "", {.size = 30, .at = ui::at({656, 678}, {1, 0.5f}), .name = "lbl_level"});
    ranks_ = ui::add(part("difficulty_menu"), RankStrip::create("ui_0053_03", [this](int difficulty) { chooseDifficulty(difficulty); }));
    createInfoBox();
    createGuide();
    createTreasureSlot();
    createButton();
    // Has to come after the widgets: showDeal uses guide_ and cards_ at once, and with a pick
    // setUI also needs ranks_ and the four buttons.
    initializeTreasureData();
    // A new day only redraws; the request for a deal is in initializeTreasureData, not in
    // showDeal.
    ui::onNewDay(this, [this] { showDeal(); });
    loadComplete();
}

void BMContentDungeonTreasure::createInfoBox()
{
    // Both texts start empty and are found again by name: setInfoBox writes to these four names,
    // so a renamed label has to change there too.
    const auto addBox = [this](float x, std::string_view icon, std::string_view titleName, std::string_view bodyName) {
        auto* box = ui::addPicture(part("content"), "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png",
                                   {.size = kInfoBox, .border = 20, .at = ui::at({x, 362})});
        ui::addPicture(box, icon, {.at = ui::at(UIPoint::TopCenter, {0, -22})});
        ui::addText(box, "", {.size = 28, .color = ui::kGold, .at = ui::at(UIPoint::Center, {0, 52}), .name = titleName});
        ui::addText(box, "",
                    {.size = 24,
                     .area = {272, 170},
                     .align = AlignX::Center,
                     .alignY = AlignY::Center,
                     .at = ui::at(UIPoint::BottomCenter, {0, 20}),
                     .name = bodyName});
    };
    // The boxes are 312 wide and their x values differ by 328, which leaves a gap of 16 between
    // them.
    addBox(180, "res/dev/ui/menu/dungeon/img/icon_detail_dungeon_01.png", "lbl_detail_title", "lbl_detail");
    addBox(508, "res/dev/ui/menu/dungeon/img/icon_detail_reward_01.png", "lbl_reward_title", "lbl_reward");
}

void BMContentDungeonTreasure::createGuide()
{
    // Covers the whole background and is visible exactly while level_ is null. Its ticket line
    // stays empty until showDeal writes it.
    guide_ = ui::addBox(part("bg_content"), part("bg_content")->getContentSize(), {.name = "guide"});
    ui::addText(guide_, text("ui_0019_30"), {.size = 40, .color = ui::kGold, .at = ui::at(UIPoint::TopCenter, {0, -34})});
    auto* paper = ui::addPicture(guide_, "res/dev/ui/menu/basic/img/img_bg_menu_big_06.png",
                                 {.size = {620, 570}, .border = 40, .at = ui::at(UIPoint::BottomCenter, {0, 36})});
    ui::addPicture(paper, "res/dev/ui/menu/dungeon/img/img_bg_pin_01.png", {.at = ui::at(UIPoint::OnTopLeft, {24, -16})});
    ui::addText(paper, "", {.size = 32, .at = ui::at(UIPoint::TopCenter, {0, -30}), .name = "lbl_tickets"});
    ui::addText(
        paper, format("%s\n\n%s\n\n%s\n\n%s", text("ui_0019_36"), text("ui_0019_37"), text("ui_0019_38"), text("ui_0019_39")),
        {.size = 24, .area = {540, 440}, .align = AlignX::Left, .alignY = AlignY::Center, .at = ui::at(UIPoint::BottomCenter, {0, 34})});
}

void BMContentDungeonTreasure::createTreasureSlot()
{
    for (const Level* dungeon : ModeDataManager::getTreasureDungeonGroupList()) {
        auto* card = ui::add(part("container_select"), BMDungeonSlot::create(this));
        card->setName(format("card_%d", dungeon->DungeonId));
        // Read before push_back, so the tag equals the card's index in cards_.
        card->setTag(int(cards_.size()));
        cards_.push_back(card);
    }
}

void BMContentDungeonTreasure::createButton()
{
    constexpr int kGreen = ButtonLook::Green + ButtonLook::BigWide, kYellow = ButtonLook::Yellow + ButtonLook::BigWide;
    // Each spot holds two buttons: buying or instant play in one, entering or the ad in the other.
    // They don't overlap because setButton shows either the pair for playing or the pair for
    // getting a ticket. All four actions go through lockedWhile and so share one lock.
    buyTicket_ = addActionButton("button_instant", "btn_buy_ticket", kGreen, ui::Sound::Buy, lockedWhile(&Screen::addTicket));
    instant_ = addActionButton("button_instant", "btn_instant", kGreen, kTreasureSound, lockedWhile(&Screen::instanceTreasure));
    enter_ = addActionButton("button_enter", "btn_enter", kYellow, kTreasureSound, lockedWhile(&Screen::enterTreasure));

    adTicket_ = ui::add(part("button_enter"), AdPButton::create());
    adTicket_->setName("btn_ad_ticket");
    adTicket_->initButtonTexture(kYellow);
    // Copies the size of enter_, which therefore has to be created first.
    adTicket_->setContentSize(enter_->getContentSize());
    adTicket_->setSortUI(CustomButton::SortUI::MIDDLE);
    ui::onTap(adTicket_, lockedWhile(&Screen::addTicketAD), {.pays = true});
    ui::onDisabledTap(adTicket_, [] { SimpleNotification::showNoti(text("ui_0059_05")); });
    for (const char* spot : {"button_instant", "button_enter"}) part(spot)->setPositionY(124);  // the ad's number of views is below
}

// --- Display

void BMContentDungeonTreasure::initializeTreasureData()
{
    // Draws what is already known before asking, so the screen isn't blank while the request is
    // under way.
    showDeal();
    if (!ModeDataManager::getInstance()->getSelectedTreasureDungeon()) ask(V2Type::DungeonTreasureSelectGroup);
}

void BMContentDungeonTreasure::showDeal()
{
    const Level* picked = ModeDataManager::getInstance()->getSelectedTreasure();
    // Keeps the chosen difficulty when a refresh brings the same dungeon. With difficulty 2 of
    // dungeon 7 on show, a pick in dungeon 7 leaves it at 2, while a pick in dungeon 8 moves to
    // the highest one open there. Without a pick level_ becomes null.
    if (!picked || !level_ || picked->DungeonId != level_->DungeonId) level_ = picked ? highestOpen(picked->DungeonId) : nullptr;

    const bool isDealt = ModeDataManager::getInstance()->getSelectedTreasureDungeon();
    const auto dungeons = ModeDataManager::getTreasureDungeonGroupList();
    showPart("container_select", isDealt);
    // The cards were made for the list as it was when the screen was built, so the shorter of the
    // two lengths limits the loop. Without a deal the cards keep their content and are hidden.
    for (std::size_t i = 0; isDealt && i < std::min(cards_.size(), dungeons.size()); ++i) cards_[i]->setDungeonSlot(dungeons[i]);

    showPart("content", level_ != nullptr);
    setVisibleTip(level_ != nullptr);
    guide_->setVisible(!level_);
    if (level_) return setUI();
    // The guide belongs to no particular dungeon, so it takes the ticket numbers of the first one.
    if (!dungeons.empty())
        writeText("lbl_tickets", text("data_treasure_tickets", dungeons.front()->EnterTicket, dungeons.front()->EnterLimit));
}

void BMContentDungeonTreasure::chooseDifficulty(int difficulty)
{
    ui::play(ui::Sound::Choose);
    // Needs a pick, as the dungeon comes from the current level_ and only the difficulty changes.
    level_ = ModeDataManager::getTreasureDungeonData(level_->DungeonId, difficulty);
    setUI();
}

void BMContentDungeonTreasure::setUI()
{
    // Stored on each redraw, so that ModeDataManager follows the difficulty on show and not just
    // the dungeon that was picked.
    ModeDataManager::getInstance()->setSelectedTreasure(level_);
    writeText("lbName", dbText(level_->DungeonName));
    writeText("lbl_level", text("data_0001", level_->Level));
    setTreasureRank();
    setInfoBox();
    setButton();
}

void BMContentDungeonTreasure::setTreasureRank()
{
    // Dereferenced at once, so the dungeon's list must not be empty.
    const int open = highestOpen(level_->DungeonId)->Difficulty;
    std::vector<RankStrip::Rank> ranks;
    // Only the first locked difficulty tells the level it requires. If the highest open one is 2,
    // then 3 shows its ReqLevel and 4 gets an empty text.
    for (const Level* level : ModeDataManager::getTreasureDungeonList(level_->DungeonId))
        ranks.push_back(
            {level->Difficulty, dbText(level->TextDifficulty), level->Difficulty == open + 1 ? text("data_0001_07", level->ReqLevel) : ""});
    ranks_->show(ranks, open, level_->Difficulty);
}

void BMContentDungeonTreasure::setInfoBox()
{
    const TreasureDungeonType type = level_->getType();
    const int targets = ModeDataManager::getTreasureDungeonMobCnt(level_);
    const FloatsInteger each = ModeDataManager::getTreasureDungeonPerDropQnty(level_);
    writeText("lbl_detail_title", dbText(level_->TextDifficulty));
    // The same text field is filled with different values for each type, so the order of arguments
    // has to match the texts in the data: amount per drop and time for Gold, targets and time for
    // Ruby, targets and amount for the others.
    writeText("lbl_detail", type == TreasureDungeonType::Gold   ? descriptText(level_->DetailsText_01, each.toString(), level_->TimeLimit)
                            : type == TreasureDungeonType::Ruby ? descriptText(level_->DetailsText_01, targets, level_->TimeLimit)
                                                                : descriptText(level_->DetailsText_01, targets, each.toInt()));
    writeText("lbl_reward_title", text("data_0001", level_->Level));
    // Key counts one for every two targets, rounded down by the integer division: 9 targets give
    // 4.
    writeText("lbl_reward", type == TreasureDungeonType::Ruby  ? descriptText(level_->DetailsText_02, level_->QuantityMax)
                            : type == TreasureDungeonType::Key ? descriptText(level_->DetailsText_02, targets / 2)
                                                               : descriptText(level_->DetailsText_02));
}

/// Shows the buttons for playing if there is a ticket, otherwise those for getting one.
void BMContentDungeonTreasure::setButton()
{
    // lockedWhile and unlock also call this, outside setUI, and showDeal may have set level_ to
    // null in the meantime.
    if (!level_) return;
    const bool hasTicket = level_->EnterTicket > 0;
    for (auto* button : {instant_, enter_}) button->setVisible(hasTicket && !isButtonLocked_);
    // The element type is spelled out because the two pointers have different types, from which a
    // plain braced list can't be deduced. While the lock is on, both loops hide their buttons.
    for (auto* button : std::initializer_list<Node*>{buyTicket_, adTicket_}) button->setVisible(!hasTicket && !isButtonLocked_);

    PriceButton::show(instant_, {ItemCategory::Ruby, Level::kInstantCostItemId, level_->InstantQuantity},
                      text("data_0059_02", level_->InstantQuantity));
    DungeonEntry::showTickets(enter_, level_->EnterTicket, level_->EnterLimit);

    // With a maximum of 3, an ExtraCount of 2 still allows one more; at 3 the ad button is
    // disabled and a tap on it only shows the notice set in createButton.
    const bool isOnOffer = level_->ExtraCount < level_->maxExtraCount;
    adTicket_->setBuyEnabled(isOnOffer);
    adTicket_->setAdButton(AdType::TreasureTicket);
    const auto* cost = level_->nextExtraCost;
    // Also taken when there is no next price, as the lines below read it through the pointer.
    if (!isOnOffer || !cost) return PriceButton::show(buyTicket_, text("ui_0021_15"), text("ui_0081_45_01"));
    PriceButton::show(buyTicket_, {cost->ItemCategory, cost->ItemId, cost->Quantity}, text("data_0060_15", cost->Quantity));
}
