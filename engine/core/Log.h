#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Format.h"

/// Writes log lines, from any thread, to the error stream or the phone's system log. Lines never mix.
namespace engine::log {

enum class Level { Debug, Info, Warning, Error };

void write(Level level, std::string line);
void writeOnce(Level level, std::string line);
void capture(Callback<void(Level, const std::string&)> reader);  ///< passes the lines to a test instead of writing them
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

/// Writes the same warning only once, for code that runs every frame.
template <class... A>
void once(std::string_view pattern, const A&... a)
{
    writeOnce(Level::Warning, format(pattern, a...));
}

/// Ends the program, because of a programming error that doesn't depend on the input.
template <class... A>
[[noreturn]] void fatal(std::string_view pattern, const A&... a)
{
    writeFatal(format(pattern, a...));
}

}  // namespace engine::log
