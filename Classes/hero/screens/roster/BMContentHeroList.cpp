#include "battle/characters/AtlasManager.h"
#include "hero/model/KorvoHeroClassManager.h"
#include "hero/screens/HeroViews.h"
#include "hero/screens/roster/BMHeroList.h"
#include "menu/BMContentInterface.h"
#include "menu/BottomMenuController.h"
#include "menu/ContainerMenuResource.h"
#include "party/FormationData.h"

using namespace engine;

namespace {

constexpr Size kGridFrame{690, 800};
constexpr Size kCountsFrame{690, 140};
constexpr Size kCounts{210, 120};
constexpr float kCountsStep = 222;
constexpr float kCountRow = 34;
constexpr float kClassLeft = 62;
constexpr Color kClassColor{208, 153, 131};
constexpr std::string_view kClassNames[] = {"ui_0024_14", "ui_0024_15", "ui_0024_16"};

/// The number of the player's heroes of one element, by class.
void addElementCounts(Node* frame, int element)
{
    auto* panel = ui::addPicture(frame, "res/dev/ui/menu/basic/img/img_gongyong_xinxi_bj03.png",
                                 {.size = kCounts, .border = 0, .at = ui::at(UIPoint::Center, {kCountsStep * float(element - 2), 0})});
    ui::addPicture(panel, AtlasManager::getElementIcon(element), {.at = ui::at(UIPoint::Left, {7, 0})});

    const auto heroes = KorvoHeroClassManager::getInstance()->getHeroELTypeData(element);
    for (int heroClass = 1; heroClass <= 3; ++heroClass) {
        int all = 0, owned = 0;
        for (const auto* hero : heroes) {
            if (hero->BasicData->HeroClass != heroClass) continue;
            ++all;
            owned += hero->isOwned();
        }
        const float y = kCountRow * float(2 - heroClass);
        ui::addText(panel, text(kClassNames[heroClass - 1]),
                    {.size = 20,
                     .color = kClassColor,
                     .area = {92, kCountRow},
                     .align = AlignX::Left,
                     .alignY = AlignY::Center,
                     .at = ui::at(UIPoint::Left, {kClassLeft, y})});
        ui::addText(panel, format("%d/%d", owned, all), {.size = 20, .at = ui::at(UIPoint::Right, {-10, y})});
    }
}

}  // namespace

/// The first screen of the hero menu: every hero of the game, owned ones first.
class BMContentHeroList : public BMContentInterface, public BMHeroDelegate {
public:
    void updateHeroUI(int heroId) override { BottomMenuController::getInstance()->change(MainMenu::Hero, heroes::find(heroId)); }

protected:
    void loadAtlas() override
    {
        addAtlas(heroes::kHeroSheet);
        addAtlas(heroes::kPartySheet);
    }

    void createContentUI() override
    {
        auto* resources = ui::add(getMainContent(), ContainerMenuResource::create(), ui::at(UIPoint::TopCenter, {0, -24}), 1);
        resources->setMenuResource(MainMenu::HeroList);

        auto* frame = ui::addPicture(getMainContent(), "res/dev/ui/menu/basic/img/img_gongyong_di_ui_02.png",
                                     {.size = kGridFrame, .border = 35, .at = ui::at(UIPoint::TopCenter, {0, -34})});
        auto* list = ui::add(frame, BMHeroList::create());
        list->setContentSize(kGridFrame);
        list->setShowContentHeroList(true);
        list->setHeroDelegate(this);
        list->setData({{"PositionId", 0}, {"HeroFormationType", int(FormationType::Battle)}});

        auto* counts = ui::addPicture(getMainContent(), "res/dev/ui/menu/basic/img/img_gongyong_di_ui_03.png",
                                      {.size = kCountsFrame, .border = 35, .at = ui::at(UIPoint::BottomCenter, {0, 20})});
        for (const int element : {1, 2, 3}) addElementCounts(counts, element);

        loadComplete();
        loadTip(MainMenu::HeroList);
    }
};

namespace {

const ContentScreenClass<BMContentHeroList> screenClass({MainMenu::HeroList});

}  // namespace
