#pragma once

#include "battle/stage/CarriedEarnings.h"
#include "net/V2HttpData.h"

#include <optional>

namespace GameServer {

/// A step of the wagon that is paid in wood. It brings along the wood that the server hasn't heard of.
class WagonStep : public V2Claim {
public:
    static void settleCutOff();  ///< once the login has brought the wagon

protected:
    explicit WagonStep(std::string_view path) : V2Claim(Post, path) {}

    std::string body(const engine::ValueMap& parameters) override;
    void onAnswered() override { wood_->settle(getResultCode() == 0); }
    int onParseResponseObject(const engine::json::Value& object) override;

private:
    std::optional<CarriedEarnings> wood_;
};

/// Has no kind: the wagon's table makes it.
class V2WagonBuildUp : public WagonStep {
public:
    V2WagonBuildUp() : WagonStep("api/User/Wagons/BuildUp/{PlayerId}/{Build}?userKey={UserKey}") {}
};

}  // namespace GameServer
