/*
 * Provides the frame of a menu: dimming, background, title, back and close buttons, and a box for
 * the content screen. setMainMenu() creates the screen for an id, and the frame waits hidden above
 * the display until loadComplete() drops it in. closeContent() hides it again and lets the screen
 * close; closeComplete() then tells the controller and removes the menu. Without a content screen,
 * the frame shows and closes by itself.
 */
#include "menu/bottom/BottomMenuBase.h"

#include "battle/characters/AtlasComponent.h"
#include "engine/action/Actions.h"
#include "events/rewards/popups/PopupEventReward.h"
#include "foundation/FindComponent.h"
#include "menu/BMContentInterface.h"
#include "menu/BottomMenuController.h"
#include "tutorial/TutorialManager.h"
#include "ui/Shade.h"
#include "ui/UIController.h"
#include "ui/widgets/FirstTouches.h"

using namespace engine;

namespace {

// Heights above the bottom of the screen.
constexpr float kTitleBarTop = 1230;
constexpr float kTitleMiddle = 1197;
constexpr float kButtonsBottom = 1154;
constexpr float kBackgroundTop = 1151;
constexpr float kWallBottom = 1080;  // its beam is hidden by the background
constexpr float kContentBottom = 120;
constexpr float kBackgroundHeight = 1020;
constexpr float kPartyBackgroundHeight = 956;
constexpr float kButtonInset = 14;
constexpr Color kDimming{0, 0, 0, 178};
constexpr Color kWall{38, 24, 15};
constexpr Color kTitleColor{255, 219, 189};
constexpr Color kTitleOutline{60, 40, 24};

// Titles by content id. An id that isn't listed leaves the title empty.
constexpr std::pair<int, std::string_view> kTitles[] = {
    {MainMenu::HeroList, "ui_0013"},
    {MainMenu::Hero, "ui_0013"},
    {MainMenu::Party, "ui_0024"},
    {MainMenu::DungeonList, "ui_0018"},
    {MainMenu::BossDungeon, "ui_0048"},
    {MainMenu::RelicDungeon, "ui_0048_01"},
    {MainMenu::TreasureDungeon, "ui_0019"},
    {MainMenu::DailyDungeon, "ui_0117"},
    {MainMenu::Tower, "ui_0136"},
    // The shop's tabs provide its title.
    {61000, "ui_0064_06"},
    {62000, "ui_0064_01"},
    {63000, "ui_0064_08"},
    {64000, "ui_0064_09"},
    {65000, "ui_0064_10"},
    {66000, "ui_0064_11"},
    {67000, "ui_0064_12"},
};

std::string titleOf(int contentId)
{
    // This title comes from dbText() rather than text(), so it can't be a row of the table.
    if (contentId == MainMenu::BattleLeague) return dbText("db_pvp_0001");
    for (const auto& [id, key] : kTitles) {
        if (id == contentId) return text(key);
    }
    return {};
}

// Runs when a menu's tutorial has ended. It is a free function that needs only the id, so it
// doesn't depend on the menu still being there.
void afterTutorial(int menu)
{
    if (menu == MainMenu::BossDungeon) BottomMenuController::getInstance()->reload();
    if (menu != MainMenu::Shop) return;
    PopupEventReward::offer();
    for (const char* popup : {"PopupDailyGift", "PopupBanner"}) UIController::getInstance()->getQueue().add(popup);
}

}  // namespace

bool BottomMenuBase::init()
{
    setName("BottomMenu");
    FindComponent::find<AtlasComponent>(this, "AtlasComponent")->addAtlas("res/dev/ui/menu/sheet_menu_basic.plist");

    const Size screen = UIController::getInstance()->getMenuUISize();
    const float middle = screen.width / 2;
    // The dimming is a sibling of area_, not its child, so it stays in place while area_ drops in.
    ui::addShade(ui::addBox(this, screen, {.color = kDimming, .shields = true, .at = UIPoint::BottomLeft, .name = "LayoutBackground"}));
    area_ = ui::addBox(this, screen, {.color = kWall, .shields = true, .at = UIPoint::BottomLeft, .name = "LayoutArea"});
    // The picture is used twice, with its left and then its right edge at the middle, so the two
    // halves meet there and spread to both sides.
    for (const float side : {0.f, 1.f})
        ui::addPicture(area_, "res/local/sprite/scene/wall.png", {.at = ui::at({middle, kWallBottom}, {side, 0})});
    // Hung from its top edge: from 1151 down to 131 at the full height of 1020.
    background_ =
        ui::addPicture(area_, "res/dev/ui/menu/basic/img/img_gongyong_di_ui_01.png",
                       {.size = {screen.width, kBackgroundHeight}, .border = 35, .at = ui::at({middle, kBackgroundTop}, {0.5f, 1})});
    ui::addPicture(area_, "res/dev/ui/menu/basic/img/img_gongyong_caidanbiaoti.png",
                   {.at = ui::at({middle, kTitleBarTop}, {0.5f, 1}), .order = UIOrder::Topmost});
    title_ = ui::addText(area_, "",
                         {.size = 32,
                          .color = kTitleColor,
                          .outline = 3,
                          .outlineColor = kTitleOutline,
                          .bold = true,
                          .area = {256, 50},
                          .align = AlignX::Center,
                          .alignY = AlignY::Center,
                          .at = ui::at({middle, kTitleMiddle}),
                          .order = UIOrder::Topmost,
                          .name = "lbl_menu_title"});
    content_ = ui::addBox(area_, BMContentInterface::kSize,
                          {.at = ui::at(UIPoint::BottomCenter, {0, kContentBottom}), .order = UIOrder::Topmost, .name = "LayoutContent"});
    createButtons();
    initMenuPosition();
    return true;
}

