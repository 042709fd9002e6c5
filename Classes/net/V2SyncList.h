#pragma once

#include "net/SyncResController.h"
#include "net/V2HttpData.h"

namespace GameServer {

/// Reads a list for the resource sync. An empty one changes nothing.
class V2SyncList : public V2HttpData {
public:
    Kind kind() const override { return Kind::Snapshot; }

protected:
    using Response = void (SyncResController::*)(const engine::json::Value& list);

    V2SyncList(Method method, std::string_view path, Response response) : V2HttpData(method, path), response_(response) {}

    int onParseResponseList(const engine::json::Value& list) override
    {
        if (!list.Empty()) (SyncResController::getInstance()->*response_)(list);
        return 0;
    }

private:
    Response response_;
};

}  // namespace GameServer
