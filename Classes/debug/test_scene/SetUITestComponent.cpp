#include "app/AudioManager.h"
#include "battle/characters/UIHeroFormationComponent.h"
#include "battle/characters/UIMobFormationComponent.h"
#include "battle/stage/SetUIBase.h"
#include "battle/stage/StageController.h"
#include "debug/test_scene/TestKit.h"
#include "engine/ui/ScrollView.h"
#include "foundation/FindComponent.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "party/editors/HeroPortraitSlot.h"
#include "ui/UIController.h"

using namespace engine;

/// A sandbox for fights: any heroes against the monsters of the current zone.
class SetUITestComponent : public SetUIBase {
protected:
    void setContentUI() override;

private:
    void showHeroFormation(int position);
    void createHeroList();

    Node* strip_ = nullptr;
    ScrollView* heroList_ = nullptr;
    int position_ = 0;
    std::map<int, int> formation_;  // hero ids by position
};

namespace {

const ComponentClass<SetUITestComponent> componentClass("SetUITestComponent");

template <class T>
T* onField(std::string_view className)
{
    return FindComponent::find<T>(UIController::getInstance()->getGameUI(), className);
}

}  // namespace

void SetUITestComponent::setContentUI()
{
    AudioManager::getInstance()->playBGM(StageController::getInstance()->getBGM(), true);
    addToField("UIBackgroundComponent");
    addToMenu("UIInGameLoadingComponent");
    addToField("UIScreenTouch");
    addToMenu("UIResourceComponent");
    addToField("UIWispComponent");
    addToMenu("UISystemBuffComponent");
    addToMenu("UISkillCutComponent");

    strip_ = testkit::addTopPanel(128);
    testkit::Buttons buttons(strip_, 4);
    for (const int position : {8, 6, 4, 2}) buttons.add(toText(position), [this, position] { showHeroFormation(position); });
    const auto heroes = [] { return onField<UIHeroFormationComponent>("UIHeroFormationComponent"); };
    buttons.add("heroSpawn", [=, this] { heroes()->reloadTestSpawnHeroes(formation_); });
    buttons.add("resetFormation", [=] { heroes()->resetHeroesFormation(); });
    buttons.add("mobSpawn", [] { onField<UIMobFormationComponent>("UIMobFormationComponent")->testSpawn(); });
}

void SetUITestComponent::showHeroFormation(int position)
{
    position_ = position;
    if (!heroList_) createHeroList();
    heroList_->setVisible(true);
}

void SetUITestComponent::createHeroList()
{
    constexpr ui::Grid kGrid{.columns = 4, .cell = {162, 190}};
    const auto& heroes = KorvoHeroClassManager::getInstance()->getHeroesClass();
    heroList_ = ui::addScroll(testkit::layer(), {648, 768}, {.order = UIOrder::Popup});
    heroList_->setBackground(Color::black, 178);
    ui::setGrid(heroList_, kGrid, int(heroes.size()));

    for (int index = 0; const auto* heroClass : heroes) {
        const auto* hero = heroClass->getData();
        auto* cell = ui::addBox(heroList_, kGrid.cell, {.at = ui::gridPlace(kGrid, index++)});
        auto* slot = ui::add(cell, HeroPortraitSlot::create());
        slot->setName(format("hero_%d", hero->HeroId));
        slot->setData(hero->HeroId, 0);
        const auto choose = [this, hero] {
            formation_[position_] = hero->HeroId;
            heroList_->setVisible(false);
            strip_->getChild<CustomButton>(toText(position_))->setSpriteFrame(hero->BasicData->Icon, Custom::Source::File);
        };
        ui::onTap(slot, choose, {.inList = true});
    }
}
