#include "hero/screens/cards/HeroContainers.h"

#include "battle/characters/CharElementType.h"
#include "hero/model/HeroEvents.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/cards/ContainerHeroStat.h"
#include "items/screens/SlotGradeStat.h"
#include "menu/MenuIds.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UIMenuStateController.h"
#include "stats/StatManager.h"
#include "stats/StatSlot.h"
#include "ui/CustomActionManager.h"
#include "ui/Screen.h"
#include "ui/UIHelper.h"
#include "ui/widgets/CardSlot.h"

using namespace engine;

namespace {

constexpr float kUnit = 60;
constexpr Size kPowerBox{150, 40};
constexpr Size kStatBox{190, 60};
constexpr float kStatListWidth = 368;
constexpr std::string_view kSkinButton = "res/dev/ui/menu/hero/img/icon_hero_costume_01.png";
constexpr std::string_view kChosenSkinButton = "res/dev/ui/menu/hero/img/icon_hero_costume_02.png";

}  // namespace

void ContainerHero::onEnter()
{
    Layout::onEnter();
    if (power_) return;
    createUI(ui::addBox(this, getContentSize(), {.at = ui::at(UIPoint::BottomCenter, {0, 20})}));
    reloadUI();
}

void ContainerHero::setData(const Record* hero)
{
    if (!hero) return;
    heroId_ = hero->HeroId;
    reloadUI();
}

void ContainerHero::reloadUI()
{
    const Record* hero = heroes::find(heroId_);
    if (!hero || !power_) return;
    showHero(*hero);
    power_->setString(hero->BattlePower.toString());
    if (skinButton_) UIHelper::setNotice(skinButton_, UIMenuNoticeController::getInstance()->isNotice(HeroNotice::newSkin(heroId_)));
}

void ContainerHero::updateCombat(const FloatsInteger& power) { flash(power_, power.toString()); }

void ContainerHero::flash(Text* label, std::string_view value)
{
    if (!label) return;
    label->setString(value);
    label->stopActions();
    label->runAction(CustomActionManager::createTextGrayTintAction(0.2f));
}

Node* ContainerHero::createPowerBox(Node* area)
{
    auto* box = ui::addPicture(area, "res/dev/ui/common/base/img/img_bg_textbox_03.png", {.size = kPowerBox, .border = 0, .order = 1});
    ui::addPicture(box, "res/dev/ui/common/icon/img/icon_combat_rating.png", {.scale = 0.7f, .at = ui::atShare({0.05f, 0.5f})});
    power_ = ui::addText(box, "",
                         {.area = {106, kPowerBox.height},
                          .align = AlignX::Right,
                          .alignY = AlignY::Center,
                          .at = ui::at(UIPoint::Right, {-9, 0}),
                          .name = "lbl_power"});
    return box;
}

CustomUI* ContainerHero::createSkinButton(Node* area, std::string_view picture)
{
    if (!UIMenuStateController::getInstance()->isMenuState(SubMenu::HeroEquipment)) return nullptr;
    skinButton_ = ui::add(area, CustomUI::create(), UIPoint::BottomLeft, 1);
    skinButton_->setName("btn_skins");
    skinButton_->setButton(picture);
    ui::onTap(skinButton_, [this] { skinButtonTapped(); });
    return skinButton_;
}

// ---- Card and stats

void ContainerHeroBasic::createUI(Node* area)
{
    const Size size = getContentSize();
    card_ = ui::add(area, CardSlot::create()->setCardSlotType(CardSlotType::Hero), ui::at({kUnit, 0}, {}));
    card_->setScale(std::min(size.height / card_->getContentSize().height, 1.f));
    const float top = card_->getBoundingBox().maxY();
    grade_ = ui::add(area, SlotGradeStat::create(), ui::at({0, top - kUnit / 2}, {0, 0.5f}));

    if (auto* skins = createSkinButton(area, "res/dev/ui/common/base/img/img_bg_slot_element.png")) {
        ui::addPicture(skins, "res/dev/ui/common/icon/img/icon_hanger.png", {.fit = skins->getContentSize() * 0.75f});
        ui::place(skins, ui::at({0, top - kUnit * 1.5f}, {0, 0.5f}));
    }
    stats_ = ui::add(area, ContainerHeroStat::create({kStatListWidth, size.height}), ui::at(UIPoint::Right, {-kUnit / 2, 0}));
    ui::place(createPowerBox(area), ui::at(UIPoint::TopLeft, {0, kUnit}));
}

