/*
 * Plays the opening of a reward box and claims its content through TimeRewardManager. setData()
 * builds the popup, then a tap leads through showActionLayout(), the end of the "open" animation,
 * doUserTimeReward() and completeActionLayout(). The notice for kContentId decides whether the
 * button can be used, so it has to be up to date before reloadButton() runs. overlay_ is set from
 * the tap until the answer and keeps a second claim from starting.
 */
#include "events/rewards/popups/PopupTimeReward.h"

#include "app/GameController.h"
#include "engine/skeleton/Skeleton.h"
#include "events/rewards/TimeRewardManager.h"
#include "menu/UIMenuNoticeController.h"
#include "net/V2SM.h"
#include "ui/SimpleNotification.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

const PopupClass<PopupTimeReward> popupClass("PopupTimeReward");

constexpr Size kBox{300, 290};
constexpr float kRibbon = 290;

void makeBox(CustomUI* box)
{
    box->setButton(Custom::kBlankPicture);
    box->setFitsPicture(false);
    box->setContentSize(kBox);
    box->setAnimation("res/local/spine/shop/box/", "box");
    box->setPoint(Custom::UI::ANIMATION, "box", UIPoint::Center, {}, {0, -75});
    box->setSkinAnimation("skin_a");
}

}  // namespace

void PopupTimeReward::setData(const Payload& window)
{
    window_ = window.as<TimeRewardData>();
    // Without data nothing is built: title_ and collectButton_ stay null, and no hourly callback
    // is registered that would use them.
    if (!window_) return;
    setContainerBody();
    setContainerBottom();
    // Registered after the bottom part, because reloadButton() needs collectButton_.
    ui::onNewHour(this, [this] { reloadButton(); });
    uiReload();
    const Size size = getBox()->getContentSize();
    GameController::callLuaGlobalFunc("PopupTimeReward_setData", title_, format("{%f,%f}", size.width, size.height));
}

void PopupTimeReward::setContainerBody()
{
    reloadBasicPopupUI(text("ui_0132_01"));
    title_ = ui::addText(bodyContainer_, dbText(window_->EventTitle), {.size = 24, .at = ui::at(UIPoint::OnTop, {0, -43})});
    ui::fitLine(title_, kRibbon);
    makeBox(bodyWidget_);
    bodyWidget_->playAnimation("idle", true);
    bodyContainer_->getChild("iconBg")->setVisible(false);
}

void PopupTimeReward::setContainerBottom()
{
    bottomText_->setString(text("ui_0132_04"));
    bottomSubText_->setString(text("ui_0132_05"));
    ui::styleText(bottomSubText_, {.size = 22, .color = ui::kGold, .area = {bottomContainer_->getContentSize().width - 40, 30}});

    collectButton_ = createContainerBottomRewardButton();
    collectButton_->setName("btn_collect");
    collectButton_->setString(text("ui_0132_06"));
    ui::onTap(collectButton_, [this] { showActionLayout(); });
    // isCollected() is read at the moment of the tap, so the message also fits a reward that was
    // collected while the popup was open.
    ui::onDisabledTap(collectButton_,
                      [this] { SimpleNotification::showNoti(window_->isCollected() ? text("ui_0132_03") : text("ui_0132_02")); });
    reloadButton();
}

void PopupTimeReward::reloadButton()
{
    const bool waits = UIMenuNoticeController::getInstance()->isNotice(TimeRewardManager::kContentId);
    collectButton_->setTouchEnabled(waits);
    collectButton_->setGray(!waits);
}

void PopupTimeReward::showActionLayout()
{
    if (overlay_) return;
    overlay_ =
        ui::addBox(getArea(), getArea()->getContentSize(), {.color = Color{0, 0, 0, 178}, .shields = true, .order = UIOrder::Topmost});
    auto* box = ui::add(overlay_, CustomUI::create(), ui::at(UIPoint::Center, {0, 79}));
    makeBox(box);
    // Only the end of "open" sends the claim. Without the check of the name, a finished round of
    // the looping "idle_open" could send another.
    box->animCompleteCallback([this, box](const std::string& animation, const Playback&) {
        if (animation != "open") return;
        box->playAnimation("idle_open", true);
        doUserTimeReward();
    });
    box->playAnimation("open", false);
    bodyWidget_->stopAnimation();
}

void PopupTimeReward::doUserTimeReward()
{
    // Guards against an answer that arrives after the popup is gone. The handler below holds this
    // guarded callback and not the popup itself, so the notice is updated even then.
    const Callback<void(bool)> complete = ifAlive(this, [this](bool isTaken) { completeActionLayout(isTaken); });
    const auto answered = [complete](int code) {
        const bool isRefused = code == TimeRewardManager::kNotOpen || code == TimeRewardManager::kCollectedAlready;
        if (isRefused)
            V2SM::getInstance()->replaceNotification(code, code == TimeRewardManager::kNotOpen ? text("ui_0132_02") : text("ui_0132_03"));
        // This comes before complete(), which reads the notice again through reloadButton(). Other
        // codes leave the notice set, so the button stays usable for another try.
        if (isRefused || code == 0) UIMenuNoticeController::getInstance()->setNotice(TimeRewardManager::kContentId, false);
        // A reward collected earlier counts as taken, so the box stays open although this claim
        // was refused. kNotOpen closes it.
        complete(code == 0 || code == TimeRewardManager::kCollectedAlready);
    };
    TimeRewardManager::getInstance()->collectReward(window_->Id, ui::orElse(answered, [complete] { complete(false); }));
}

/// If the present wasn't taken, the box closes again: for another try, or because its hours are over.
void PopupTimeReward::completeActionLayout(bool isTaken)
{
    // The member is emptied along with the removal, or showActionLayout() would ignore the next
    // tap.
    std::exchange(overlay_, nullptr)->remove();
    bodyWidget_->playAnimation(isTaken ? "idle_open" : "idle", true);
    reloadButton();
}
