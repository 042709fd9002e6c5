#include "net/SWebSocket.h"

#include "app/Reset.h"
#include "engine/core/Json.h"
#include "net/QXServerManager.h"
#include "net/V2ErlHttp.h"
#include "net/V2HttpSession.h"

using namespace engine;

namespace {

const ResetAtRestart reset(Reset::Connection, [] { SWebSocket::getInstance()->dailyReset(); });

}  // namespace

SWebSocket* SWebSocket::getInstance()
{
    static SWebSocket instance;
    return &instance;
}

void SWebSocket::send(std::string message)
{
    if (!socket_) {
        connect();
        send10007();
    }
    // What is written to a closing connection is lost; the next heartbeat opens a new one.
    if (socket_->state() == WebSocket::State::Closing || socket_->state() == WebSocket::State::Closed) return;
    waiting_.push_back(std::move(message));
    // A connection is open a moment before it says so: nothing may overtake the login then.
    if (socket_->state() == WebSocket::State::Open) flush();
}

void SWebSocket::send10007()
{
    if (loginSent_) return;
    loginSent_ = true;

    const auto* session = GameServer::V2HttpSession::getInstance();
    json::Buffer text;
    json::Writer writer(text);
    writer.StartObject();
    writer.Key("Cmd");
    writer.Int(10007);
    writer.Key("Data");
    writer.StartObject();
    writer.Key("UserId");
    writer.Int64(session->getPID());
    writer.Key("UserKey");
    writer.String(session->getSession().c_str());
    writer.EndObject();
    writer.EndObject();
    send(text.GetString());
}

void SWebSocket::heartbeat(float) { send("{\"Cmd\":10006}"); }

void SWebSocket::dailyReset()
{
    socket_.reset();
    waiting_.clear();
    loginSent_ = false;
}

void SWebSocket::connect()
{
    socket_ = WebSocket::connect(QXServerManager::getInstance()->getGameURL() + "/erl/ws");
    socket_->onOpen = [this] { flush(); };
    socket_->onMessage = [this](const std::string& bytes) { receive(bytes); };
    socket_->onClose = [this] { dailyReset(); };
    socket_->onError = [this] { dailyReset(); };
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
