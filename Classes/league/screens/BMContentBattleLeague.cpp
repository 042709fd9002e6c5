/*
 * The league's menu screen: a main page and four tabs that share one record of the player.
 * loadRecord() requests the record, setRecord() keeps it and setUI() redraws through
 * reloadContentUI(), which passes it to the main page and the open tab. tab_ names the open page.
 * A tab is built when first opened and then kept, and leaving the party tab saves its formation
 * first. The screen also opens without a record.
 */
#include "league/screens/BMContentBattleLeague.h"

#include "league/screens/lists/PvPMenuLog.h"
#include "league/screens/lists/PvPMenuRanking.h"
#include "league/screens/lists/PvPMenuShop.h"
#include "league/screens/main/PvPMainMenu.h"
#include "league/screens/party/PvPMenuParty.h"
#include "menu/BottomMenuController.h"
#include "menu/UIBottomMenuComponent.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;
using league::controller;

namespace {

const ContentScreenClass<BMContentBattleLeague> screenClass({MainMenu::BattleLeague});

constexpr Size kTabBar{720, 120};
constexpr Size kTabButton{170, 104};

}  // namespace

void BMContentBattleLeague::loadAtlas()
{
    addAtlas(league::kSheet);
    for (const char* sheet :
         {"res/dev/ui/popup/sheet_popup.plist", "res/dev/ui/menu/sheet_menu_party.plist", "res/dev/ui/menu/sheet_menu_hero.plist",
          "res/dev/ui/menu/sheet_menu_shop.plist", "res/dev/ui/common/sheet_common_rank.plist"})
        addAtlas(sheet);
}

void BMContentBattleLeague::createContentUI()
{
    main_ = ui::add(getMainContent(), make<PvPMainMenu>(this));
    createMenuButton();
    // Comes after the widgets, because the answer is drawn into them.
    loadRecord();
    ui::onNewWeek(this, [this] { setRecord(controller().getUserData()); });
}

void BMContentBattleLeague::createMenuButton()
{
    tabBar_ = ui::addPicture(getMainContent(), "res/dev/ui/menu/basic/img/img_bg_btn_menu_tab_big.png",
                             {.size = kTabBar, .border = 20, .at = ui::at({0, 0}, {0, 1}), .name = "tab_bar"});
    for (const PvPMenu tab : {PvPMenu::Ranking, PvPMenu::Log, PvPMenu::Party, PvPMenu::Shop}) {
        // Uses the number of buttons made so far, which centres the row: the four offsets are
        // -264, -88, 88 and 264.
        const Vec2 offset{(float(buttons_.size()) - 1.5f) * (kTabButton.width + 6), 0};
        auto* button = buttons_.emplace_back(ui::add(tabBar_, make<PvPMenuButton>(tab, kTabButton), ui::at(UIPoint::Center, offset)));
        // A tap on the tab that is already open leads back to the main page.
        ui::onTap(button, [this, tab] { selectTab(tab == tab_ ? PvPMenu::Main : tab); });
    }
}

// ---- The record

/// The menu slides in even if a request fails.
void BMContentBattleLeague::loadRecord()
{
    const Callback<void()> loaded = ifAlive(this, [this] { setRecord(controller().getUserData()); });
    controller().loadUserData(ui::orElse([loaded](league::Record*) { loaded(); }, loaded));
}

void BMContentBattleLeague::setRecord(const league::Record* record)
{
    if (!isOnScene()) return;
    // The exchange returns the previous record, so the formations are uploaded only when a record
    // arrives where there was none. A later record, or a missing one, is drawn at once.
    if (std::exchange(record_, record) || !record) return setUI();
    const Callback<void()> uploaded = ifAlive(this, [this] { setUI(); });
    controller().initUpdateServerFormationList(ui::orElse(uploaded, uploaded));
}

void BMContentBattleLeague::setUI()
{
    // Checked again, because the upload may finish after the screen has gone.
    if (!isOnScene()) return;
    if (isFirstLoad_) loadTip(MainMenu::BattleLeague);
    reloadContentUI();
    if (record_ && controller().getLevelUp()) PopupCreator::createPopup("PopupBattleLeagueUpgrade", record_);
    // What follows runs only once, on the first drawing; later records just refresh the content.
    if (!std::exchange(isFirstLoad_, false)) return;
    loadComplete();
    if (auto* bottom = UIBottomMenuComponent::find()) bottom->hideBottomMenuList();
}

void BMContentBattleLeague::updateUI(UpType kind, const Payload& record)
{
    if (kind == league::kOpenPartyTab) return selectTab(PvPMenu::Party);
    if (kind == league::kHideTabs) return tabBar_->setVisible(false);
    // A record that comes with the message is used directly; without one it is requested again.
    record ? setRecord(record.as<const league::Record>()) : loadRecord();
}

// ---- The tabs

void BMContentBattleLeague::reloadContentUI()
{
    main_->setData(record_);
    main_->setVisible(tab_ == PvPMenu::Main);
    if (tab_ != PvPMenu::Main && !tabs_.contains(tab_)) tabs_[tab_] = ui::add(getMainContent(), createTab(tab_));
    for (const auto& [tab, panel] : tabs_) panel->setVisible(tab == tab_);
    // Only the open tab gets the record; the others receive it when they are opened, so they may
    // hold an older one until then.
    if (tab_ != PvPMenu::Main) tabs_[tab_]->setData(record_);

    setVisibleTip(tab_ == PvPMenu::Main && record_);
    // Without a record, the second value is true only for the ranking.
    for (auto* button : buttons_) button->selectedMenuButton(button->getMenu() == tab_, record_ || button->getMenu() == PvPMenu::Ranking);
    tabBar_->setVisible(!main_->isStarting());
}

// The main page isn't made here, so the last line is reached only for the shop.
PvPMenuBase* BMContentBattleLeague::createTab(PvPMenu tab)
{
    if (tab == PvPMenu::Ranking) return make<PvPMenuRanking>();
    if (tab == PvPMenu::Log) return make<PvPMenuLog>();
    if (tab == PvPMenu::Party) return make<PvPMenuParty>();
    return make<PvPMenuShop>();
}

void BMContentBattleLeague::selectTab(PvPMenu tab)
{
    const auto show = [this, tab] {
        tab_ = tab;
        controller().clearPvPData();
        reloadContentUI();
    };
    // The switch is handed over as a callback, so tab_ still names the party tab while its
    // formation is being saved. The cast holds because reloadContentUI() built this tab when it
    // was opened.
    tab_ == PvPMenu::Party ? static_cast<PvPMenuParty*>(tabs_[tab_])->saveFormationData(show) : show();
}

void BMContentBattleLeague::closeBack(bool back)
{
    if (!BottomMenuController::getInstance()->isShown()) return;
    // Going back from a tab leads to the main page first, and only from there out of the screen.
    tab_ == PvPMenu::Main ? BMContentInterface::closeBack(back) : selectTab(PvPMenu::Main);
}

void BMContentBattleLeague::close()
{
    // The empty callback means that closing doesn't wait for the save.
    if (tab_ == PvPMenu::Party) static_cast<PvPMenuParty*>(tabs_[tab_])->saveFormationData({});
    // Brings back the list that setUI() hid on the first drawing.
    if (auto* bottom = UIBottomMenuComponent::find()) bottom->showBottomMenuList();
    controller().clearPvPData();
    closeComplete();
}
