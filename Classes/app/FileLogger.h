#pragma once

#include <string>
#include <string_view>

/// The debug log of a run. This build writes none; it only deletes an old one.
class FileLogger {
public:
    template <class... A>
    static void writeLog(std::string_view, const A&...)
    {
    }
    static std::string getFileName(const char* path);  ///< the part after the last separator
    static void reset();
};
