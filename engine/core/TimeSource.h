#pragma once

#include <cstdint>

namespace engine {

/// Where Clock takes real time from: the system, unless a test has time of its own.
class TimeSource {
public:
    static TimeSource& get();
    static void use(TimeSource* other);  ///< null: the system again

    virtual ~TimeSource() = default;
    virtual std::int64_t now();       ///< steady nanoseconds, which pass while the phone sleeps
    virtual std::int64_t unixTime();  ///< seconds
    virtual void sleep(double seconds);
};

}  // namespace engine
