/*
 * Lists the support topics and starts an e-mail for the one tapped. createUI() spreads the buttons
 * over the height of the box, and a button keeps just its topic number, from which its caption and
 * the subject are derived. The mail isn't sent from here: the host gets a mailto address with
 * subject and body filled in.
 */
#include "account/options/PopupHelp.h"

#include "account/Addresses.h"
#include "app/LanguageManager.h"
#include "engine/host/Host.h"
#include "engine/net/Http.h"
#include "net/QXServerManager.h"
#include "net/V2HttpSession.h"
#include "ui/popups/UIPopupFactory.h"

using namespace engine;

namespace {

constexpr int kTopics = 6;
constexpr float kTopicHeight = 76;
constexpr std::string_view kBuildTarget = "GL";

// Topics count from 0 and their keys from 1, so topic 0 gives "ui_0092_01" and topic 5
// "ui_0092_06".
std::string topicKey(int topic) { return format("ui_0092_%02d", topic + 1); }

const PopupClass<PopupHelp> popupClass("PopupHelp");

}  // namespace

void PopupHelp::createUI()
{
    const Size box{getArea()->getContentSize().width * 0.6f, getArea()->getContentSize().height * 0.48f};
    createBasicPopupUI(box);
    reloadBasicPopupUI(text("ui_0092_01"));

    const Size size{box.width * 0.9f, box.height * 0.8f};
    // Six buttons take 456 of the height, and the five gaps share the rest: a column 556 high gets
    // gaps of 20. Below 456 the gap would be negative and the buttons would overlap.
    const float gap = (size.height - kTopics * kTopicHeight) / (kTopics - 1);
    const ui::Grid grid{.cell = {size.width, kTopicHeight}, .gap = {0, gap}};
    auto* column = ui::addBox(getBox(), size, {.at = ui::at(UIPoint::Center, {0, -getTitlePlate()->getContentSize().height / 4})});
    for (int topic = 0; topic < kTopics; ++topic) ui::add(column, createHelpSlot(topic, grid.cell), ui::gridPlace(grid, topic));
}

CustomUI* PopupHelp::createHelpSlot(int topic, Size size)
{
    auto* slot = CustomUI::create();
    slot->setName(format("btn_topic_%d", topic));
    slot->setButton("res/dev/ui/menu/basic/img/img_bg_menu_list_box_01.png");
    slot->setColor({150, 130, 120});
    const Size picture = slot->getPictureSize();
    // Leaves borders of 200 at the sides and 20 above and below, so the picture has to be larger
    // than 400 by 40 for a middle to remain.
    slot->setSlices({200, 20, picture.width - 400, picture.height - 40});
    slot->setContentSize(size);
    slot->setFontSize(26);
    slot->setText(text(topicKey(topic)));
    slot->setTouchEnabled(true);
    slot->addScrollTouchEventListener([topic] { showHelp(topic); });
    return slot;
}

void PopupHelp::showHelp(int topic)
{
    const auto* session = GameServer::V2HttpSession::getInstance();
    const auto* client = QXServerManager::getInstance();
    const std::string subject = format("%s\t[%s][%s]", text(topicKey(topic) + "_01"), session->getKeyID(), kBuildTarget);
    const std::string body = format(
        "ID\t:\t[%s]\r\nNickName\t:\t[%s]\r\nLanguage\t:\t[%s]\r\nVersion\t:\t[%s]\r\nBuildTarget\t:\t[%s]\r\nDeviceOS\t:\t[%s]"
        "\r\nDeviceModel\t:\t[%s]"
        "\r\n\r\n",
        session->getKeyID(), session->getNickname(), QXServerManager::getLocaleStr(LanguageManager::getInstance()->getLanguage()),
        client->getGameVersion(), kBuildTarget, "Android", client->getDeviceModel());
    // Without the encoding, an "&" in a nickname would end the body early.
    Host::openAddress(format("mailto:%s?cc=&subject=%s&body=%s", Addresses::supportMail(), urlEncode(subject), urlEncode(body)));
}
