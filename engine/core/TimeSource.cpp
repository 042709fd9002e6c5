/*
 * Reads the system's clocks, unless use() has set a replacement. get() chooses between them on
 * each call, so a reference kept from it doesn't follow a later use().
 */
#include "engine/core/TimeSource.h"

#include <atomic>
#include <chrono>
#include <ctime>
#include <thread>

namespace engine {

namespace {

// Not owned: a replacement must live until another one, or null, is set.
std::atomic<TimeSource*> source{nullptr};

}  // namespace

TimeSource& TimeSource::get()
{
    static TimeSource& system = *new TimeSource;
    TimeSource* other = source.load(std::memory_order_relaxed);
    return other ? *other : system;
}

void TimeSource::use(TimeSource* other) { source = other; }

std::int64_t TimeSource::now()
{
    // The standard steady clock stops while the phone sleeps.
#ifdef CLOCK_BOOTTIME
    constexpr clockid_t clock = CLOCK_BOOTTIME;
#else
    constexpr clockid_t clock = CLOCK_MONOTONIC;
#endif
    timespec time{};
    clock_gettime(clock, &time);
    // Widened before multiplying, because 3 seconds in nanoseconds already exceed 32 bits.
    return std::int64_t(time.tv_sec) * 1'000'000'000 + time.tv_nsec;
}

std::int64_t TimeSource::unixTime() { return std::time(nullptr); }

void TimeSource::sleep(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

}  // namespace engine
