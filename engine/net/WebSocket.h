#pragma once

#include "engine/core/Callback.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// A connection. It may be deleted inside any of its callbacks.
class WebSocket {
public:
    enum class State { Connecting, Open, Closing, Closed };

    static std::unique_ptr<WebSocket> connect(std::string_view address);  ///< http and https count as ws and wss
    virtual ~WebSocket() = default;                                       ///< without a report

    virtual State state() const = 0;
    virtual bool send(std::string_view bytes) = 0;  ///< a binary message; dropped if the connection isn't open
    virtual void close() = 0;                       ///< without a report

    Callback<void()> onOpen;
    Callback<void(const std::string& bytes)> onMessage;
    Callback<void()> onClose;  ///< each connection ends with this, or with onError if it never opened or was lost
    Callback<void()> onError;
};

}  // namespace engine
