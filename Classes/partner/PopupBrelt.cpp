#include "partner/PopupBrelt.h"

#include "engine/ui/ListView.h"
#include "partner/BreltController.h"
#include "partner/panels/ActivityLists.h"
#include "partner/panels/ContainerBreltNewPresent.h"
#include "ui/UIHelper.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

Node* createPanel(int type)
{
    using enum DBStructActivity::ActivityType;
    if (type == SevenDayGift) return make<ContainerBreltSevenDayGift>();
    if (type == NewPresent) return make<ContainerBreltNewPresent>();
    if (type == BlockAdventure) return make<ContainerBreltExplore>();
    return type == ForgeTask ? make<ContainerBreltTjddd>() : nullptr;
}

std::string titleOf(int type) { return text(format("ui_brelt_title_%d", type)); }

const PopupClass<PopupBrelt> popupClass("PopupBrelt");

}  // namespace

PopupBrelt::PopupBrelt()
    : PopupInterface({.layout = "res/dev/csb/popup/brelt/BreltMain.csb",
                      .sheets = {"res/dev/ui/brelt/sheet_brelt.plist", "res/dev/ui/menu/sheet_menu_shop.plist"},
                      .dimming = 0.85f})
{
}

void PopupBrelt::createUI()
{
    writeText("lbl_pack", dbText("db_content_171003"));
    for (const char* name : {"btn_close", "btn_back"}) onTap(name, [this] { closePopup(); });
    onTap("btn_help", [this] { showHelp(); });
    for (const char* name : {ActivityEvent::SevenDayGift, ActivityEvent::Wheel, ActivityEvent::Exploration, ActivityEvent::TaskBoard})
        listen(name, [this](const Payload&) { updateTabs(); });

    ui::repeatEvery(this, ActivityPanel::kRefreshSeconds, [this] { updateMenu(); });
}

void PopupBrelt::updateMenu()
{
    const auto* pack = BreltController::getInstance();
    if (std::exchange(activityIds_, pack->getValidActivityIds()) == activityIds_) return;
    if (activityIds_.empty()) return closePopup();

    part("list_menu")->removeAll();
    tabs_.clear();
    for (const int type : activityIds_) addTab(type);
    if (pack->isActivityEnabled(activityType_)) return updateTabs();
    showActivity(activityIds_.empty() ? 0 : activityIds_.front());
}

void PopupBrelt::addTab(int type)
{
    ui::Parts tab = ui::addRow(part<ListView>("list_menu"), "res/dev/csb/popup/brelt/BreltMainItem.csb");
    tab.setPartPicture("banner", format("res/dev/ui/brelt/img/banner_%d.png", type));
    tab.writeText("lbl_title", titleOf(type));
    tabs_[type] = tab.onTap("panel", [this, type] { showActivity(type); }, {.inList = true});
}

void PopupBrelt::showActivity(int type)
{
    activityType_ = type;
    part("container")->removeAll();
    if (Node* panel = createPanel(type)) part("container")->addChild(panel);
    updateTabs();
}

void PopupBrelt::updateTabs()
{
    for (const auto& [type, tab] : tabs_) {
        ui::Parts(tab).setPartPicture("img_bg", type == activityType_ ? "res/dev/ui/menu/shop/img/but_shangcheng_caidanxuanze01.png"
                                                                      : "res/dev/ui/menu/shop/img/but_shangcheng_caidanxuanze02.png");
        UIHelper::setNotice(tab, BreltController::getInstance()->checkNotice(type));
    }
}

void PopupBrelt::showHelp()
{
    if (activityType_ == 0) return;
    const ValueMap help = {{"title", titleOf(activityType_)}, {"content", text(format("ui_brelt_tips_%d", activityType_))}};
    PopupCreator::createPopup("PopupTips", &help);
}

void PopupBrelt::onExit()
{
    PopupInterface::onExit();
    BreltController::getInstance()->updateMainIcon();
}
