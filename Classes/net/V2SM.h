#pragma once

#include "engine/core/Value.h"
#include "net/ServerAnswer.h"
#include "net/V2Type.h"

namespace GameServer {
class V2HttpData;
}

/// The only way to send a request to the game server.
class V2SM {
public:
    using Done = AnswerCallback;
    using Request = engine::Weak<GameServer::V2HttpData>;  ///< null once the answer has been handled

    static V2SM* getInstance();

    Request send(GameServer::V2Type type, Done done = {}, bool ignoreEventState = false);
    Request send(GameServer::V2Type type, const engine::ValueMap& parameters, Done done = {}, bool ignoreEventState = false);

    Request sendCommand(int command, const std::string& data = "{}", Done done = {});  ///< through a V2ErlHttp; the data is JSON

    /// For requests that the sender makes itself.
    Request send2(GameServer::V2HttpData* request, const engine::ValueMap& parameters, Done done = {}, bool ignoreEventState = false);
    Request simpleSend2(GameServer::V2HttpData* request, const engine::ValueMap& parameters) { return send2(request, parameters); }

    void showNotification(int code);                            ///< during play, a failure shows the server's text for it
    void replaceNotification(int code, std::string_view text);  ///< for a sender with a better text; two toasts would cover each other
};
