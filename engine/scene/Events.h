#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Payload.h"

#include <string_view>

namespace engine {

class Node;

/// A member that listens until it is destroyed.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(Callback<void()> ending) : ending_(std::move(ending)) {}
    Subscription(Subscription&& other) noexcept : ending_(std::exchange(other.ending_, nullptr)) {}
    Subscription& operator=(Subscription&& other) noexcept
    {
        if (this != &other) {
            stop();
            ending_ = std::exchange(other.ending_, nullptr);
        }
        return *this;
    }
    ~Subscription() { stop(); }

    void stop() { std::exchange(ending_, nullptr)(); }
    explicit operator bool() const { return bool(ending_); }

private:
    Callback<void()> ending_;
};

/// Events by name. When send() returns, all listeners have been called.
class Events {
public:
    static void send(std::string_view name, const Payload& payload = {});

    /// Negative priorities are called first, then listeners of nodes, and then positive ones; lower numbers come before higher ones.
    [[nodiscard]] static Subscription listen(std::string_view name, Callback<void(const Payload&)> listener, int priority = 1);

private:
    friend class Node;
    static Subscription listenForNode(const Node* node, std::string_view name, Callback<void(const Payload&)> listener);
};

}  // namespace engine
