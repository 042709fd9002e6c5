#include "battle/stage/SetUIBase.h"
#include "data/DataHelper.h"
#include "data/GameContentDB.h"
#include "debug/test_scene/KorvoSceneTest.h"
#include "debug/test_scene/TestKit.h"
#include "engine/ui/ListView.h"
#include "foundation/FindComponent.h"
#include "hero/model/Heroes.h"
#include "menu/BottomMenuController.h"
#include "menu/UIBottomMenuComponent.h"
#include "tutorial/story/CartoonDB.h"
#include "tutorial/story/LayerStillCut.h"
#include "tutorial/story/TutorialAnimation.h"
#include "ui/UIController.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupInterface.h"

using namespace engine;

/// Plays every prologue, tutorial, tip and cartoon in any language, each over its own screen. Nothing is claimed.
class SetUITestTutorialComponent : public SetUIBase {
protected:
    void setContentUI() override;

private:
    void showCutScene(DB::Struct::ContentData* content, DB::Struct::CartoonData* cartoon);
    void showLesson(DB::Struct::GuideContentData* record, TutorialAnimation::PlayKind kind);
    void play(StoryPlayer* player);
    void showMenu(int contentId);
    void hideMenu();
    void setBusy(bool busy);

    int language_ = StoryPlayer::kLanguageInUse;
    bool busy_ = false;
    Weak<PopupInterface> popup_;
};

namespace {

const ComponentClass<SetUITestTutorialComponent> componentClass("SetUITestTutorialComponent");

constexpr Size kPanel{650, 310};
constexpr Size kSlot{600, 60};
constexpr int kShownHero = 10100501;
constexpr std::pair<int, const char*> kPopups[] = {{41000, "PopupWagon"}, {42000, "PopupBlackSmith"}, {68000, "PopupShopContract"}};

ListView* addPanel(std::string_view title, Color color, int row)
{
    auto* panel = ui::addBox(testkit::layer(), kPanel, {.color = color, .at = ui::at(UIPoint::TopCenter, {0, -228 - 320 * float(row)})});
    ui::addText(panel, title, {.size = 20, .at = UIPoint::TopCenter});
    auto* list = ui::addList(panel, {kPanel.width, kPanel.height * 0.9f}, {.gap = 10, .at = UIPoint::BottomCenter, .name = title});
    list->setPadding((kPanel.width - kSlot.width) / 2, 0);
    return list;
}

void addSlot(ListView* list, const std::string& caption, Callback<void()> action)
{
    ui::addButton(list, {.caption = caption, .fontSize = 24, .size = kSlot, .tap = {.inList = true}}, std::move(action));
}

template <class Record>
std::string captionOf(const Record* record)
{
    return format("%s_%d", record->Description, record->ContentId);
}

void openBottomMenu(int menu, const Payload& data = {})
{
    auto* bar = FindComponent::find<UIBottomMenuComponent>(testkit::layer(), "UIBottomMenuComponent");
    bar->setTestBottomMenu(menu, data);
    bar->setTestBottomMenuVisible(true);
}

}  // namespace

void SetUITestTutorialComponent::setContentUI()
{
    testkit::addLanguageStrip([this](LanguageManager::LanguageType language) { language_ = language; });
    auto* catalogue = &DB::table<DB::GameContentDB>();

    auto* tutorials = addPanel("Tuto", {255, 0, 0, 127}, 0);
    addSlot(tutorials, "Prologue_Intro", [=, this] { showCutScene(catalogue->getContent(1), nullptr); });
    addSlot(tutorials, "Prologue_Zaled", [=, this] { showCutScene(catalogue->getContent(0), nullptr); });
    for (auto* tutorial : catalogue->getTutorials())
        addSlot(tutorials, captionOf(tutorial), [=, this] { showLesson(tutorial, TutorialAnimation::Tutorial); });

    auto* tips = addPanel("Tip", {0, 255, 0, 127}, 1);
    for (auto* tip : catalogue->getTips()) addSlot(tips, captionOf(tip), [=, this] { showLesson(tip, TutorialAnimation::Tip); });

    auto* cartoons = addPanel("Cartoon", {0, 0, 255, 127}, 2);
    for (auto* cartoon : DB::table<DB::CartoonDB>().all())
        addSlot(cartoons, captionOf(cartoon), [=, this] { showCutScene(nullptr, cartoon); });
}

void SetUITestTutorialComponent::showCutScene(DB::Struct::ContentData* content, DB::Struct::CartoonData* cartoon)
{
    if (busy_ || (!content && !cartoon)) return;
    auto* player = LayerStillCut::create();
    player->m_contentData = content;
    player->m_cartoonData = cartoon;
    player->m_endHandler = [this](LayerStillCut*) { setBusy(false); };
    play(player);
}

void SetUITestTutorialComponent::showLesson(DB::Struct::GuideContentData* record, TutorialAnimation::PlayKind kind)
{
    if (busy_) return;
    showMenu(record->ContentId);
    auto* player = TutorialAnimation::create();
    player->m_playKind = kind;
    player->setEnabledSkip(kind == TutorialAnimation::Tutorial);
    player->setData(record);
    player->setCallbackHandler([this] { hideMenu(); });
    play(player);
}

void SetUITestTutorialComponent::play(StoryPlayer* player)
{
    setBusy(true);
    player->setName("TutorialAnimation");
    player->m_language = language_;
    UIController::getInstance()->addMenuUI(player, UIOrder::Tutorial);
}

void SetUITestTutorialComponent::setBusy(bool busy)
{
    busy_ = busy;
    if (Node* close = UIController::getInstance()->findMenuUI(KorvoSceneTest::kCloseButton)) close->setVisible(!busy);
}

void SetUITestTutorialComponent::showMenu(int contentId)
{
    auto* menus = BottomMenuController::getInstance();
    const auto isWithin = [contentId](int first, int last) { return contentId >= first && contentId <= last; };
    if (contentId == 1) return;

    if (const auto popup = std::ranges::find(kPopups, contentId, &std::pair<int, const char*>::first); popup != std::end(kPopups)) {
        popup_ = PopupCreator::createPopup(popup->second);
    } else if (isWithin(MainMenu::Hero, SubMenu::HeroEquipment + 999)) {
        menus->setSubMenuContent(MainMenu::HeroList, contentId / 1000 * 1000);
        openBottomMenu(MainMenu::Hero, heroes::find(kShownHero));
    } else if (contentId == MainMenu::DailyDungeon) {
        const ValueMap dungeon{{"ModeType", 5}, {"DungeonId", 28000401}};
        openBottomMenu(contentId, &dungeon);
    } else if (isWithin(MainMenu::Party, SubMenu::PartySupport)) {
        if (contentId == SubMenu::PartyArtifact) menus->setSubMenuContent(MainMenu::Party, contentId);
        openBottomMenu(MainMenu::Party);
    } else {
        openBottomMenu(contentId);
    }
}

void SetUITestTutorialComponent::hideMenu()
{
    setBusy(false);
    if (auto* popup = std::exchange(popup_, nullptr).get()) return popup->closeNow();
    Events::send(MenuEvent::Close, BottomMenuController::getInstance()->getBottomMenu());
    if (auto* bar = UIBottomMenuComponent::find()) bar->setTestBottomMenuVisible(false);
}
