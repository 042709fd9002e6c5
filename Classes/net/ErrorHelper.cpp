#include "net/ErrorHelper.h"

namespace common {

const std::map<int, std::string>& ErrorHelper::GetErrorMap()
{
    static const std::map<int, std::string> errors = {
        {UnknownError, "Unknown Error"},
        {NetworkConnectionError, "Network Connection Error"},
        {408, "Request Timeout"},
        {500, "Internal Server Error"},
        {JsonParserError, "Json Paser Error"},
        {1000, "Database Error"},
        {1001, "DB Connection Fail"},
        {1002, "DB Connection Timeout"},
        {1003, "DB Integrity Fail"},
        {1004, "DB Over Capacitor"},
        {1005, "DB Insert Fail"},
        {1006, "DB Update Fail"},
        {1007, "DB Delete Fail"},
        {2000, "Logic Error"},
        {2001, "No Return Input"},
        {2002, "Not Match Value"},
        {2003, "Caculate Fail"},
        {2004, "No Change Value"},
        {2005, ""},
        {2006, "Not Enough Value"},
        {2007, "Over Limited Value"},
        {2008, "Use Data"},
        {2009, "Not End Process"},
        {5000, "System Error"},
        {5001, "Method Call Fail"},
        {5002, "Memory Error"},
        {5003, "Session Read Fail"},
        {5004, "Session Write Fail"},
        {5005, "Time Error"},
        {10001, "UserID or UserPW Not Match"},
        {UserSessionNotMatch, "UserSession Not Match"},
        {UserBlock, "User Block"},
    };
    return errors;
}

std::string ErrorHelper::getMessage(int code)
{
    const auto error = GetErrorMap().find(code);
    return error == GetErrorMap().end() ? std::string() : error->second;
}

}  // namespace common