void BottomMenuBase::createButtons()
{
    // Puts a button flush with the side of the screen and moves only its picture inwards, so the
    // strip at the edge belongs to the button too. A picture 60 wide with an inset of 14 makes a
    // button 74 wide. The inset is negative on the right, hence the abs().
    const auto addButton = [this](std::string_view name, std::string_view picture, UIPoint::ePoint corner, float inset) {
        auto* button = ui::add(area_, CustomUI::create(), ui::at(corner, {0, kButtonsBottom}), UIOrder::Topmost);
        button->setName(name);
        button->setIcon(picture);
        button->setFitsPicture(false);
        // Read after setIcon(), since the button's size is derived from the picture's.
        const Size icon = button->findUI(Custom::UI::ICON)->getContentSize();
        button->setContentSize({icon.width + std::abs(inset), icon.height});
        button->setPoint(Custom::UI::ICON, corner, {}, {inset, 0});
        return button;
    };
    auto* back = addButton("btn_menu_back", "res/dev/ui/common/button/img/img_btn_backward_menu.png", UIPoint::BottomLeft, kButtonInset);
    // Half as wide again, so 74 becomes 111; the height stays.
    back->setContentSize({back->getContentSize().width * 1.5f, back->getContentSize().height});
    ui::onTap(back, [] { UIController::getInstance()->backPopup(); });

    auto* close = addButton("btn_menu_close", "res/dev/ui/common/button/img/img_btn_close_menu.png", UIPoint::BottomRight, -kButtonInset);
    // The id is read at the time of the tap, because the buttons are made in init(), before
    // setMainMenu() sets it.
    ui::onTap(close, [this] { Events::send(MenuEvent::Close, menu_); });
}

void BottomMenuBase::setMainMenu(int menu, const Payload& data)
{
    menu_ = menu;
    setMenuUI(menu);
    screen_ = BMContentInterface::create(menu);
    // An id without a screen has no content to wait for, so the empty frame is shown straight
    // away.
    if (!screen_) return showMenu();
    // Data and delegate are set before the screen is added, so that it already has both when it
    // enters the scene.
    screen_->setUserData(data);
    screen_->setBottomMenuDelegate(this);
    content_->addChild(screen_);
}

void BottomMenuBase::setMenuUI(int contentId)
{
    title_->setString(titleOf(contentId));
    // The top edge stays at 1151, so the lower height lifts the bottom edge from 131 to 195.
    if (contentId == MainMenu::Party) background_->setContentSize({background_->getContentSize().width, kPartyBackgroundHeight});
}

void BottomMenuBase::loadComplete()
{
    showMenu();
    auto* tutorials = TutorialManager::getInstance();
    // The id is captured by value, as the callback may run after this menu has gone. The tutorial
    // is started while the frame is still dropping in, not after it.
    if (tutorials->isTutorial(menu_)) tutorials->showTutorial(menu_, [menu = menu_](int) { afterTutorial(menu); });
}

void BottomMenuBase::initMenuPosition()
{
    // A slide still running would pull the frame back into view, and would report showComplete()
    // for a menu that is being hidden.
    area_->stopActions();
    area_->setVisible(false);
    // Exactly one height up, so the frame's bottom edge sits at the top of the screen, ready to
    // drop.
    area_->setPosition(0, area_->getContentSize().height);
}

void BottomMenuBase::showMenu()
{
    // Runs as the last action, so the controller hears of it only once the frame is at rest. It is
    // looked up then, not when the slide starts.
    auto* report = call([this] {
        if (controller_) controller_->showComplete();
    });
    // Drops 50 too far, springs back to 20 above its place and settles at 0, about 0.3 seconds in
    // all with the short wait.
    area_->runAction(sequence({show(), wait(0.1f), moveTo(0.1f, {0, -50}), moveTo(0.05f, {0, 20}), moveTo(0.05f, {}), report}));
}

void BottomMenuBase::completeShowContentUI()
{
    if (screen_) screen_->completeShowContentUI();
}

void BottomMenuBase::reloadMenuUI()
{
    if (screen_) screen_->reloadContentUI();
}

// The argument is ignored: a content screen is passed true and decides what going back means.
// Without one, this closes the menu just as the close button does.
void BottomMenuBase::closeBack(bool)
{
    if (screen_) return screen_->closeBack(true);
    Events::send(MenuEvent::Close, menu_);
}

void BottomMenuBase::closeContent()
{
    // The frame disappears at once, without a slide, before the screen is asked to close.
    initMenuPosition();
    if (screen_) return screen_->close();
    closeComplete();
}

void BottomMenuBase::closeComplete()
{
    // The controller is told first, while the menu is still in place.
    if (controller_) controller_->closeComplete();
    UIController::getInstance()->removeMenuUI(this);
    ui::ignoreDoubleTap(getOrder());
}
