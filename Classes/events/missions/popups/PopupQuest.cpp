/*
 * Shows daily quests, achievements and the adventure pass behind one tab bar. createUI() builds
 * empty widgets, setData() asks the server for the quests' state, and the answer opens the gate
 * ready_ and lets the popup appear. From then on setSubMenu() is the single way to redraw: tab
 * changes, reload events, a new day and the end of a collect-all lead there. It rebuilds the quest
 * rows or shows the adventure container, then refreshes the reward marks. Answers may come late,
 * so callbacks are bound to the popup's life.
 */
#include "events/missions/popups/PopupQuest.h"

#include "app/TimeManager.h"
#include "engine/action/Actions.h"
#include "engine/ui/ListView.h"
#include "events/missions/AdventureManager.h"
#include "events/missions/popups/ContainerAdventure.h"
#include "events/missions/popups/SlotQuest.h"
#include "menu/UIMenuNoticeController.h"
#include "menu/UISubMenuBase.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;
using DB::Quest::ContentType;

namespace {

const PopupClass<PopupQuest> popupClass("PopupQuest");

constexpr Size kBody{670, 1000};
constexpr float kBodyBottom = 110;
constexpr Size kList{kBody.width * 0.92f, kBody.height * 0.8f};
constexpr Size kRow{kList.width - 5, 140};
constexpr Size kTimer{160, 45};
// Achievements have no timer, so their list grows from 800 to 862 in height.
constexpr float kTimerRoom = 62;    // above the list; achievements use it as well
constexpr int kLastMildResult = 9;  // up to this code, the popup shows the quests as they were last known

constexpr int kTabs[] = {SubMenu::DailyQuest, SubMenu::Achievement, SubMenu::AdventurePass};

// Every tab but the daily one maps to achievements, so callers handle the adventure pass before
// they ask.
ContentType questsOf(int tab) { return tab == SubMenu::DailyQuest ? ContentType::Daily : ContentType::Achievement; }

bool hasRewards(int tab)
{
    if (tab == SubMenu::AdventurePass) return AdventureManager::getInstance()->isEnabledCollectRewardAll();
    return QuestController::getInstance()->isEnabledCollectAll(questsOf(tab));
}

}  // namespace

// Takes the tab requested for this opening and puts the daily tab back in its place, so that a
// request counts for one opening.
PopupQuest::PopupQuest()
    : PopupInterface({.sheets = {goalUI::kSheet}, .dimming = 0.85f, .backgroundCloses = false}),
      tab_(std::exchange(QuestController::getInstance()->openingSubMenu, SubMenu::DailyQuest))
{
}

// createFrame() has to come first, because it makes body_, the parent of everything that follows.
void PopupQuest::createUI()
{
    createFrame();
    list_ = ui::addList(body_, kList, {.gap = 10, .at = ui::at(UIPoint::BottomCenter, {0, 30}), .name = "list_quests"});
    list_->setPadding((kList.width - kRow.width) / 2, 0);
    createSubContents();
    setTimer();

    // Rewards are taken row by row, so this button stays hidden.
    collectAllButton_ = ui::addButton(
        body_, {.look = ButtonLook::Green, .caption = text("ALL_COLLECT"), .at = UIPoint::BottomCenter, .name = "btn_collect_all"},
        [this] { collectAll(); });
    collectAllButton_->setVisible(false);

    // Setting the open tab again rebuilds its rows and marks. Before the first answer this merely
    // stores the same tab.
    listen(QuestController::kReloadEvent, [this](const Payload&) { setSubMenu(tab_); });
    ui::onNewDay(this, [this] { setSubMenu(tab_); });
}

void PopupQuest::createFrame()
{
    auto* frame = ui::addBox(getArea(), kDesignSize);  // in the middle of a taller screen
    ui::addPicture(frame, "res/dev/ui/menu/basic/img/img_gongyong_di_ui_01.png",
                   {.size = {700, 1080}, .border = 0, .at = ui::at(UIPoint::BottomCenter, {0, kBodyBottom - 15})});
    auto* plate = ui::addPicture(frame, "res/dev/ui/menu/basic/img/img_menu_title_01.png",
                                 {.size = {400, 64}, .border = 20, .at = ui::at({kDesignSize.width / 2, 1162})});
    ui::addPicture(plate, "res/dev/ui/common/icon/img/icon_menu_quest_02.png", {.at = ui::at(UIPoint::Left, {24, 6})});
    ui::addText(plate, text("ui_0020"), {.size = 32});
    body_ = ui::add(frame, Sprite::create(), ui::at(UIPoint::BottomCenter, {0, kBodyBottom}));
    body_->setContentSize(kBody);

    // The frame sits in the middle of a taller screen, so the buttons move up by half of the extra
    // height: with 200 extra, they stand at 100 + 14 = 114.
    const float buttonsY = (getContentSize().height - kDesignSize.height) / 2 + 14;
    CustomUI* close = createCloseButton();
    close->setName("btn_close");
    close->setPositionY(buttonsY);
    createBackButton()->setPositionY(buttonsY);
}

