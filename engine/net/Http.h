#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct HttpRequest {
    enum class Method { Get, Post };

    Method method = Method::Get;
    std::string address;               ///< sent unchanged, except for characters that would break the request line
    std::vector<std::string> headers;  ///< lines as written
    std::string body;
    std::string tag;      ///< for the log
    bool isLast = false;  ///< no other request follows soon: closes the connection at once, not later with a packet that wakes the phone
};

struct HttpAnswer {
    bool succeeded = false;  ///< a complete answer with status 200 to 299
    int status = 0;          ///< 0 without a connection
    std::string headers;
    std::string body;
    std::string error;
};

/// Sends requests. For each, the callback is called exactly once, in a later frame.
class HttpClient {
public:
    static void send(const HttpRequest& request, Callback<void(const HttpAnswer&)> done);
    static void sendInTurn(const HttpRequest& request, Callback<void(const HttpAnswer&)> done);  ///< one after the other
    static void setTimeouts(double connectSeconds, double readSeconds);  ///< for later requests; 15 and 20 by default
    static void setCertificates(std::string_view asset);                 ///< replaces the system's certificates
    static int pending();
};

/// Keeps letters, digits and "-._~"; every other byte becomes % and two upper-case digits.
std::string urlEncode(std::string_view text);

}  // namespace engine
