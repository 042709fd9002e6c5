/*
 * Fills the skill tab from two sources: the hero found by getHeroID() and the hero's skill for
 * grade 1. init() builds the badge, three value rows and five attribute slots once, and setData()
 * then only refills them. It reads the current hero and ignores its payload, so the StatsChanged
 * listener can call it with an empty one. The rows share one background, and setSkillStat() has to
 * decide which of them are visible before arrangeStatRows() sizes and stacks them.
 */
#include "hero/screens/skills/BMHeroSkill.h"

#include "data/DataHelper.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/model/SkillDB.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/skills/SlotHeroAttribute.h"
#include "stats/BTSManager.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"

#include <cmath>

using namespace engine;

namespace {

constexpr Size kIcon{96, 96};
constexpr Size kStatRow{177, 46};

/// A row of the skill's values: the stat type that has its icon, and its tooltip.
struct SkillValue {
    int statType;
    std::string_view name;
    std::string_view details;
};
constexpr SkillValue kInvulnerableTime{31, "db_stat_7031", "stattype_7031"};
constexpr SkillValue kShieldShare{32, "db_stat_7032", "stattype_7032"};
constexpr SkillValue kStrength{STAT::Attack, "db_stat_0007_02", "stattype_0007_01"};
constexpr SkillValue kCoolTime{STAT::SkillSpeed, "db_stat_0006_02", "stattype_0006_01"};

void showValue(StatSlot* row, const SkillValue& kind, std::string_view value)
{
    // A stat type without UI data gives an empty icon name, while the value and the tooltip are
    // still set.
    const auto* type = StatManager::getStatUIData(kind.statType);
    const std::string icon = type ? type->Icon : "";
    row->setSpriteFrame(icon);
    row->setString(value);
    // The handler keeps its own copies of the icon and the texts' views. The views point to string
    // literals, so they stay valid as long as the row can be tapped.
    ui::onTap(row, [icon, kind] { heroes::showTooltip(icon, kind.name, kind.details); }, {.sound = ui::Sound::None});
}

/// Skill speed and skill damage never weaken a skill.
double factorOf(int heroId, STAT::Type stat)
{
    // Turns a stat into a multiplier of at least 1: a stat of 1.2 times kFullRate gives 1.2, half
    // of kFullRate gives 1. An unknown hero also gives 1, so callers can multiply or divide by the
    // result without a check.
    const KorvoHeroClass* hero = KorvoHeroClassManager::getInstance()->getHeroClass(heroId);
    return hero ? std::max(hero->getStat(stat).toDouble() / STAT::kFullRate, 1.0) : 1;
}

}  // namespace

bool BMHeroSkill::init()
{
    loadCsb();
    loadLayout("res/dev/csb/popup/hero/HeroSkill.csb", getArea())->setPosition(heroes::kTabPanelPlace);
    writeText("lbl_attributes", text("ui_hero_attributes"), {.bold = true});
    createSkillInfo();
    createSkillStat();
    createAttribute();
    listen(HeroEvent::StatsChanged, [this](const Payload&) { setData({}); });
    return true;
}

void BMHeroSkill::createSkillInfo()
{
    badge_ = ui::add(part("ph_skill"), CustomUI::create(), ui::at(Vec2{40, -40}), 1);
    badge_->setName("skill_type");
    badge_->setButton("res/dev/ui/menu/hero/img/img_slot_skilltype.png");
}

void BMHeroSkill::createSkillStat()
{
    // The index grows while the name is made, so the rows are called skill_stat_1 to skill_stat_3.
    for (int index = 0; StatSlot * *row : {&effectRow_, &coolTimeRow_, &buffRow_}) {
        *row = ui::add(part("bg_skill_stats"), StatSlot::create());
        (*row)->setName(format("skill_stat_%d", ++index));
        (*row)->setContentSize(kStatRow);
        (*row)->setSideSpace(8);
        (*row)->setIconScale(0.77f);
    }
    ui::addText(buffRow_, text("ui_0060"), {.size = 14, .at = ui::at({24, 9}), .order = UIOrder::Topmost, .name = "buffslotText"});
}

void BMHeroSkill::arrangeStatRows()
{
    // Needs the final visibility of the three rows. If only the cool time and the buff are shown,
    // the background becomes 92 high, with the cool time at 0 and the buff at -46.
    const std::vector<StatSlot*> rows{effectRow_, coolTimeRow_, buffRow_};
    const auto shown = std::ranges::count_if(rows, [](const Node* row) { return row->isVisible(); });
    // The background is resized before the rows are placed, because they are placed from its top
    // left corner.
    part("bg_skill_stats")->setContentSize({kStatRow.width, kStatRow.height * float(shown)});
    for (int index = 0; StatSlot * row : rows) {
        if (!row->isVisible()) continue;
        // The index counts shown rows only, so the dark stripe still alternates when a row above
        // is hidden.
        row->setBlackLayout(index % 2 == 1);
        ui::place(row, ui::at(UIPoint::TopLeft, {0, -kStatRow.height * float(index++)}));
    }
}

