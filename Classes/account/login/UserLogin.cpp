/*
 * Logs the player in at the game server by a chain of requests: first the session, then the login.
 * If the server doesn't know the player, one is created and the session is requested again. Other
 * error codes end in refuse(), and onDelegate() reports the result or, without a delegate, closes
 * the app.
 */
#include "account/login/UserLogin.h"

#include "app/EventLogManager.h"
#include "app/FileLogger.h"
#include "scenes/KorvoSceneController.h"
#include "ui/Request.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

using namespace engine;
using GameServer::V2Type;

namespace {

constexpr int kNoSuchPlayer = 3;

}  // namespace

void UserLogin::onAdd() { FileLogger::writeLog("\n> Start UserLogin"); }

void UserLogin::start()
{
    // Two chains must not run side by side, and a finished login isn't repeated.
    if (request_ || finished_) return;
    created_ = false;
    getSession();
}

void UserLogin::getSession()
{
    EventLogManager::getInstance()->send("start_server_login");
    ask(V2Type::UserSession, [this](int code) {
        if (code == 0) return loginUser();
        // Creates a player once per start: if code 3 comes again after that, it is refused instead
        // of looping.
        if (code == kNoSuchPlayer && !created_) return createUser();
        refuse(code);
    });
}

void UserLogin::createUser()
{
    created_ = true;
    ask(V2Type::UserCreate, [this](int code) { code == 0 ? getSession() : refuse(code); });
}

void UserLogin::loginUser()
{
    ask(V2Type::UserLogin, [this](int code) { code == 0 ? onDelegate(true) : refuse(code); });
}

void UserLogin::ask(V2Type type, V2SM::Done answered)
{
    // Drops an answer that arrives after the end.
    const auto unlessFinished = [this, answered](int code) {
        if (!finished_) answered(code);
    };
    const bool ignoreEventState = type == V2Type::UserSession;
    request_ = V2SM::getInstance()->send(type, ui::waitFor(this, unlessFinished), ignoreEventState);
}

void UserLogin::refuse(int code)
{
    finished_ = true;
    auto* notice = PopupCreator::createBasicNoticePopup(1, text("ui_notice"), text("ui_login_refused", code));
    // Without a notice on the screen no exit event would come, so the failure is reported at once.
    if (!notice || !notice->getParent()) return onDelegate(false);
    notice->enabledBackgroundEvent(false);
    notice->onExitEvent(ifAlive(this, [this, notice] {
        if (notice->isClosing()) onDelegate(false);  // not if it only goes together with its scene
    }));
}

void UserLogin::onDelegate(bool ok)
{
    finished_ = true;
    if (delegate_)
        delegate_->login(ok);
    else
        KorvoSceneController::closeApp();
}
