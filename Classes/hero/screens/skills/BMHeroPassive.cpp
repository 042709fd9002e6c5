#include "hero/screens/skills/BMHeroPassive.h"

#include "data/DataHelper.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/SkillDB.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/skills/HeroPassiveSlot.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;
using DB::Struct::Hero::kTopGrade;

namespace {

constexpr float kSlotScale = 0.85f;
constexpr float kSlotStep = 124;
constexpr float kTrackHeight = 20;

float middleOf(int grade) { return kSlotStep * (float(grade) - 0.5f); }

}  // namespace

bool BMHeroPassive::init()
{
    loadCsb();
    heroes::addSwipeArea(getArea(), -1, [this] { return getSlideDelegate(); });
    loadLayout("res/dev/csb/popup/hero/HeroUpGrade.csb", getArea())->setPosition(heroes::kTabPanelPlace);
    writeText("lbl_tips", text("ui_0005_32"));
    writeText("lbl_next", text("ui_hero_next_grade"), {.bold = true});
    bind("list_passives", view_);
    createPassiveSlot();
    return true;
}

void BMHeroPassive::createPassiveSlot()
{
    const float height = view_->getContentSize().height;
    view_->setInnerSize({kSlotStep * kTopGrade, height});

    track_ = ui::add(view_, PLoadingBar::create(), ui::at({kSlotStep * kTopGrade / 2, height / 2}));
    track_->setLoadingBar("res/dev/ui/menu/hero/img/img_yingxiong_xingji_jindu_bj.png",
                          "res/dev/ui/menu/hero/img/img_yingxiong_xingji_jindu.png");
    track_->setLoadingBarContentSize({middleOf(kTopGrade) - middleOf(1), kTrackHeight});

    for (int grade = 1; grade <= kTopGrade; ++grade) {
        auto* slot = slots_[grade] = ui::add(view_, HeroPassiveSlot::create(), ui::at({middleOf(grade), height / 2}));
        slot->setName(format("passive_%d", grade));
        slot->setHeroPassiveSlotScale(kSlotScale);
        slot->setUpdateUIDelegate(this);
    }
}

void BMHeroPassive::setData(const Payload&)
{
    const auto* hero = heroes::find(getHeroID());
    if (!hero) return;
    const auto& skills = DB::table<DB::SkillDB>();
    for (const auto& [grade, slot] : slots_) {
        auto* skill = skills.getSetData(hero->HeroId, grade);
        slot->setVisible(skill != nullptr);
        slot->setData(skill);
    }

    const auto* next = skills.getSetData(hero->HeroId, hero->Grade + 1);
    const int reached = std::min(hero->Grade + 1, kTopGrade);
    track_->setPercent(std::ceil(100.f * float(reached - 1) / (kTopGrade - 1)));
    scrollTo(reached);
    showPart("lbl_next", next != nullptr);
    writeText("lbl_desc", next ? descriptText(next->DetailsText_Up) : text("ui_hero_all_passives"));
}

void BMHeroPassive::scrollTo(int grade) { view_->setInnerPosition({view_->getContentSize().width / 2 - middleOf(grade), 0}); }

void BMHeroPassive::updateUI(UpType, const Payload& data)
{
    const auto slot = slots_.find(VMHelper::getInt(data.as<ValueMap>(), "ReqGrade"));
    if (slot != slots_.end()) slot->second->reloadUI();
}
