#include "engine/ui/ListView.h"
#include "menu/BMContentInterface.h"
#include "menu/BottomMenuController.h"
#include "menu/UIMenuStateController.h"
#include "modes/dungeon/ModeDataManager.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/PopupCreator.h"
#include "ui/widgets/UIAnimPanel.h"

using namespace engine;

namespace {

struct Content {
    int id;
    ModeType mode;
    std::string_view name, title, skeleton, animation, reward;
};

constexpr Content kContents[] = {
    {MainMenu::BossDungeon, ModeType::BossDungeon, "btn_dungeon_boss", "ui_0048", "res/local/spine/ui/btn_dungeon_boss/", "boss_idle",
     "res/dev/ui/common/icon/img/icon_stone_101.png"},
    {MainMenu::TreasureDungeon, ModeType::TreasureDungeon, "btn_dungeon_treasure", "ui_0019", "res/local/spine/ui/btn_dungeon_treasure/",
     "treasure_idle", "res/dev/ui/common/icon/img/icon_gold.png"},
    {MainMenu::RelicDungeon, ModeType::RelicDungeon, "btn_dungeon_relic", "ui_0048_01", "res/local/spine/ui/btn_dungeon_relic/",
     "relic_idle", "res/dev/ui/common/icon/img/icon_stone_relic.png"},
    {MainMenu::DailyDungeon, ModeType::DailyDungeon, "btn_dungeon_daily", "ui_0117", "res/local/spine/ui/btn_dungeon_daily/", "daily_idle",
     "res/dev/ui/common/icon/img/icon_stone_soul.png"},
    {MainMenu::Tower, ModeType::Tower, "btn_dungeon_tower", "ui_0136", "res/local/spine/ui/btn_dungeon_tower/", "tower_idle",
     "res/dev/ui/common/icon/img/icon_box_treasure_01.png"},
};

constexpr Size kBanner{688, 210};
constexpr Size kList{688, 950};

void addAnimation(Node* parent, std::string_view skeleton, std::string_view animation, const ui::Place& place = {})
{
    auto* panel = ui::add(parent, UIAnimPanel::create(), place);
    panel->loadAnimation(skeleton);
    panel->playAnimation(animation, true);
}

/// The banner of one kind of dungeon.
class BMDungeonListSlot : public Layout {
public:
    using Layout::init;
    bool init(const Content& content)
    {
        if (!Layout::init()) return false;
        setName(content.name);
        setContentSize(kBanner);
        addAnimation(ui::addBox(this, kBanner - Size{8, 8}, {.clips = true}), content.skeleton, content.animation);
        ui::addPicture(this, "res/dev/ui/menu/dungeon/img/img_frame_banner.png");

        auto* plate = ui::addPicture(this, "res/dev/ui/menu/basic/img/img_bg_dropinfo_01.png",
                                     {.size = {76, 76}, .border = 20, .at = ui::at(UIPoint::BottomRight, {-18, 18})});
        ui::addPicture(plate, content.reward, {.fit = {54, 54}});
        ui::addText(this, text(content.title), {.size = 35, .outline = 3, .bold = true, .at = ui::at(UIPoint::TopLeft, {26, -20})});
        if (!UIMenuStateController::getInstance()->isMenuState(content.id))
            addAnimation(this, "res/local/spine/ui/btn_dungeon_locked/", "dungeon_locked_idle");

        ui::onTap(this, [&content] { moveToSelectedDungeon(content); }, {.inList = true});
        return true;
    }

private:
    static void moveToSelectedDungeon(const Content& content)
    {
        const auto* locks = UIMenuStateController::getInstance();
        if (!locks->isMenuState(content.id)) return SimpleNotification::showNoti(locks->getMenuDisabledMessage(content.id));

        ModeDataManager::sendDungeonEventLog(content.mode, ModeDataManager::LogStep::Opened);
        const ValueMap data{{"ModeType", int(content.mode)}};
        if (content.id == MainMenu::DailyDungeon)
            PopupCreator::createPopup("PopupSelectedDailyDungeon");
        else
            BottomMenuController::getInstance()->change(content.id, &data);
    }
};

/// A list of all kinds of dungeons and the tower.
class BMContentDungeonList : public BMContentInterface {
    void loadAtlas() override { addAtlas("res/dev/ui/menu/sheet_menu_dungeon.plist"); }

    void createContentUI() override
    {
        auto* list = ui::addList(getMainContent(), kList, {.gap = 10, .at = ui::at(UIPoint::TopCenter, {0, 10}), .name = "list_dungeons"});
        for (const Content& content : kContents) list->addChild(make<BMDungeonListSlot>(content));

        auto* arrow = ui::addBox(getMainContent(), {}, {.at = ui::at(UIPoint::BottomCenter, {0, 42}), .name = "arrow_more"});
        addAnimation(arrow, "res/local/spine/ui/icon_arrow_ui/", "arrow_bottom_active");
        list->onScroll([arrow](ScrollView* view, ScrollView::Event) { arrow->setVisible(view->getInnerPosition().y <= -10); });
        loadComplete();
    }
};

const ContentScreenClass<BMContentDungeonList> screenClass({MainMenu::DungeonList});

}  // namespace
