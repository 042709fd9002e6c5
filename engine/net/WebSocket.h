#pragma once

#include "engine/core/Callback.h"

#include <memory>
#include <string>
#include <string_view>

namespace engine {

/// One connection. May be deleted inside any of its reports.
class WebSocket {
public:
    enum class State { Connecting, Open, Closing, Closed };

    static std::unique_ptr<WebSocket> connect(std::string_view address);  ///< http and https mean ws and wss
    virtual ~WebSocket() = default;                                       ///< silent

    virtual State state() const = 0;
    virtual bool send(std::string_view bytes) = 0;  ///< one binary message; dropped when not open
    virtual void close() = 0;                       ///< reports nothing

    Callback<void()> onOpen;
    Callback<void(const std::string& bytes)> onMessage;
    Callback<void()> onClose;  ///< one end: this, or onError when it never opened or broke
    Callback<void()> onError;
};

}  // namespace engine