void PopupQuest::createSubContents()
{
    tabBar_ = ui::add(body_, SubContents::create());
    tabBar_->setSubContentDelegate(this);
    // The holders stand at 0.19, 0.50 and 0.81 of the body's width. The index i is the button's
    // place in the bar, while kTabs[i] is the submenu it stands for.
    for (int i = 0; i < int(std::size(kTabs)); ++i) {
        auto* holder =
            ui::addBox(body_, {200, 62}, {.at = ui::atShare({0.19f + 0.31f * float(i), 0.94f}), .name = format("tab_%d", kTabs[i])});
        tabBar_->setButton(i, kTabs[i], holder);
    }
    // The timer and the collect button do not exist yet. Should the bar call setSubMenu() from
    // here, ready_ is still false and keeps it from touching them.
    tabBar_->initSubMenu(tab_);
}

void PopupQuest::setTimer()
{
    dayTimer_ = ui::addPicture(body_, "res/dev/ui/common/base/img/img_bg_textbox_04.png",
                               {.size = kTimer, .border = 0, .at = ui::atShare({0.96f, 0.89f}, {1, 1})});
    ui::addPicture(dayTimer_, "res/dev/ui/common/icon/img/icon_time.png", {.at = ui::atShare({0.05f, 0.5f})});
    auto* label = ui::addText(dayTimer_, "", {.at = ui::atShare({0.92f, 0.5f}, {1, 0.5f})});
    ui::repeatEvery(label, 1, [label] { label->setString(TimeManager::getInstance()->getStrGMT()); });
}

// The popup is filled and shown in the answer, not here. With code 9 it still opens on the last
// known quests; with 10 it closes. Both callbacks check that it is still on the scene, as the
// player may have left in the meantime.
void PopupQuest::setData(const Payload&)
{
    const auto giveUp = ifAlive(this, [this] {
        if (isOnScene()) closeNow();
    });
    const auto answered = ifAlive(this, [this](int code) {
        if (!isOnScene()) return;
        if (code > kLastMildResult) return closeNow();
        // Must be set before setSubMenu(), which otherwise stores the tab and returns without
        // drawing.
        ready_ = true;
        setSubMenu(tab_);
        show(ShowPopupType::InOut);
    });
    QuestController::getInstance()->initializeQuest(ui::orElse(Callback<void(int)>(answered), giveUp));
}

// The tab is stored even while ready_ is false, so a choice made early is the one drawn when the
// answer arrives.
void PopupQuest::setSubMenu(int subMenu)
{
    tab_ = subMenu;
    if (!ready_) return;

    const bool isAdventure = tab_ == SubMenu::AdventurePass;
    body_->setPicture(isAdventure ? "res/local/sprite/menu/basic/img/img_bg_menu_big_08.png"
                                  : "res/local/sprite/menu/basic/img/img_bg_menu_big_04.png");
    // Repeated after each change of picture, so that the body keeps the size from which the list
    // and the adventure container are derived.
    ui::setSlices(body_, kBody);
    isAdventure ? reloadAdventure() : reloadQuestSlots();
    dayTimer_->setVisible(tab_ == SubMenu::DailyQuest);
    list_->setVisible(!isAdventure);
    // Stays null until the adventure tab is first opened.
    if (adventure_) adventure_->setVisible(isAdventure);

    collectAllButton_->setTouchEnabled(hasRewards(tab_));
    // Marks all tabs, not just the open one, since a reload may have changed the rewards of the
    // others.
    for (int i = 0; i < int(std::size(kTabs)); ++i)
        tabBar_->getButton(i)->onState(hasRewards(kTabs[i]) ? UINoticeState::Show : UINoticeState::Confirm);
}

// Builds the rows anew from the controller's open list, so no row outlives a refresh and the list
// returns to its top.
void PopupQuest::reloadQuestSlots()
{
    list_->removeAll();
    list_->setContentSize({kList.width, kList.height + (tab_ == SubMenu::DailyQuest ? 0 : kTimerRoom)});
    for (auto* quest : QuestController::getInstance()->getOpenList(questsOf(tab_))) {
        auto* row = SlotQuest::create(kRow);
        list_->addChild(row);
        row->setData(quest);
    }
    list_->jumpToTop();
}

// The container is built once and then merely hidden and shown. Later calls return at once, so new
// data reaches it through its own reloadUI(), as in collectAll().
void PopupQuest::reloadAdventure()
{
    if (adventure_) return;
    adventure_ = ui::add(body_, ContainerAdventure::create({kBody.width, kBody.height * 0.88f}), UIPoint::BottomCenter);
    adventure_->reloadUI();
}

void PopupQuest::collectAll()
{
    // Runs for any result code. The container is reloaded explicitly because setSubMenu() would
    // leave an existing one as it is.
    const auto ended = ifAlive(this, [this](int) {
        if (adventure_) adventure_->reloadUI();
        setSubMenu(tab_);
    });
    if (tab_ == SubMenu::AdventurePass)
        AdventureManager::getInstance()->rewardAdventureAll(ended);
    else
        QuestController::getInstance()->rewardAll(questsOf(tab_), ended);
}

void PopupQuest::onExit()
{
    // The tab bar holds a pointer to this popup as its delegate, which must not be called once the
    // popup has left the scene.
    tabBar_->setSubContentDelegate(nullptr);
    UIMenuNoticeController::getInstance()->send10077();
    PopupInterface::onExit();
}
