#include "modes/dungeon_screens/daily/BMContentDungeonDaily.h"

#include "app/PlayerPrefs.h"
#include "app/TimeManager.h"
#include "engine/action/Actions.h"
#include "engine/skeleton/Skeleton.h"
#include "foundation/VMHelper.h"
#include "items/screens/PriceButton.h"
#include "modes/dungeon/DungeonPlays.h"
#include "modes/dungeon/ModeDataManager.h"
#include "modes/dungeon_screens/BMDungeonSlot.h"
#include "modes/dungeon_screens/DungeonEntry.h"
#include "modes/dungeon_screens/RankStrip.h"
#include "party/editors/ContainerPartyFormation.h"

using namespace engine;

namespace {

const ContentScreenClass<BMContentDungeonDaily> screenClass({MainMenu::DailyDungeon});

using Daily = ModeDataManager::Daily;

constexpr ModeType kMode = ModeType::DailyDungeon;
constexpr float kNameRoom = 150;  // the space before the zone

constexpr struct {
    std::string_view holder, picture;
    std::string Daily::* rate;
} kStones[] = {
    {"slot1", "res/dev/ui/common/icon/img/icon_stone_fire.png", &Daily::TextRate1},
    {"slot2", "res/dev/ui/common/icon/img/icon_stone_water.png", &Daily::TextRate2},
    {"slot3", "res/dev/ui/common/icon/img/icon_stone_nature.png", &Daily::TextRate3},
    {"slot4", "res/dev/ui/common/icon/img/icon_stone_random.png", &Daily::TextRate4},
    {"slot_stone", "res/dev/ui/common/icon/img/icon_stone_soul.png", &Daily::TextRate5},
};

constexpr struct {
    std::string_view label;
    int stars;
    std::string Daily::* rate;
} kGrades[] = {{"label_rate1", 3, &Daily::TextRate6}, {"label_rate2", 4, &Daily::TextRate7}, {"label_rate3", 5, &Daily::TextRate8}};

std::string rankKey(int dungeonId) { return format("save.dungeon.daily.rank.%d", dungeonId); }

int openRankOf(const Daily& level)
{
    return std::min(level.LastRank + 1, int(ModeDataManager::getDailyDungeonList(level.DungeonId).size()));
}

}  // namespace

void BMContentDungeonDaily::loadData()
{
    const auto* data = getUserData().as<ValueMap>();
    const int id = data ? VMHelper::getInt(*data, "DungeonId") : ModeDataManager::getInstance()->getSelectedDailyDungeonId();
    const Level* remembered = ModeDataManager::getDailyDungeonData(id, PlayerPrefs::getInstance()->getForKey(rankKey(id), 1));
    level_ = remembered && remembered->Rank <= openRankOf(*remembered) ? remembered : ModeDataManager::getDailyDungeonData(id, 1);
}

void BMContentDungeonDaily::createContentUI()
{
    loadLayout("res/dev/csb/menu/dungeon/daily/content_detail_dungeon_daily.csb", getMainContent());
    card_ = ui::add(part("node_slot"), BMDungeonSlot::create(this));
    zone_ = addZoneLabel(part("content_daily"), {530, 318});
    ranks_ = ui::add(part("difficulty_menu"), RankStrip::create("ui_0018_04", [this](int rank) { chooseRank(rank); }));
    createRewardBox();
    createFormation();
    choose(level_);
    setTimer();
    ui::onNewDay(this, [this] { setButton(); });
    loadComplete();
    loadTip(MainMenu::DailyDungeon);
}

void BMContentDungeonDaily::createRewardBox()
{
    writeText("lbl_rewards", text("ui_0042_03"));
    for (const auto& stone : kStones) {
        auto* slot = stones_.emplace_back(ui::add(part(stone.holder), CustomUI::create()));
        slot->setButton("res/dev/ui/common/base/img/img_bg_slot_equipment.png");
        slot->setAnimation("res/local/spine/ui/slot_dungeon_items/", "");
        ui::addPicture(slot, stone.picture, {.at = ui::at(UIPoint::Center, {0, 10}), .order = UIOrder::Topmost, .name = "stone"});
        ui::addText(slot, "", {.size = 20, .at = ui::at(UIPoint::BottomCenter, {0, 6}), .order = UIOrder::Topmost, .name = "lbl_rate"});
    }
}

