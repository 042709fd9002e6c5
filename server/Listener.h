#pragma once

#include "server/Service.h"

namespace server {

/// Puts a service on a real socket of this computer: HTTP/1.1, and WebSocket for every request that asks for it.
class Listener {
public:
    struct Options {
        int port = 0;                  ///< 0 takes a free one
        std::string certificate = {};  ///< files in PEM form; with them the traffic is encrypted
        std::string key = {};
    };

    /// Null, with a line on the error stream, when the port or the certificate can't be had.
    static std::unique_ptr<Listener> open(Service& service, const Options& options);
    ~Listener();  ///< breaks all connections

    std::string address() const;  ///< "http://127.0.0.1:port"
    int connectionsSoFar() const;

private:
    struct State;
    explicit Listener(std::unique_ptr<State> state);

    std::unique_ptr<State> state_;
};

}  // namespace server
