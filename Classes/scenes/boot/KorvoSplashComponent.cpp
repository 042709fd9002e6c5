#include "scenes/boot/KorvoSplashComponent.h"

#include "account/Addresses.h"
#include "account/AuthController.h"
#include "account/terms/PopupAgeLimit.h"
#include "app/PlayerPrefs.h"
#include "engine/host/Host.h"
#include "net/QXServerManager.h"
#include "scenes/Scenery.h"
#include "scenes/boot/KorvoTermsComponent.h"
#include "ui/SimpleNotification.h"
#include "ui/UIController.h"

using namespace engine;

namespace {

bool hasAgreed() { return PlayerPrefs::getInstance()->getForKey("AgreeProtocol", false); }

void logIn()
{
    if (!hasAgreed()) return SimpleNotification::showNoti(text("ui_login_protocol_tips"));
    AuthController::logIn();
}

}  // namespace

void KorvoSplashComponent::onAdd()
{
    Scenery::addTitle(getOwner());
    createUI();
    terms_ = Events::listen(KorvoTermsComponent::kAccepted, [this](const Payload&) { setAgreed(true); });  // the same two documents
    SimpleNotification::showSingedState(getOwner());
    end();
}

void KorvoSplashComponent::createUI()
{
    auto* layer = UIController::getInstance()->getMenuUI();
    ui::place(loadLayout("res/dev/csb/popup/login/login_protocol.csb", layer), UIPoint::BottomCenter);

    writeText("lbl_login", text("ui_login_start"), {.outline = 3, .outlineColor = {92, 48, 8}, .bold = true});
    writeText("lbl_protocol", text("ui_login_protocol"));
    writeText("lbl_privacy", text("ui_login_privacy"));
    writeText("lbl_service", text("ui_login_service"));
    writeText("lbl_version", "v" + QXServerManager::getInstance()->getGameVersion());
    showPart("icon", hasAgreed());

    part<Text>("lbl_protocol")->setTouchMargin({10, 12});
    const std::vector<Text*> links{part<Text>("lbl_privacy"), part<Text>("lbl_service")};
    ui::shareSmallestFont(links);
    for (Text* link : links) link->setTouchMargin({5, 17});
    onTap("btn_login", logIn);
    onTap("btn_agree", [this] { setAgreed(!hasAgreed()); });
    onTap("lbl_protocol", [this] { setAgreed(!hasAgreed()); });
    onTap("lbl_privacy", [] { Host::openAddress(Addresses::privacyPolicy()); });
    onTap("lbl_service", [] { Host::openAddress(Addresses::termsOfUse()); });
    onTap("btn_age_limit", PopupAgeLimit::open);
}

void KorvoSplashComponent::setAgreed(bool agreed)
{
    PlayerPrefs::getInstance()->setForKey("AgreeProtocol", agreed);
    showPart("icon", agreed);
}