void BMHeroSkill::createAttribute()
{
    auto* list = part<ScrollView>("list_stats");
    // Two columns and three rows fill the list without scrolling. Five attributes leave the last
    // cell empty.
    const ui::Grid grid{2, {list->getContentSize().width / 2, list->getContentSize().height / 3}};
    for (int index = 0; SlotHeroAttribute * &slot : attributes_) {
        slot = ui::add(list, SlotHeroAttribute::create(grid.cell), ui::gridPlace(grid, index));
        // Shades the middle row: indexes 2 and 3 divided by two columns give 1. The index must not
        // be raised before this test, and it is raised for the name below.
        if (index / grid.columns == 1) slot->setBackground(Color::black, 51);
        slot->setName(format("attribute_%d", ++index));
    }
}

void BMHeroSkill::setData(const Payload&)
{
    const auto* hero = heroes::find(getHeroID());
    // Without a hero the tab keeps what it showed before.
    if (!hero) return;
    const Skill* skill = DB::table<DB::SkillDB>().getSetData(hero->HeroId, 1);
    showPart("skill", skill && skill->Info);
    if (skill && skill->Info) {
        setSkillInfo(*skill);
        setSkillStat(*skill);
    }
    // Slots beyond the hero's attributes get null, which hides them. Attributes beyond the fifth
    // are not shown.
    for (std::size_t i = 0; i < attributes_.size(); ++i)
        attributes_[i]->setData(i < hero->Attributes.size() ? hero->Attributes[i] : nullptr);
}

void BMHeroSkill::setSkillInfo(const Skill& skill)
{
    const auto* info = skill.Info;
    setPartPicture("img_skill", info->Icon);
    ui::scaleToFit(part("img_skill"), kIcon);
    onTap("img_skill", [info] { heroes::showTooltip(info->Icon, info->SkillName, info->DetailsText, true); });
    writeText("lbl_skill_name", dbText(info->SkillName), {.bold = true});
    writeText("lbl_skill_detail", descriptText(info->DetailsText));

    const auto* type = DB::table<DB::SkillDB>().getTypeData(info->Target);
    // The badge is hidden before the early return, so the icon of a previous skill doesn't stay on
    // screen.
    badge_->setVisible(type != nullptr);
    if (!type) return;
    badge_->setIcon(type->Icon);
    ui::scaleToFit(badge_->findUI(Custom::UI::ICON), badge_->getContentSize() * 0.8f);
    ui::onTap(badge_, [type] { heroes::showTooltip(type->Icon, type->Name, type->DetailsText); });
}

void BMHeroSkill::setSkillStat(const Skill& skill)
{
    using Effect = ::Skill::EffectType;
    const Effect effect = skill.Info->getEffect();
    // The rate at the skill's current level is read in two ways below: as a time for
    // invulnerability, and as a share for a shield, where 0.25 becomes 25.00%.
    const double rate = skill.getRate(skill.BuildUp);
    effectRow_->setVisible(effect != Effect::Buff);
    if (effect == Effect::Invulnerable) {
        showValue(effectRow_, kInvulnerableTime, text("data_0012_04", rate));
    } else if (effect == Effect::Shield) {
        showValue(effectRow_, kShieldShare, format("%.2f%%", rate * 100));
    } else {
        // Only a damage skill grows with the hero's skill damage. With a build-up rate of 150 and
        // a factor of 1.2 the row shows 180, rounded to the nearest whole number.
        const double factor = effect == Effect::Damage ? factorOf(skill.CharId, STAT::SkillDamage) : 1;
        const double percent = BTSManager::getBuffBuildupRate(&skill, skill.BuildUp) * factor;
        showValue(effectRow_, kStrength, text("data_0016_04", unsigned(std::lround(percent))));
    }

    // CoolTime is in hundredths: 1200 at a speed of 1.25 gives 12 / 1.25 = 9.6. A skill that isn't
    // active ignores the hero's skill speed.
    const double speed = skill.Info->isActive() ? factorOf(skill.CharId, STAT::SkillSpeed) : 1;
    showValue(coolTimeRow_, kCoolTime, text("data_0012_04", skill.CoolTime * 0.01 / speed));

    // The buff's bonus in battle.
    const auto* buff = skill.Buff;
    // A buff without a stat counts as no buff, since the row would have no value to show.
    const auto* stat = buff ? heroes::firstStatOf(buff->StatGroupGrouping) : nullptr;
    buffRow_->setVisible(stat != nullptr);
    // Must come after the last setVisible() and before the return, or a skill without a buff would
    // keep the previous skill's layout.
    arrangeStatRows();
    if (!stat) return;
    buffRow_->setSpriteFrame(buff->Icon);
    ui::scaleToFit(buffRow_->findUI(Custom::UI::ICON), {32, 32});
    // The stat's rate is in hundredths of a percent: 1250 is shown as 12.5%.
    buffRow_->setString(format("%.1f%%", stat->getSkillRate(skill.BuildUp).toDouble() * 0.01));
    ui::onTap(buffRow_, [buff] { heroes::showTooltip(buff->Icon, buff->BuffName, buff->DetailsText); }, {.sound = ui::Sound::None});
}
