/*
 * Sends lines from all threads through one shared state, to the reader if one is set and otherwise
 * to print(). writeOnce() drops repeated lines before it calls write(), while writeFatal() goes
 * straight to print() and aborts.
 */
#include "engine/core/Log.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <unordered_set>

#ifdef __ANDROID__
#include <android/log.h>
#endif

namespace engine::log {

namespace {

struct State {
    std::recursive_mutex mutex;  // a reader may log, too
    Callback<void(Level, const std::string&)> reader;
    std::unordered_set<std::string> once;
    // One counter for each Level, atomic because write() and count() use them without the lock.
    std::array<std::atomic<int>, 4> counts{};
};

// Never destroyed, because objects still log when the process exits.
State& state()
{
    static State& state = *new State;
    return state;
}

void print(Level level, const std::string& line)
{
#ifdef __ANDROID__
    // Indexed by Level, so the order must follow the enum.
    constexpr int kPriorities[] = {ANDROID_LOG_DEBUG, ANDROID_LOG_INFO, ANDROID_LOG_WARN, ANDROID_LOG_ERROR};
    __android_log_write(kPriorities[int(level)], "game", line.c_str());
#else
    constexpr const char* kNames[] = {"debug: ", "", "warning: ", "error: "};
    const std::string whole = kNames[int(level)] + line + "\n";
    std::fwrite(whole.data(), 1, whole.size(), stderr);
#endif
}

}  // namespace

void write(Level level, std::string line)
{
    State& log = state();
    // Keeps one call on one line: "a\nb" becomes "a b".
    std::replace_if(line.begin(), line.end(), [](char c) { return c == '\n' || c == '\r'; }, ' ');
    ++log.counts[std::size_t(level)];
    const std::lock_guard lock(log.mutex);
    if (log.reader)
        log.reader(level, line);
    else
        print(level, line);
}

void writeOnce(Level level, std::string line)
{
    State& log = state();
    {
        const std::lock_guard lock(log.mutex);
        // The formatted text is the key, so the same pattern with another number is written again.
        if (!log.once.insert(line).second) return;
    }
    write(level, std::move(line));
}

void writeFatal(std::string line)
{
    // Bypasses the reader, so the line is printed even during a capture.
    print(Level::Error, line);
    std::abort();
}

void capture(Callback<void(Level, const std::string&)> reader)
{
    State& log = state();
    const std::lock_guard lock(log.mutex);
    log.reader = std::move(reader);
    // A new reader gets lines again that writeOnce() has already written.
    log.once.clear();
}

int count(Level level) { return state().counts[std::size_t(level)]; }

}  // namespace engine::log
