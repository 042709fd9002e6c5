#pragma once

#include <memory>
#include <string>
#include <string_view>

/// What the transports share. Not for the game.
namespace engine::net {

/// Process-wide; whatever starts takes a copy with it.
struct Settings {
    double connectSeconds = 15;
    double readSeconds = 20;
    double silenceSeconds = 60;  ///< on a WebSocket, before a ping
    double pongSeconds = 20;
    std::shared_ptr<const std::string> certificates;  ///< null: the system's store
};

Settings& settings();

/// Escapes only what would break the request line.
std::string addressOnTheWire(std::string_view address);

constexpr bool isSuccess(long status) { return status >= 200 && status < 300; }

constexpr std::size_t kLargestMessage = 16 << 20;

}  // namespace engine::net
