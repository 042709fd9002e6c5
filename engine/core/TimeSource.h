#pragma once

#include <cstdint>

namespace engine {

/// The source of real time for Clock: the system, unless a test replaces it.
class TimeSource {
public:
    static TimeSource& get();
    static void use(TimeSource* other);  ///< null restores the system

    virtual ~TimeSource() = default;
    virtual std::int64_t now();       ///< nanoseconds, never set back; continues while the phone sleeps
    virtual std::int64_t unixTime();  ///< seconds
    virtual void sleep(double seconds);
};

}  // namespace engine
