#include "app/FileLogger.h"

#include "engine/storage/Files.h"

std::string FileLogger::getFileName(const char* path)
{
    if (!path) return "null";
    const std::string_view text(path);
    return std::string(text.substr(text.find_last_of("/\\") + 1));
}

void FileLogger::reset() { engine::Files::remove(engine::Files::writablePath() + "debug.log"); }
