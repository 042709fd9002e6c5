/*
 * Lays out one slot for each grade at equal steps, with a bar behind them. createIn() has to run
 * once before show(), which gives the slots the hero's skills, fills the bar and scrolls to the
 * next grade.
 */
#include "hero/screens/skills/PassiveTrack.h"

#include "data/DataHelper.h"
#include "engine/ui/ScrollView.h"
#include "hero/model/SkillDB.h"
#include "hero/screens/skills/HeroPassiveSlot.h"
#include "ui/Screen.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;
using DB::Struct::Hero::kTopGrade;

namespace {

constexpr float kSlotScale = 0.85f;
constexpr float kSlotStep = 124;
constexpr float kBarHeight = 20;

// Grades count from 1, so the first middle is at 62 and the second at 186.
float middleOf(int grade) { return kSlotStep * (float(grade) - 0.5f); }

}  // namespace

void PassiveTrack::createIn(ScrollView* view)
{
    view_ = view;
    const float height = view->getContentSize().height;
    view->setInnerSize({kSlotStep * kTopGrade, height});

    bar_ = ui::add(view, PLoadingBar::create(), ui::at({kSlotStep * kTopGrade / 2, height / 2}));
    bar_->setLoadingBar("res/dev/ui/menu/hero/img/img_yingxiong_xingji_jindu_bj.png",
                        "res/dev/ui/menu/hero/img/img_yingxiong_xingji_jindu.png");
    // The bar runs from the middle of the first slot to the middle of the last, so its ends lie
    // under slots.
    bar_->setLoadingBarContentSize({middleOf(kTopGrade) - middleOf(1), kBarHeight});

    for (int grade = 1; grade <= kTopGrade; ++grade) {
        auto* slot = slots_[grade] = ui::add(view, HeroPassiveSlot::create(), ui::at({middleOf(grade), height / 2}));
        slot->setName(format("passive_%d", grade));
        slot->setHeroPassiveSlotScale(kSlotScale);
    }
}

void PassiveTrack::show(const DB::Struct::Hero::UserData& hero)
{
    for (const auto& [grade, slot] : slots_) {
        auto* skill = DB::table<DB::SkillDB>().getSetData(hero.HeroId, grade);
        // A grade without a skill is hidden, because setData(nullptr) would leave the previous
        // skill in the slot.
        slot->setVisible(skill != nullptr);
        slot->setData(skill);
    }
    // At grade 2 the next one is 3, and the bar fills 2 of its kTopGrade - 1 steps, ending under
    // slot 3. The cap keeps a hero at the top grade on the last slot.
    const int reached = std::min(hero.Grade + 1, kTopGrade);
    bar_->setPercent(ui::percentOf(reached - 1, kTopGrade - 1));
    view_->setInnerPosition({view_->getContentSize().width / 2 - middleOf(reached), 0});
}
