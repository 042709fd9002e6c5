#pragma once

#include "net/V2HttpData.h"

namespace GameServer {

/// Everything that the server knows about the player, in one answer after the login.
class V2ErlUserInitData : public V2HttpData {
public:
    V2ErlUserInitData();
    Kind kind() const override { return Kind::Snapshot; }

protected:
    std::string body(const engine::ValueMap& parameters) override;
    bool isComplete(const engine::json::Value& object, const engine::json::Value& list) const override;
    int onParseResponseObject(const engine::json::Value& object) override;
    int onParseResponseList(const engine::json::Value& list) override;
};

}  // namespace GameServer
