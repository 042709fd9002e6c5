#include "hero/screens/detail/BMHeroBody.h"

#include "foundation/VMHelper.h"
#include "hero/model/HeroEvents.h"
#include "hero/screens/detail/BMHeroBottom.h"
#include "hero/screens/equipment/BMHeroItems.h"
#include "hero/screens/skills/BMHeroPassive.h"
#include "hero/screens/skills/BMHeroSkill.h"
#include "menu/BottomMenuController.h"
#include "menu/ContainerMenuResource.h"
#include "party/FormationController.h"
#include "tutorial/TutorialManager.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int kTabs[] = {SubMenu::HeroLevel, SubMenu::HeroSkill, SubMenu::HeroEquipment};
constexpr float kResourcesBottom = 976;

MenuContentInterface* createPanel(int tab)
{
    if (tab == SubMenu::HeroLevel) return BMHeroSkill::create();
    if (tab == SubMenu::HeroSkill) return BMHeroPassive::create();
    return tab == SubMenu::HeroEquipment ? BMHeroItems::create() : nullptr;
}

}  // namespace

int BMHeroBody::numberIn(const Payload& map, std::string_view key)
{
    const auto* values = map.as<const ValueMap>();
    return values ? VMHelper::getInt(*values, key, 0) : 0;
}

bool BMHeroBody::init()
{
    setContentSize(kSize);
    for (const auto& entry : FormationController::getInstance()->getHeroes(ModeType::Stage, FormationType::Battle, 0, true))
        heroOrder_.push_back(entry.HeroId);
    tab_ = BottomMenuController::getInstance()->getSubMenuContent(MainMenu::HeroList);
    listen(HeroEvent::Stepped, [this](const Payload& next) { changeHero(bool(next)); });
    return true;
}

void BMHeroBody::onEnter()
{
    if (tabs_) return;
    tabs_ = SubContents::create();
    addChild(tabs_, 0, "subContents");
    tabs_->setSubContentDelegate(this);

    loadLayout("res/dev/csb/menu/content_menu_body.csb", this);
    for (int index = 0; index < 3; ++index) tabs_->setButton(index, kTabs[index], part(format("node_btn_%d", index + 1)));
    bottom_ = ui::add(part("container"), BMHeroBottom::create(), UIPoint::BottomLeft, 1);
    bottom_->setSubContentDelegate(this);
    resources_ = ui::add(part("container"), ContainerMenuResource::create(), ui::at(UIPoint::BottomCenter, {0, kResourcesBottom}), 1);

    tabs_->initSubMenu(tab_);
    showHero();
}

// ---- Tabs

void BMHeroBody::setSubMenu(int subMenu)
{
    if (panel_ && subMenu == tab_) return setHeroBottom();
    tab_ = subMenu;
    Node* content = part("content");
    content->removeAll();
    content->setOrder(BMHeroItems::kContentOrder);
    setHeroBottom();

    panel_ = createPanel(tab_);
    if (!panel_) return;
    panel_->setSubContentDelegate(this);
    panel_->setSlideDelegate(this);
    panel_->setHeroID(heroId_);
    content->addChild(panel_);
    if (screen_) screen_->showTip(tab_);
    panel_->setData({});

    auto* tutorials = TutorialManager::getInstance();
    const int lesson = getEquipmentTab() && !tutorials->isTutorial(tab_) ? int(SubMenu::HeroSkin) : tab_;
    if (tab_ != SubMenu::HeroLevel && tutorials->isTutorial(lesson)) tutorials->showTutorial(lesson);
}

void BMHeroBody::setHeroBottom()
{
    bottom_->setHeroID(heroId_);
    bottom_->setTab(tab_);
}

void BMHeroBody::setData(const Payload& data)
{
    if (!panel_) return;
    const int tab = numberIn(data, "ContentId");
    if (tab == 0) {
        panel_->setHeroID(heroId_);
        return panel_->setData(data);
    }

    // If the tab starts a tutorial, the skins stay closed.
    const bool meetsTutorial = tab != tab_ && TutorialManager::getInstance()->isTutorial(tab);
    if (tab != tab_) tabs_->initSubMenu(tab);
    if (getEquipmentTab() && !meetsTutorial) getEquipmentTab()->showSkinUI();
}

BMHeroItems* BMHeroBody::getEquipmentTab() const { return dynamic_cast<BMHeroItems*>(panel_); }

// ---- Heroes

void BMHeroBody::showHero()
{
    setHeroBottom();
    resources_->setMenuResource(MainMenu::Hero, heroId_);
}

void BMHeroBody::reloadUI(const Payload& data)
{
    const int heroId = numberIn(data, "HeroId");
    if (heroId != 0 && std::exchange(heroId_, heroId) != heroId) showHero();
    if (screen_) screen_->reloadUI(data);
}

void BMHeroBody::changeHero(bool next)
{
    const auto count = std::ssize(heroOrder_);
    if (count < 2) return;
    const auto place = std::ranges::find(heroOrder_, heroId_) - heroOrder_.begin();
    const auto target = next ? (place + 1 < count ? place + 1 : 0) : (place > 0 ? place - 1 : count - 1);
    const ValueMap data{{"HeroId", heroOrder_[target]}};
    reloadUI(&data);
}

void BMHeroBody::slide(SlideType type)
{
    if (type == SlideType::Previous || type == SlideType::Next) changeHero(type == SlideType::Next);
}