void BMContentDungeonDaily::createFormation()
{
    writeText("lbl_party", text("ui_0024"));
    auto* power = ui::addButton(part("party_rating"), {.picture = "res/dev/ui/menu/basic/img/img_bg_textbox_01.png",
                                                       .icon = "res/dev/ui/common/icon/img/icon_combat_rating.png",
                                                       .size = {200, 50},
                                                       .tap = {.sound = ui::Sound::None},
                                                       .name = "lbl_power"});
    party_ = ui::add(part("party_formation"), ContainerPartyFormation::create());
    party_->setName("partyFormation");
    party_->setUpdateCallback([this, power] { power->setString(party_->getEnteringPower().toString()); });
    offerPartyPopup(kMode, [this] { party_->setData(kMode); });

    enter_ =
        addActionButton("btn_node", "btn_enter", ButtonLook::Yellow + ButtonLook::Big, ui::Sound::EnterFight, [this] { enterDaily(); });
    enter_->setContentSize({260, 80});
}

void BMContentDungeonDaily::setTimer()
{
    ui::repeatEvery(this, 1,
                    [this] { writeText("lbl_timer", text("data_0067_04", TimeManager::getInstance()->getAfterString(ResetType::Daily))); });
}

// --- The choice

void BMContentDungeonDaily::setSelectedUI(const Payload& level)
{
    if (level.as<Level>()) choose(level.as<Level>());
}

void BMContentDungeonDaily::choose(const Level* level)
{
    level_ = level;
    ModeDataManager::getInstance()->setSelectedFight(kMode, level);
    setUI();
}

void BMContentDungeonDaily::chooseRank(int rank)
{
    if (rank == level_->Rank) return;
    ui::play(ui::Sound::Choose);
    choose(ModeDataManager::getDailyDungeonData(level_->DungeonId, rank));
    ranks_->shake();
}

// --- Display

void BMContentDungeonDaily::setUI()
{
    setButton();
    party_->setData(kMode);
    if (!level_) return;

    card_->setDungeonSlot(level_);
    ui::fitLine(writeText("lbName", dbText(level_->DungeonName + "_01")), kNameRoom);
    writeText("bg_info01", descriptText(level_->TextDungeonInfo1));
    writeText("bg_info02", descriptText(level_->TextDungeonInfo2));
    showZone(zone_, level_->Zone);
    setDailyRank();
    setRewardBox();
}

void BMContentDungeonDaily::setDailyRank()
{
    std::vector<RankStrip::Rank> ranks;
    for (const Level* level : ModeDataManager::getDailyDungeonList(level_->DungeonId))
        ranks.push_back({level->Rank, dbText(level->TextDifficulty), text("data_0022_10", level->Zone)});
    ranks_->show(ranks, openRankOf(*level_), level_->Rank);
}

void BMContentDungeonDaily::setRewardBox()
{
    for (std::size_t i = 0; i < stones_.size(); ++i) {
        const std::string rate = descriptText(level_->*kStones[i].rate);
        ui::Parts slot(stones_[i]);
        slot.writeText("lbl_rate", rate);
        slot.part("stone")->setOpacity(rate == "0%" ? 110 : 255);
        if (rate == "0%")
            stones_[i]->stopAnimation();
        else
            stones_[i]->playAnimation("slot_idle", true);
    }
    for (const auto& grade : kGrades) writeText(grade.label, text("ui_dungeon_grade_rate", grade.stars, descriptText(level_->*grade.rate)));
    writeText("label_rate_coin", text("ui_dungeon_hero_stones", descriptText(level_->TextAmount1)));
}

void BMContentDungeonDaily::setButton()
{
    if (!level_ || level_->EnterTicket <= 0) return PriceButton::show(enter_, text("ui_0050_01"), text("ui_0019_28"));
    DungeonEntry::showTickets(enter_, level_->EnterTicket + level_->ExtraCount, level_->EnterLimit);
    if (!level_->isOpen) PriceButton::setObstacle(enter_, text("ui_0019_22"));  // a new day may begin while it is shown
}

void BMContentDungeonDaily::enterDaily()
{
    DungeonEntry::whenReady(this, kMode, level_, [this] {
        PlayerPrefs::getInstance()->setForKey(rankKey(level_->DungeonId), level_->Rank);
        DungeonEntry::start(this, kMode, [](PlayMode::Done begun) { PlayMode::beginPlayDaily(1, 1, begun); });
    });
}
