#pragma once

#include "engine/core/Format.h"
#include "engine/net/LocalTransport.h"

/// Replaces the server and records the requests. Its answers are prepared by the test; the last one repeats.
class PreparedServer {
public:
    explicit PreparedServer(double delay = 0)
    {
        engine::LocalServerFunctions functions;
        functions.answer = [this, delay](const engine::HttpRequest& request) {
            requests.push_back(request);
            return engine::LocalAnswer{{true, 200, "", answers_.at(std::min(requests.size(), answers_.size()) - 1), ""}, delay};
        };
        engine::Transport::use(std::make_unique<engine::LocalTransport>(functions));
    }

    /// The content is a JSON object or list.
    void willAnswer(int code, const std::string& content = "null")
    {
        const char* name = content.starts_with('[') ? "ResponseList" : "ResponseObject";
        answers_.push_back(engine::format(R"({"RequestMethod":"","ResultCode":%d,"ResultReference":"","%s":%s})", code, name, content));
    }

    std::vector<engine::HttpRequest> requests;

private:
    std::vector<std::string> answers_;
};
