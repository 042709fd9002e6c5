#pragma once

#include "net/V2HttpData.h"

#include <span>

namespace GameServer {

/// Sends one command: "Id" and, as JSON text, "Params". The commands in the answer are carried out, and for some ids the whole list is also
/// sent as the event "rec.http.msg.list" with the id at its end.
class V2ErlHttp : public V2HttpData {
public:
    V2ErlHttp();

    static const engine::json::Value& firstData(const engine::json::Value& list);  ///< of the first command; null if there is none

    /// Carries out all entries of a list of [id, data], in their order.
    static void routeCmdsByResponseList(const engine::json::Value& list);

    Kind kind() const override;

protected:
    std::string body(const engine::ValueMap& parameters) override;
    int onParseResponseObject(const engine::json::Value& object) override;
    int onParseResponseList(const engine::json::Value& list) override;
};

/// Requests the current data of other commands.
class Cmd10Send {
public:
    using Done = AnswerCallback;

    static void send10012(std::span<const int> commands, Done done);
    static void send10012(const std::string& parameters, Done done);  ///< JSON: {"Cmds":[{"Cmd":10054}]}, with arguments where needed
};

}  // namespace GameServer
