#pragma once

#include <memory>
#include <string>
#include <string_view>

/// Shared by the transports. Not for the game.
namespace engine::net {

/// For the whole process. Each request uses a copy from its start.
struct Settings {
    double connectSeconds = 15;
    double readSeconds = 20;
    double silenceSeconds = 60;  ///< on a WebSocket, before it sends a ping
    double pongSeconds = 20;
    std::shared_ptr<const std::string> certificates;  ///< null means those of the system
};

Settings& settings();

/// Escapes only characters that would break the request line.
std::string addressOnTheWire(std::string_view address);

constexpr bool isSuccess(long status) { return status >= 200 && status < 300; }

constexpr std::size_t kLargestMessage = 16 << 20;

}  // namespace engine::net
