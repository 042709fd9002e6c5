/*
 * Shows one passive's level, progress, effect and upgrade price, and raises it by a level with
 * each tap. createUI makes the widgets empty and setData fills them, so it has to run first. A tap
 * sends a request to the passive table; the answer redraws the numbers from the same passive,
 * plays the animations and sends an event to whoever shows the passive elsewhere. getEffect stands
 * apart from the popup's state, so the tree's slots use it for their tooltips too.
 */
#include "party/passives/PopupPassiveBuildup.h"

#include "app/EventLogManager.h"
#include "data/DataHelper.h"
#include "engine/scene/Events.h"
#include "engine/skeleton/Skeleton.h"
#include "items/screens/PriceButton.h"
#include "party/PartyPassiveDB.h"
#include "stats/StatManager.h"
#include "ui/CustomActionManager.h"
#include "ui/popups/UIPopupFactory.h"
#include "ui/widgets/PLoadingBar.h"

using namespace engine;

namespace {

// The slots open the popup by this name, so the two strings must stay equal.
const PopupClass<PopupPassiveBuildup> popupClass("PopupPassiveBuildup");

constexpr Size kBox{500, 520};
constexpr Size kButton{210, 76};
constexpr float kAboveMenuBar = 124;

ui::Place atHeight(float y) { return ui::at({kBox.width / 2, y}); }

}  // namespace

PopupPassiveBuildup::PopupPassiveBuildup() : PopupInterface({.dimming = 0.75f, .box = kBox}) {}

// Reads only the first stat of the passive's container. The stored value is in hundredths of a
// percent, so 250 becomes 2.5. A passive without a container or with an empty stat list counts as
// 0.
double PopupPassiveBuildup::getEffect(const Passive& passive, bool atNextLevel)
{
    const auto* stats = StatManager::getInstance()->findStatContainer(STAT::Category::PartyPassive, passive.Id);
    if (!stats || stats->getStatList().empty()) return 0;
    return stats->getStatList().front()->getStatValue(atNextLevel).toDouble() / 100;
}

void PopupPassiveBuildup::createUI()
{
    reloadBasicPopupUI(text("ui_0024_07"));
    ui::place(getBox(), ui::at(UIPoint::BottomCenter, {0, kAboveMenuBar}));  // below the banner that shows the gain in battle power
    name_ = ui::addText(getBox(), "", {.size = 32, .color = ui::kGold, .at = atHeight(410)});

    icon_ = ui::add(getBox(), CustomUI::create(), atHeight(332));
    icon_->setButton("res/dev/ui/menu/party/img/img_duiwu_buff_kuang.png");
    icon_->setAnimation("res/local/spine/ui/btn_upgrade_partypassive/", "flash");
    icon_->setPoint(Custom::UI::ANIMATION, UIPoint::Center);
    icon_->playAnimation("create", false);
    stamp_ = ui::addPicture(icon_, "res/dev/ui/common/icon/img/icon_stamp_maxlevel.png",
                            {.scale = 0.5f, .at = ui::atShare(Vec2{0.9f, 0.2f}), .order = UIOrder::Topmost, .name = "spMax"});

    level_ = ui::addText(getBox(), "", {.size = 28, .at = atHeight(264), .name = "lbl_level"});
    bar_ = ui::add(getBox(), PLoadingBar::create(), atHeight(226));

    auto* frame = ui::addPicture(getBox(), "res/dev/ui/common/base/img/img_bg_textbox_03.png",
                                 {.size = {420, 54}, .border = 15, .at = atHeight(168)});
    effect_ = ui::addText(frame, "", {.size = 25, .area = {400, 50}, .align = AlignX::Center, .alignY = AlignY::Center});
    createButtons();
}

void PopupPassiveBuildup::createButtons()
{
    ui::addButton(
        getBox(),
        {.sign = ui::Sign::Cancel, .caption = text("ui_notice_close"), .size = kButton, .at = ui::at({138, 76}), .name = "btn_close"},
        [this] { closePopup(); });
    // The button gets no caption here, because its price and texts depend on the passive and are
    // set in reloadUI.
    buildup_ = ui::addButton(getBox(),
                             {.look = ButtonLook::Green,
                              .fontSize = 22,
                              .size = kButton,
                              .tap = {.sound = ui::Sound::GradeUp},
                              .at = ui::at({362, 76}),
                              .name = "btn_passive_raise"},
                             [this] { buildup(); });
}

void PopupPassiveBuildup::setData(const Payload& passive)
{
    passive_ = passive.as<const Passive>();
    // The other methods use passive_ without a check, so the popup closes here before any of them
    // can run.
    if (!passive_) return closeNow();
    name_->setString(dbText(passive_->PassiveName));
    icon_->setIcon(passive_->Icon);
    icon_->setScale(Custom::UI::ICON, 0.8f);
    reloadUI();
}

void PopupPassiveBuildup::reloadUI()
{
    level_->setString(text("data_0001", passive_->BuildUp));
    bar_->setPercent(ui::percentOf(passive_->BuildUp, passive_->Maximum));
    bar_->setTitleLoadingBarText(text("data_0045_05", passive_->BuildUp, passive_->Maximum), UIPoint::Left, {1.03f, 0});
    // This line shows the effect at the present level, while the button below names the one after
    // the upgrade, so the player can compare the two.
    effect_->setString(dbText(passive_->PassiveName + "_01", getEffect(*passive_, false)));
    stamp_->setVisible(passive_->isFinished());
    // Returning here means that Upgrade is read only for a passive that can still grow.
    if (passive_->isFinished()) return PriceButton::show(buildup_, text("ui_0005_07"), text("ui_0005_17"));
    PriceButton::show(buildup_, costOf(*passive_->Upgrade), text("data_0030_04", passive_->Upgrade->Quantity, getEffect(*passive_, true)),
                      text("ui_0040_01"));
}

void PopupPassiveBuildup::buildup()
{
    // All that touches the popup's widgets is kept in this wrapped callback. The outer one below
    // captures no this, so it can still send the event when the popup is gone.
    const auto show = ui::waitFor(this, [this](const Passive* raised) {
        // Runs for a null answer too: the numbers are drawn again from the unchanged passive, but
        // without the animation of a gain.
        reloadUI();
        if (raised) actionUI();
    });
    // The tab below must show the new level even if this popup has been closed.
    DB::table<DB::PartyPassiveDB>().callbackPassiveBuildup(passive_->Id,
                                                           [show, price = passive_->Upgrade->Quantity](const Passive* raised) {
                                                               // Comes before the null check, so that the popup
                                                               // also gets the answer when nothing was raised. The
                                                               // event and the log entry follow only for a real
                                                               // gain.
                                                               show(raised);
                                                               if (!raised) return;
                                                               Events::send(kBuiltUp, raised);
                                                               // The price was copied when the request was sent. By
                                                               // now Upgrade may already hold the cost of the level
                                                               // after this one.
                                                               logDeed("act_knights_upgrade", {{"knights_cost", price}});
                                                           });
}

// Called after reloadUI, so the tint and the bar's movement play over the new values and not the
// old ones.
void PopupPassiveBuildup::actionUI()
{
    for (Text* label : {level_, name_, effect_}) label->runAction(CustomActionManager::createTextGrayTintAction(0.2f));
    bar_->actionLoadingBar(true, false);
    icon_->playAnimation("partypassive_upgrade", false);
}
