/*
 * Draws one skill in a state that follows from the hero's grade and the skill's required one.
 * setData() stores the skill and reloadUI() derives the rest: setSlot() sets the frame, size and
 * icon, then the grade or the level bar is placed below, and the arrow marks the skill that the
 * next grade unlocks. A tap looks up the hero again, so it follows the grade at that moment and
 * not the one last drawn.
 */
#include "hero/screens/skills/HeroPassiveSlot.h"

#include "engine/skeleton/Skeleton.h"
#include "hero/screens/HeroViews.h"
#include "ui/Screen.h"
#include "ui/UIHelper.h"
#include "ui/popups/ReportingPopup.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;

namespace {

constexpr std::string_view kOpenFrame = "res/dev/ui/menu/basic/img/img_yingxiong_xingji_jinengkuang01.png";
constexpr std::string_view kLockedFrame = "res/dev/ui/menu/basic/img/img_yingxiong_xingji_jinengkuang02.png";
constexpr std::string_view kArrow = "arrow";
constexpr Size kFrame{96, 96};
constexpr float kIconShare = 0.84f;
constexpr float kFoot = -14;
constexpr int kAbove = int(Custom::UI::TEXT);

}  // namespace

bool HeroPassiveSlot::init()
{
    if (!CustomUI::init()) return false;
    setButton(kLockedFrame);
    setFitsPicture(false);
    picture_ = ui::add(this, Sprite::create(), UIPoint::Center, int(Custom::UI::ICON));
    chance_ = ui::addText(this, "", {.size = 18, .order = kAbove, .name = "lbl_chance"});
    // The digit gives the text a height, from which the picture beside it is centred on the next
    // line. setData() replaces it.
    grade_ = ui::addText(this, "8", {.size = 20, .order = kAbove, .name = "lbl_grade"});
    ui::addPicture(grade_, "res/dev/ui/menu/basic/img/img_yingxiong_xingji_icon_xing_xiao.png",
                   {.scale = 0.8f, .at = ui::at({-3, grade_->getContentSize().height / 2}, {1, 0.5f})});
    bar_ = ui::add(this, PLoadingBar::create());
    bar_->setLoadingBar("res/dev/ui/menu/basic/img/img_yingxiong_xingji_xiaojindu_bj.png",
                        "res/dev/ui/menu/basic/img/img_yingxiong_xingji_xiaojindu.png");
    // Hides the bar, the grade and the arrow until there is data. It has to follow their creation,
    // because it uses both pointers.
    setSimpleUI(true);
    ui::onTap(this, [this] { tapped(); }, {.inList = true});
    return true;
}

void HeroPassiveSlot::setData(Skill* skill)
{
    if (skill) skill_ = skill;
    reloadUI();
}

void HeroPassiveSlot::reloadUI()
{
    // Without a skill, its info or its hero, the slot stays as it is.
    const auto* hero = skill_ && skill_->Info ? heroes::find(skill_->CharId) : nullptr;
    if (!hero) return;
    const bool isOpen = skill_->ReqGrade <= hero->Grade;
    // Comes first because it sets the slot's size, which the bar's width and the places below
    // depend on.
    setSlot(isOpen);

    grade_->setVisible(!isOpen);
    grade_->setString(toText(skill_->ReqGrade));
    ui::place(grade_, ui::at(UIPoint::OnBottom, {12, kFoot}));

    bar_->setVisible(isOpen);
    bar_->setLoadingBarContentSize({getContentSize().width, 14});
    bar_->setPercent(ui::percentOf(skill_->BuildUp, skill_->BuildMaximum));
    ui::place(bar_, ui::at(UIPoint::OnBottom, {0, kFoot}));

    // At grade 2 the arrow is on the skill that requires grade 3. At the highest required grade no
    // slot has it.
    setSlotSelected(skill_->ReqGrade == hero->Grade + 1);
    UIHelper::setNotice(this, !explainsOnly_ && heroes::canPerfect(*skill_));
}

void HeroPassiveSlot::setSlot(bool isOpen)
{
    setButton(isOpen ? kOpenFrame : kLockedFrame);
    // A scale of 0.85 makes the slot 81.6 wide and limits the icon to 0.84 of that, about 68.5.
    // The icon is fitted after its picture and the slot's size have changed.
    setContentSize(kFrame * scale_);
    picture_->setPicture(skill_->Info->Icon);
    ui::scaleToFit(picture_, getContentSize() * kIconShare);
    ui::place(picture_, UIPoint::Center);
    ui::setGray(picture_, !isOpen);

    chance_->setVisible(skill_->ActiveDetails > 0);
    // ActiveDetails is in hundredths of a percent: 2550 is shown as 25.5%, and 2500 as 25% without
    // decimals. Zero hides the text.
    chance_->setString(format("%g%%", skill_->ActiveDetails / 100.0));
    ui::place(chance_, ui::at(UIPoint::BottomRight, {-4, 2}));
}

void HeroPassiveSlot::setSlotSelected(bool selected)
{
    if (!selected) return stopAnimation();
    // The animation is loaded when the slot is first selected, and found again under its key
    // afterwards.
    if (!findUI(Custom::UI::ANIMATION, kArrow)) setAnimation("res/local/spine/ui/icon_arrow_selected_small/", kArrow);
    playAnimation("arrow_selected", true, kArrow);
    setPoint(Custom::UI::ANIMATION, kArrow, UIPoint::Center, {0, 0.62f});
}

void HeroPassiveSlot::setSimpleUI(bool simple)
{
    if (!simple) return reloadUI();
    bar_->setVisible(false);
    grade_->setVisible(false);
    setSlotSelected(false);
}

void HeroPassiveSlot::tapped()
{
    const auto* hero = skill_ && skill_->Info ? heroes::find(skill_->CharId) : nullptr;
    if (!hero) return;
    // A locked skill, or a slot that only explains, shows the tooltip. The build-up opens only at
    // or above the required grade.
    if (explainsOnly_ || hero->Grade < skill_->ReqGrade)
        return heroes::showTooltip(skill_->Info->Icon, skill_->Info->SkillName, skill_->Info->DetailsText, true);
    ReportingPopup::open("PopupHeroPassiveBuildup", {{"Id", skill_->Id}}, owner_.get());
}
