#include "net/SWebSocket.h"

#include "app/Reset.h"
#include "engine/core/Json.h"
#include "engine/core/JsonText.h"
#include "net/QXServerManager.h"
#include "net/V2ErlHttp.h"
#include "net/V2HttpSession.h"

using namespace engine;

namespace {

/// Sent only once, when something changes: the red dots of quests and mail, and the progress of the partner's events.
constexpr int kNews[] = {10077, 11031, 11061, 11071};

const ResetAtRestart reset(Reset::Connection, [] { SWebSocket::getInstance()->dailyReset(); });

}  // namespace

SWebSocket* SWebSocket::getInstance()
{
    static SWebSocket instance;
    return &instance;
}

void SWebSocket::send(std::string message)
{
    if (GameServer::V2HttpSession::getInstance()->hasEnded()) return;
    if (!socket_) {
        connect();
        send10007();
    }
    // A message to a closing connection would be lost; the next heartbeat opens a new one.
    if (socket_->state() == WebSocket::State::Closing || socket_->state() == WebSocket::State::Closed) return;
    waiting_.push_back(std::move(message));
    // A connection is open a moment before it reports so. In that moment, nothing may overtake the login.
    if (socket_->state() == WebSocket::State::Open) flush();
}

void SWebSocket::send10007()
{
    if (loginSent_) return;
    loginSent_ = true;

    const auto* session = GameServer::V2HttpSession::getInstance();
    send(json::object({{"Cmd", 10007}, {"Data", json::object({{"UserId", session->getPID()}, {"UserKey", session->getSession()}})}}));
}

void SWebSocket::heartbeat(float) { send(json::object({{"Cmd", 10006}})); }

void SWebSocket::dailyReset()
{
    socket_.reset();
    waiting_.clear();
    loginSent_ = false;
    missesNews_ = false;
}

void SWebSocket::hangUp()
{
    if (!socket_) return;
    dailyReset();
    missesNews_ = true;
}

void SWebSocket::connect()
{
    socket_ = WebSocket::connect(QXServerManager::getInstance()->getGameURL() + "/erl/ws");
    socket_->onOpen = [this] {
        flush();
        if (std::exchange(missesNews_, false)) GameServer::Cmd10Send::send10012(kNews, {});
    };
    socket_->onMessage = [this](const std::string& bytes) { receive(bytes); };
    socket_->onClose = socket_->onError = [this] { hangUp(); };
}

void SWebSocket::flush()
{
    for (const auto& message : std::exchange(waiting_, {})) socket_->send(message);
}

void SWebSocket::receive(const std::string& bytes)
{
    const json::Document message = json::parse(bytes);
    if (message.IsObject() && message.HasMember("ResultCode"))
        GameServer::V2ErlHttp::routeCmdsByResponseList(json::member(message, "ResponseList"));
}
