/*
 * Opens tooltips, the question before closing the app and notices from the server, and listens for
 * two events. An emergency event starts two requests, one after the other, guarded by a flag so
 * that only one such chain runs at a time. Using an item from its tooltip sends a command, and the
 * result comes back as an event that shows the reward and books the cost. A notice that leaves the
 * screen unread goes to the popup queue and is shown again from there.
 */
#include "ui/UIController.h"

#include "app/GameEvents.h"
#include "engine/core/JsonText.h"
#include "engine/host/Host.h"
#include "items/data/UserResourceManager.h"
#include "net/Answers.h"
#include "net/V2ErlHttp.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Screen.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"
#include "ui/popups/PopupTooltip.h"

using namespace engine;
using GameServer::V2Type;

namespace {

constexpr int kUseItemCommand = 12003;

bool hasInfoPopup(int category)
{
    return category == ItemCategory::Hero || category == ItemCategory::Equipment || category == ItemCategory::Skin;
}

bool isUsable(int category) { return category == ItemCategory::GoldCollect || category == ItemCategory::Package; }

/// Uses the whole stock at once. The answer comes as an event.
void useItem(int category, int id)
{
    // Counted when the button is pressed, not when the tooltip opened, as the stock may have
    // changed in between.
    const int owned = UserResourceManager::getInstance()->getUserResCnt(id, category);
    const std::string parameters = json::object({{"ItemCategory", category}, {"ItemId", id}, {"Quantity", owned}});
    ui::requestCommand(kUseItemCommand, parameters);
}

void showItemUseResult(const Payload& event)
{
    const json::Document answer = json::parse(event.text());
    // Refers into the parsed answer, which therefore has to stay alive until the end of the
    // function.
    const json::Value& result = GameServer::V2ErlHttp::firstData(answer);
    PopupCreator::createRewardPopup(json::member(result, "Reward"), {.onTop = true});
    GameServer::spendCosts(json::member(result, "Cost"));
    // Sent last, when the reward and the cost have been dealt with.
    Events::send(event::kHeroStoneUpdated);
}

}  // namespace

void UIController::addEventListener()
{
    emergencyListener_ =
        Events::listen(event::kEmergencyNotice, [this](const Payload& state) { showEmergencyNoticePopup(int(state.number())); });
    itemUseListener_ = Events::listen(PopupTooltip::kItemUsedEvent, showItemUseResult);
}

PopupTooltip* UIController::createTooltip(std::string_view icon, Custom::Source iconKind, std::string_view title, std::string_view body,
                                          std::string_view bottomText)
{
    return PopupCreator::createTooltip(icon, iconKind, title, body, bottomText);
}

PopupTooltip* UIController::createTooltip(CustomUI* title, std::string_view body, std::string_view bottomText)
{
    return PopupCreator::createTooltip(title, body, bottomText);
}

PopupTooltip* UIController::createItemTooltip(int category, int id, bool withExtraLine, int order)
{
    if (hasInfoPopup(category)) {
        // No tooltip exists in this case, so callers get null although a popup may have opened. An
        // order of 0 leaves the popup where it is.
        auto* popup = PopupCreator::createItemBasicInfoPopup(category, id);
        if (popup && order != 0) popup->setOrder(order);
        return nullptr;
    }

    const auto* item = UserResourceManager::getInstance()->getItemViewData(category, id);
    // The extra line has its own text under the key of the details with "_01" appended.
    const std::string extraLine = withExtraLine ? descriptText(item->DetailsText + "_01") : "";
    // The use button gets a caption only for a usable category with at least one item in stock;
    // otherwise the caption is empty.
    const bool canUse = isUsable(category) && UserResourceManager::getInstance()->getUserResCnt(id, category) > 0;
    const std::string useCaption = canUse ? text("ui_minitips_use") : "";
    return PopupCreator::createTooltip(item->Icon, Custom::Source::File, dbText(item->Name), descriptText(item->DetailsText), extraLine,
                                       UIOrder::Tooltip, true, useCaption, [category, id] { useItem(category, id); });
}

PopupBasicNotice* UIController::showCloseAppPopup()
{
    constexpr std::string_view kName = "AppClose";
    // Closed at once and not just asked to close, because addPopup() refuses a second popup while
    // the name is in use.
    if (auto* open = getInstance()->findPopup(kName)) open->closeNow();

    auto* notice = PopupBasicNotice::create();
    // Has to be set before addPopup(), which compares names.
    notice->setName(kName);
    getInstance()->addPopup(notice, UIOrder::Topmost, UITag::Pausing);
    notice->setTitleText(text("ui_0069"));
    notice->addBodyText(text("ui_0018_01"));
    notice->addButton(2);
    notice->showBasicNoticePopup();
    notice->onButton(ButtonPoint::Right, KorvoSceneController::closeApp);
    return notice;
}

void UIController::showEmergencyNoticePopup(int state)
{
    // Sets the flag and tests its old value in one step: an event that arrives while the requests
    // are running is dropped.
    if (std::exchange(asksAboutEmergency_, true)) return;
    // Must be reached at every end of the chain, or no later emergency would be asked about. It is
    // therefore given to both requests. It looks the controller up again instead of holding on to
    // this one.
    const auto ended = [] { getInstance()->asksAboutEmergency_ = false; };
    // The second request passes its answer to showNotice().
    const auto ask = [state, ended](int) {
        ui::request(nullptr, V2Type::NoticeInfos, {{"EventState", state}}, ui::orElse([ended](int) { ended(); }, ended));
    };
    // The first request. Its success starts the second one, and the flag stays set in between.
    ui::request(nullptr, V2Type::UserStateRelease, {}, ui::orElse(ask, ended));
}

PopupBasicNotice* UIController::showNotice(const ServerNotice& notice)
{
    constexpr const char* kName = "EmergencyNotice";
    // Any other link is ignored and the notice gets a single button. The comparison is exact, so a
    // prefix in capitals doesn't count.
    const bool hasLink = notice.link.starts_with("https://") || notice.link.starts_with("http://");
    auto* popup = PopupCreator::createBasicNoticePopup(hasLink ? 2 : 1, notice.title, notice.text);
    if (!popup) return nullptr;
    popup->setName(kName);  // so that another notice doesn't replace it
    popup->onExitEvent([popup, notice] {
        // A popup that exits without closing was taken away, for instance with its scene. The
        // queue then gets a copy of the notice and opens it through showNotice() again, which
        // repeats until it is really closed.
        const bool isRead = popup->isClosing();
        if (!isRead) getInstance()->getQueue().add(kName, [notice] { return showNotice(notice); });
    });
    // The rest sets up the two buttons of a notice with a link.
    if (!hasLink) return popup;
    popup->setButton(ButtonPoint::Left, "", text("ui_notice_close"));
    popup->setButton(ButtonPoint::Right, "res/dev/ui/menu/option/img/icon_announcement.png", text("ui_notice_link"));
    popup->onButton(ButtonPoint::Right, [link = notice.link] { Host::openAddress(link); });
    return popup;
}
