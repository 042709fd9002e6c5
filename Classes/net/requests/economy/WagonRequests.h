#pragma once

#include "battle/stage/CarriedEarnings.h"
#include "net/V2HttpData.h"

#include <optional>

namespace GameServer {

/// A step of the wagon that is paid for in wood. It also reports the wood that the server doesn't know about yet.
class WagonStep : public V2Claim {
public:
    static void settleCutOff();  ///< called once the login has loaded the wagon

protected:
    explicit WagonStep(std::string_view path) : V2Claim(Post, path) {}

    std::string body(const engine::ValueMap& parameters) override;
    void onAnswered() override { wood_->settle(getResultCode() == 0); }
    int onParseResponseObject(const engine::json::Value& object) override;

private:
    std::optional<CarriedEarnings> wood_;
};

/// Has no V2Type: the wagon's table makes it.
class V2WagonBuildUp : public WagonStep {
public:
    V2WagonBuildUp() : WagonStep("api/User/Wagons/BuildUp/{PlayerId}/{Build}?userKey={UserKey}") {}
};

}  // namespace GameServer
