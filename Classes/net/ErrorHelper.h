#pragma once

#include <map>
#include <string>

namespace common {

/// A result code with its English name, for logs. Players get the server's own texts instead.
class ErrorHelper {
public:
    static const std::map<int, std::string>& GetErrorMap();
    static std::string getMessage(int code);  ///< empty for an unknown code
};

/// The codes that the game itself reports or reacts to.
enum ErrorCode : int {
    Silent = -100,  ///< the request ends without telling its sender
    UnknownError = -1,
    NetworkConnectionError = 1,
    JsonParserError = 601,
    AlreadyRunning = 3008,  ///< likewise
    UserSessionNotMatch = 10002,
    UserBlock = 10003,
};

}  // namespace common
