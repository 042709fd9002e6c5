#pragma once

#include "net/V2HttpData.h"
#include "wagon/WoodController.h"

namespace GameServer {

/// A step of the wagon that is paid in wood. It brings along the wood that the server hasn't heard of, which stays on the device
/// until the answer is a success.
class WagonStep : public V2Claim {
protected:
    explicit WagonStep(std::string_view path) : V2Claim(Post, path) {}

    std::string body(const engine::ValueMap& parameters) override;
    int onParseResponseObject(const engine::json::Value& object) override;

private:
    WoodController::Report report_;
};

/// Has no kind: the wagon's table makes it.
class V2WagonBuildUp : public WagonStep {
public:
    V2WagonBuildUp() : WagonStep("api/User/Wagons/BuildUp/{PlayerId}/{Build}?userKey={UserKey}") {}
};

}  // namespace GameServer
