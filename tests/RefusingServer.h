#pragma once

#include "tests/PlayerTest.h"

inline constexpr int kNoWord = -100;  // the request ends without calling back

/// The whole game, with a server that can be made to refuse requests.
class RefusingServer : public PlayerTest {
protected:
    RefusingServer()
    {
        auto functions = desktop::localServer(server());
        functions.answer = [this, answer = functions.answer](const engine::HttpRequest& request) {
            requests.push_back(request.address);
            if (refused_.empty() || request.address.find(refused_) == std::string::npos) return answer(request);
            refused_.clear();
            engine::LocalAnswer refusal;
            refusal.answer.status = 200;
            refusal.answer.body =
                engine::format(R"({"RequestMethod":"test","ResultCode":%d,"ResultReference":null,"EventState":0})", code_);
            return refusal;
        };
        engine::Transport::use(std::make_unique<engine::LocalTransport>(functions));
    }

    void refuseNext(std::string partOfAddress, int code)
    {
        refused_ = std::move(partOfAddress);
        code_ = code;
    }

private:
    std::string refused_;
    int code_ = 0;
};