void ContainerHeroBasic::showHero(const Record& hero)
{
    card_->setData(&hero, false);
    grade_->setGrade(SlotGradeStat::Hero, hero.Grade);
    stats_->setHeroID(hero.HeroId);
}

void ContainerHeroBasic::updateStat(STAT::Group group, int statType, FloatsInteger value, bool add)
{
    if (stats_) stats_->updateStat(group, statType, value, add);
}

// ---- Illustration and headline

void ContainerHeroDetails::createUI(Node* area)
{
    const Size size = getContentSize();
    auto* window = ui::addBox(area, {size.width, size.height + 20}, {.clips = true, .at = ui::at(UIPoint::BottomCenter, {0, -20})});
    illustration_ = ui::add(window, Sprite::create(), UIPoint::TopCenter);

    badge_ = heroes::addBadge(ui::add(area, Node::create(), ui::at({24, size.height + 16})));
    stars_ = ui::add(area, Node::create(), ui::at({124, size.height + 48}));
    name_ = ui::addText(area, "",
                        {.size = 32,
                         .area = {size.width / 2, 40},
                         .align = AlignX::Left,
                         .alignY = AlignY::Center,
                         .at = ui::at({63, size.height + 12}, {0, 0.5f}),
                         .name = "CharName"});
    level_ = ui::addText(area, "", {.size = 28, .at = ui::at({size.width - kStatBox.width + 5, 130}, {}), .name = "lbl_lv"});
    ui::place(createPowerBox(area), UIPoint::BottomCenter);

    for (const auto& [type, y] : {std::pair(STAT::Attack, 65.f), std::pair(STAT::Health, 0.f)}) {
        const auto* display = StatManager::getStatUIData(type);
        if (!display) continue;
        auto* box = ui::addPicture(area, "res/dev/ui/menu/basic/img/img_bg_menu_box_15.png",
                                   {.size = kStatBox, .border = 20, .at = ui::at(UIPoint::BottomRight, {0, y})});
        auto* slot = stats_[type] = ui::add(box, StatSlot::create());
        slot->setContentSize(kStatBox * 0.95f);
        slot->setSpriteFrame(display->Icon);
    }

    if (auto* skins = createSkinButton(area, kSkinButton)) ui::addText(skins, text("ui_0005_02"), {.size = 18, .at = UIPoint::OnBottom});
}

void ContainerHeroDetails::showHero(const Record& hero)
{
    heroes::showBadge(badge_, hero);
    updateGrade(hero.Grade);
    name_->setString(dbText(hero.BasicData->HeroName));
    level_->setString(text("data_0001", hero.Lv));
    illustration_->setPicture(Custom::resolvePicture(this, hero.BasicData->HeroIllustRes, Custom::Source::File));
    auto values = KorvoHeroClassManager::getInstance()->getHeroUIStat(hero.HeroId);
    for (const auto& [type, slot] : stats_) slot->setString(values[type].toString());
}

void ContainerHeroDetails::updateGrade(int grade)
{
    if (stars_) heroes::showStars(stars_, grade);
}

void ContainerHeroDetails::updateLevel(int level) { flash(level_, text("data_0001", level)); }

void ContainerHeroDetails::updateStat(STAT::Group group, int statType, FloatsInteger value, bool)
{
    const auto slot = stats_.find(statType);
    if (group != STAT::Group::CharBase || slot == stats_.end()) return;
    slot->second->setString(value.toString());
    slot->second->playActionText();
}

void ContainerHeroDetails::setSelectedSkinIcon(bool selected)
{
    if (skinButton_) skinButton_->setButton(selected ? kChosenSkinButton : kSkinButton);
}

void ContainerHeroDetails::skinButtonTapped()
{
    setSelectedSkinIcon(true);
    ContainerHero::skinButtonTapped();
}
