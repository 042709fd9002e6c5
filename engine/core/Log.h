#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Format.h"

/// Log lines, from any thread: one whole line each, to the error stream or the phone's system log.
namespace engine::log {

enum class Level { Debug, Info, Warning, Error };

void write(Level level, std::string line);
void writeOnce(Level level, std::string line);
void capture(Callback<void(Level, const std::string&)> reader);  ///< hands the lines to a test in place of writing them; empty ends it
[[noreturn]] void writeFatal(std::string line);
int count(Level level);  ///< lines written at this level since the start

template <class... A>
void debug(std::string_view pattern, const A&... a)
{
    write(Level::Debug, format(pattern, a...));
}
template <class... A>
void info(std::string_view pattern, const A&... a)
{
    write(Level::Info, format(pattern, a...));
}
template <class... A>
void warn(std::string_view pattern, const A&... a)
{
    write(Level::Warning, format(pattern, a...));
}
template <class... A>
void error(std::string_view pattern, const A&... a)
{
    write(Level::Error, format(pattern, a...));
}

/// A warning that is written only once, for what is looked up every frame.
template <class... A>
void once(std::string_view pattern, const A&... a)
{
    writeOnce(Level::Warning, format(pattern, a...));
}

/// For a program that was put together wrongly, whatever its input: ends it.
template <class... A>
[[noreturn]] void fatal(std::string_view pattern, const A&... a)
{
    writeFatal(format(pattern, a...));
}

}  // namespace engine::log
