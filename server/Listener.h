#pragma once

#include "server/Service.h"

namespace server {

/// Offers a service on a real socket of this computer, with HTTP/1.1 and WebSockets.
class Listener {
public:
    struct Options {
        int port = 0;                  ///< 0 means any free port
        std::string certificate = {};  ///< PEM files; if given, the traffic is encrypted
        std::string key = {};
    };

    /// Null, with an error message, if the port or the certificate can't be used.
    static std::unique_ptr<Listener> open(Service& service, const Options& options);
    ~Listener();  ///< cuts all connections

    std::string address() const;  ///< "http://127.0.0.1:port"
    int connectionsSoFar() const;

private:
    struct State;
    explicit Listener(std::unique_ptr<State> state);

    std::unique_ptr<State> state_;
};

}  // namespace server
