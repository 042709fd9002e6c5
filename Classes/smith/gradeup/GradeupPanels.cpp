#include "smith/gradeup/GradeupPanels.h"

#include "app/GameController.h"
#include "data/DataHelper.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/SkillDB.h"
#include "items/data/KorvoItemController.h"
#include "items/screens/ItemTexts.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "ui/ItemStatView.h"
#include "ui/widgets/CardSlot.h"

using namespace engine;
using namespace DB::Struct;

namespace {

using StatRows = std::array<StatSlot*, 2>;

constexpr Size kPanel{610, 530};
constexpr Size kSide{276, 490};
constexpr Size kStats{252, 100};
constexpr Size kSubStats{240, 124};
constexpr float kSideShift = 167;  // from the middle
constexpr std::string_view kInset = "res/dev/ui/menu/basic/img/img_bg_menu_box_01.png";
constexpr std::string_view kArrow = "res/dev/ui/common/icon/img/icon_arrow_right_01.png";

CardSlot* addCard(Node* parent, float scale, float belowTop)
{
    auto* card = ui::add(parent, CardSlot::create(), ui::at(UIPoint::TopCenter, {0, -belowTop}));
    card->setScale(scale);
    card->addSpineAnimation("res/local/spine/ui/slot_upgrade_equipment/", "");
    return card;
}

Text* addTitle(Node* parent, const std::string& title, float x, float y, std::string_view name = {})
{
    return ui::addText(parent, title,
                       {.size = 24, .color = ui::kGold, .bold = true, .at = ui::at({kPanel.width / 2 + x, y}), .name = name});
}

StatRows addStatRows(Node* box)
{
    StatRows rows{ui::add(box, StatSlot::create(), UIPoint::TopCenter), ui::add(box, StatSlot::create(), UIPoint::BottomCenter)};
    for (StatSlot* row : rows) {
        row->setContentSize({kStats.width, kStats.height / 2 - 3});
        row->setBlackLayout(true);
    }
    return rows;
}

StatContainer::Stats statsOf(const Item::UserData& piece, int level)
{
    return ItemStatView::getStatContainer(STAT::Category::Equipment, piece.Id, piece.StatGroupGrouping, piece.Grade, level)->getStatList();
}

/// Shows the first stats that aren't effects; a row without a stat looks locked.
void showMainStats(const StatRows& rows, StatContainer::Stats stats, bool isGain)
{
    std::erase_if(stats, [](const StatClass* stat) { return stat->getStatData()->isEffectLine(); });
    for (std::size_t index = 0; index < rows.size(); ++index) {
        rows[index]->setStatSlotType(StatSlotType::Bonus);
        if (const StatClass* stat = index < stats.size() ? stats[index] : nullptr)
            rows[index]->setData(stat->getStatData()->TypeData, STAT::typeOf(stat->getStatType()), stat->getStatValue());
        else
            rows[index]->setData(nullptr, 0, 0);
        rows[index]->setFontColor(isGain ? ui::kGain : Color::white);
    }
}

}  // namespace

// ---- One side

bool SlotGradeup::init()
{
    if (!Layout::init()) return false;
    setContentSize(kSide);
    ui::addPicture(this, kInset, {.size = kSide, .border = 20});
    card_ = addCard(this, 0.95f, 16);

    auto* stats = ui::addBox(this, kStats, {.at = ui::at(UIPoint::BottomCenter, {0, kSubStats.height + 22})});
    GameController::callLuaGlobalFunc("SlotGradeup_createStat", stats, kSide.width, kSide.height);
    rows_ = addStatRows(stats);

    subStats_ = ui::addScroll(this, kSubStats, {.at = ui::at(UIPoint::BottomCenter, {0, 12}), .name = "scorllView"});
    GameController::callLuaGlobalFunc("SlotGradeup_createSubStat", this, kSide.width, kSide.height);
    return true;
}

void SlotGradeup::setData(const Hero::UserData& hero, bool isNext)
{
    const int grade = isNext ? std::min(hero.Grade + 1, Hero::kTopGrade) : hero.Grade;
    card_->setCardSlotType(CardSlotType::Hero)->setData(hero.BasicData, true);
    card_->setGrade(grade);
    card_->enabledButton(false);

    const StatContainer* own = StatManager::getInstance()->findStatContainer(STAT::Category::Basic, hero.HeroId);
    for (const StatClass* stat : own ? own->getStatList() : StatContainer::Stats()) {
        const int type = STAT::typeOf(stat->getStatType());
        if (type < STAT::Attack || type > std::ssize(rows_)) continue;
        const FloatsInteger value = stat->getStatValue(isNext);
        StatSlot* row = rows_[type - STAT::Attack];
        row->setStatSlotType(StatSlotType::Hero);
        row->setData(stat->getStatData()->TypeData, type, value);
        row->setString(StatManager::convertStrStatValue(type, value, true));
        row->setFontColor(isNext ? ui::kGain : Color::white);
    }

    const auto* skill = DB::table<DB::SkillDB>().getSetData(hero.HeroId, grade);
    setSubStat(skill ? descriptText(skill->DetailsText_Up2) : "");
}

