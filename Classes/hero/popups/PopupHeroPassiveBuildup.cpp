/*
 * Shows what a skill does at its current and its next level, and lets the player buy that next
 * level. setData() stores the skill's id, reloadUI() looks up the row and fills the texts, and
 * setButton() turns the result of obstacleOf() into the state of the bar, button and price. A tap
 * runs buildup(), which hands over to SkillDB and redraws the popup when the callback comes. The
 * popup keeps the id and no row, so each redraw reads the current level.
 */
#include "hero/popups/PopupHeroPassiveBuildup.h"

#include "app/GameController.h"
#include "data/DataHelper.h"
#include "foundation/VMHelper.h"
#include "hero/model/HeroPrices.h"
#include "hero/model/SkillDB.h"
#include "hero/popups/SkillTexts.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/detail/BMHeroTop.h"
#include "items/data/UserResourceManager.h"
#include "items/screens/ItemTexts.h"
#include "items/screens/PriceButton.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;

namespace {

const PopupClass<PopupHeroPassiveBuildup> popupClass("PopupHeroPassiveBuildup");

constexpr auto kBuildUpSound = ui::Sound{1209};
constexpr Size kBox{636, 800};
constexpr Size kIcon{96, 96};
constexpr Size kEffect{530, 90};

DB::SkillDB& skills() { return DB::table<DB::SkillDB>(); }

/// What prevents a skill's next level.
enum class Obstacle { None, TopLevel, Grade, Price };

// The order matters. The top level comes first because the later checks read NextUpgrade, and the
// grade comes before the price, so a player short of both is told about the grade. A character
// without a hero record counts as one whose grade is too low.
Obstacle obstacleOf(const DB::Struct::Skill::SetData& skill)
{
    if (!skill.NextUpgrade) return Obstacle::TopLevel;
    const auto* hero = heroes::find(skill.CharId);
    if (!hero || hero->Grade < skill.NextUpgrade->ReqGrade) return Obstacle::Grade;
    return Payment::canAfford({heroCostOf(skill.CharId, *skill.NextUpgrade)}) ? Obstacle::None : Obstacle::Price;
}

// Turns a distance from the top edge into a place on the middle line, as y grows upwards:
// below(264) in the box of 636 by 800 is the point (318, 536).
ui::Place below(float y) { return ui::at({kBox.width / 2, kBox.height - y}); }

// The text starts empty and is centred in a fixed area, so short and long effects keep the same
// middle.
Text* addEffect(Node* parent, const ui::Place& place, std::string_view name)
{
    return ui::addText(parent, "",
                       {.size = 26, .area = kEffect, .align = AlignX::Center, .alignY = AlignY::Center, .at = place, .name = name});
}

}  // namespace

PopupHeroPassiveBuildup::PopupHeroPassiveBuildup() : ReportingPopup({.dimming = 0.75f, .box = kBox}) {}

void PopupHeroPassiveBuildup::createUI()
{
    reloadBasicPopupUI(text("ui_0005_33"));
    createCloseButton2();
    content_ = ui::addBox(getBox(), kBox);
    // Stays hidden until reloadUI() has found the skill, so the empty texts and icon are not seen.
    content_->setVisible(false);

    icon_ = ui::add(content_, Sprite::create(), ui::at({96, kBox.height - 148}));
    name_ = ui::addText(content_, "",
                        {.size = 30,
                         .color = ui::kGold,
                         .bold = true,
                         .area = {430, 90},
                         .align = AlignX::Left,
                         .alignY = AlignY::Center,
                         .at = ui::at({166, kBox.height - 148}, {0, 0.5f}),
                         .name = "lbl_name"});

    auto* now = ui::addPicture(content_, "res/dev/ui/menu/basic/img/img_gongyong_xinxi_bj03.png",
                               {.size = {566, 100}, .border = 20, .at = below(264), .name = "bgSub"});
    current_ = addEffect(now, UIPoint::Center, "lbl_current");
    ui::addPicture(content_, "res/dev/ui/common/base/img/img_zhujiem_jaingli_zhiyinjiantou.png", {.at = below(344), .name = "bgArrow"});
    auto* then = ui::addPicture(content_, "res/dev/ui/menu/basic/img/img_gongyong_xinxi_bj03.png",
                                {.size = {566, 140}, .border = 20, .at = below(444)});
    ui::addText(then, text("ui_0005_34"), {.size = 26, .color = ui::kGold, .bold = true, .at = ui::at(UIPoint::TopCenter, {0, -10})});
    next_ = addEffect(then, ui::at(UIPoint::BottomCenter, {0, 6}), "lbl_next");

    bar_ = ui::add(content_, PLoadingBar::create(), below(584));
    bar_->setLoadingBar("res/dev/ui/menu/basic/img/img_yingxiong_loading_bj.png", "res/dev/ui/menu/basic/img/img_yingxiong_loading.png",
                        "res/dev/ui/menu/basic/img/img_yingxiong_loading.png");
    button_ = ui::addButton(content_,
                            {.picture = "res/dev/ui/common/button/img/but_gongyong_changyonganniu_huang.png",
                             .fontSize = 26,
                             .size = {272, 73},
                             .sort = CustomButton::SortUI::MIDDLE,
                             .tap = {.sound = kBuildUpSound},
                             .at = below(660),
                             .name = "btn_buildup"},
                            [this] { buildup(); });
    // A button without a handler or sound: it serves to show an icon and a text side by side, and
    // setButton() hides the icon when there is no price.
    cost_ = ui::addButton(content_, {.look = ButtonLook::Blank,
                                     .fontSize = 24,
                                     .size = {560, 56},
                                     .sort = CustomButton::SortUI::MIDDLE,
                                     .tap = {.sound = ui::Sound::None},
                                     .at = below(734),
                                     .name = "cost"});
    // Comes last, so the script receives the box with its named children in place.
    GameController::callLuaGlobalFunc("PopupHeroPassiveBuildup_setUI", getBox());
}