void SlotGradeup::setData(const Item::UserData& piece, bool isNext)
{
    const auto* nextKind =
        isNext ? KorvoItemController::getInstance()->getBasicData(ItemType::Equipment, piece.BasicData->NextEquipmentId) : nullptr;
    card_->setCardSlotType(CardSlotType::Equipment)->setData(nextKind ? nextKind : piece.BasicData, true);
    card_->setGrade(isNext ? std::min(piece.Grade + 1, piece.GradeMaximum) : piece.Grade);
    card_->enabledButton(true);

    const auto stats = nextKind ? ItemStatView::getStatContainer(nextKind)->getStatList() : statsOf(piece, piece.BuildUp);
    showMainStats(rows_, stats, isNext);
    setSubStat(effectLines(stats));
}

void SlotGradeup::setSubStat(std::string_view lines)
{
    subStats_->removeAll();
    auto* label = ui::addText(subStats_, lines, {.size = 20, .area = {kSubStats.width, 0}, .align = AlignX::Left});
    subStats_->setInnerSize({kSubStats.width, label->getContentSize().height});
    ui::place(label, UIPoint::TopLeft);
}

void SlotGradeup::playGradeupAnimation(std::string_view name) { card_->playAnimation(name, false); }

// ---- A grade

bool ContainerGradeup::init()
{
    if (!Layout::init()) return false;
    setContentSize(kPanel);
    current_ = ui::add(this, SlotGradeup::create(), ui::at(UIPoint::BottomCenter, {-kSideShift, 0}));
    next_ = ui::add(this, SlotGradeup::create(), ui::at(UIPoint::BottomCenter, {kSideShift, 0}));
    current_->setName("current");
    next_->setName("next");
    ui::addPicture(this, kArrow, {.scale = 1.2f, .at = ui::at(UIPoint::Center, {0, 100})});
    addTitle(this, text("ui_0005_09"), -kSideShift, kSide.height + 20);
    nextTitle_ = addTitle(this, "", kSideShift, kSide.height + 20, "lbNextTitle");
    GameController::callLuaGlobalFunc("ContainerGradeup_createUI", this);
    return true;
}

void ContainerGradeup::setData(const Hero::UserData& hero)
{
    const bool hasNext = hero.Grade < Hero::kTopGrade;
    current_->setData(hero, false);
    next_->setData(hero, hasNext);
    nextTitle_->setString(text(hasNext ? "ui_0013_42" : "ui_0005_07"));
}

void ContainerGradeup::setData(const Item::UserData& piece)
{
    current_->setData(piece, false);
    next_->setData(piece, piece.hasGradesLeft());
    nextTitle_->setString(text(piece.hasGradesLeft() || piece.hasLevelsLeft() ? "ui_0013_42" : "ui_0005_07"));
}

void ContainerGradeup::playGradeupAnimation(std::string_view name)
{
    for (auto* side : {current_, next_}) side->playGradeupAnimation(name);
}

// ---- A level

bool ContainerBuildup::init()
{
    if (!Layout::init()) return false;
    setContentSize(kPanel);
    ui::addPicture(this, kInset, {.size = kPanel, .border = 20});
    card_ = addCard(this, 1.35f, 28);

    const auto addSide = [this](float x, const std::string& title, std::string_view name, std::string_view scriptHook) {
        GameController::callLuaGlobalFunc(scriptHook, addTitle(this, title, x, kStats.height + 48));
        return addStatRows(ui::addBox(this, kStats, {.at = ui::at(UIPoint::BottomCenter, {x, 24}), .name = name}));
    };
    currentRows_ = addSide(10 - kSideShift, text("ui_0005_09"), "bgStat_0", "ContainerBuildup_createItemCurStatSlots");
    nextRows_ = addSide(kSideShift - 10, text("ui_0005_04"), "bgStat_1", "ContainerBuildup_createItemNextStatSlots");
    ui::addPicture(this, kArrow, {.at = ui::at({kPanel.width / 2, 24 + kStats.height / 2})});
    GameController::callLuaGlobalFunc("ContainerBuildup_createUI", this);
    return true;
}

void ContainerBuildup::setData(const Item::UserData& piece)
{
    card_->setCardSlotType(CardSlotType::Equipment)->setData(piece.BasicData, true);
    card_->setGrade(piece.Grade);
    card_->enabledButton(false);
    showMainStats(currentRows_, statsOf(piece, piece.BuildUp), false);
    showMainStats(nextRows_, statsOf(piece, piece.BuildUp + 1), true);
}

void ContainerBuildup::playGradeupAnimation(std::string_view name) { card_->playAnimation(name, false); }