void PopupHeroPassiveBuildup::setData(const Payload& data)
{
    skillId_ = VMHelper::getInt(data.as<ValueMap>(), "Id");
    reloadUI();
}

// Runs when the data is set and again after each attempt to buy. An unknown id changes nothing, so
// content that was never filled stays hidden.
void PopupHeroPassiveBuildup::reloadUI()
{
    const Skill* skill = skills().find(skillId_);
    if (!skill) return;
    content_->setVisible(true);
    // A skill without Info still shows its effects and price; just the icon and the name are left
    // as they were.
    if (skill->Info) {
        icon_->setPicture(skill->Info->Icon);
        ui::scaleToFit(icon_, kIcon);
        name_->setString(text("data_0097", skill->BuildUp, dbText(skill->Info->SkillName)));
    }
    current_->setString(skillEffectText(*skill, skill->BuildUp));
    // At the top level there is no next effect to compute, so a fixed text takes its place.
    next_->setString(skill->NextUpgrade ? skillEffectText(*skill, skill->BuildUp + 1) : text("ui_0005_39"));
    setButton(*skill);
    // Called after the texts have changed, so the script sees their new sizes.
    GameController::callLuaGlobalFunc("PopupHeroPassiveBuildup_uiRelaodPosition", getBox());
}

// The same widgets serve every state, so each branch sets the button's text, the price text and
// the obstacle anew; otherwise a purchase would leave those of the previous state.
void PopupHeroPassiveBuildup::setButton(const Skill& skill)
{
    const Obstacle obstacle = obstacleOf(skill);
    // A skill that the player cannot afford still counts as for sale, so its price stays visible.
    // NextUpgrade is set in both of these cases and for a grade that is too low, but not at the
    // top level.
    const bool isForSale = obstacle == Obstacle::None || obstacle == Obstacle::Price;
    // A level at or above the maximum fills the bar, as with 5 of 5. The comparison also keeps a
    // maximum of 0 away from percentOf() for levels from 0 up.
    bar_->setPercent(skill.BuildUp < skill.BuildMaximum ? ui::percentOf(skill.BuildUp, skill.BuildMaximum) : 100);
    bar_->setTitleLoadingBarText(text(isForSale ? "data_0097_01" : "data_0001_06", skill.BuildUp), UIPoint::BottomCenter, {0, 1.1f});

    if (isForSale) {
        const Cost cost = heroCostOf(skill.CharId, *skill.NextUpgrade);
        button_->setString(text("ui_0005_23"));
        cost_->setSpriteFrame(UserResourceManager::getInstance()->getItemIconPath(cost.category, cost.itemId), Custom::Source::File);
        cost_->setString(text("data_0031_01", cost.whole));
        // The empty text stands for no obstacle and replaces one set by an earlier call.
        PriceButton::setObstacle(button_, obstacle == Obstacle::Price ? text("ui_0005_36") : "");
    } else if (obstacle == Obstacle::Grade) {
        button_->setString(text("ui_0005_37"));
        cost_->setString(text("data_0097_02", skill.NextUpgrade->ReqGrade));
        PriceButton::setObstacle(button_, text("data_0097_03", skill.NextUpgrade->ReqGrade));
    } else {
        button_->setString(text("ui_0005_06"));
        cost_->setString(text("ui_0005_39_01"));
        PriceButton::setObstacle(button_, text("ui_0005_39"));
    }
    cost_->setVisible(Custom::UI::ICON, isForSale);
    cost_->setFontColor(obstacle == Obstacle::Price ? kAmiss : Color::white);
    // Affects just the look. SkillDB::buildup() checks the level, grade and payment again by
    // itself.
    button_->setGray(obstacle != Obstacle::None);
}

void PopupHeroPassiveBuildup::buildup()
{
    // Called before the request goes out, while the skill still has its old level.
    BMHeroTop::markBattlePower();
    // The callback uses this popup's members, so it is tied to the popup through ui::waitFor().
    skills().buildup(skillId_, ui::waitFor(this, [this](Skill* raised) {
                         // Redraws after a refusal too, so the button and price match the current
                         // state. The bar's animation and the report follow only if the level was
                         // raised, and the animation starts after setButton() has set the new
                         // percentage.
                         reloadUI();
                         if (!raised) return;
                         bar_->actionLoadingBar(true, true);
                         // "SkillId" carries the id of the skill's own row, as in the server's
                         // records. The map is local and passed by address, so it is valid only
                         // during the report() call.
                         const ValueMap change{{"SkillId", raised->Id}, {"ReqGrade", raised->ReqGrade}};
                         report(UpType::BuildUp, &change);
                     }));
}
