#pragma once

#include <functional>
#include <string>

/// Benchmarks. Each is a figure with a limit, in any .cpp file below bench/:
///
///     const bench::Figure resting("frame with 15,000 resting nodes", 50, "µs", [] {
///         const Hold<Scene> scene = sceneWithNodes(15000);
///         return bench::microseconds([] { Director::step(1.0 / 60); });
///     });
///
/// bench/run prints them all; bench/run NAME those whose name holds NAME. Each runs in a process of its own.
namespace bench {

class Figure {
public:
    Figure(std::string name, double limit, std::string unit, std::function<double()> measure);
};

/// The median time of one call, over as many calls as fit into about half a second.
double seconds(const std::function<void()>& work);
inline double milliseconds(const std::function<void()>& work) { return seconds(work) * 1e3; }
inline double microseconds(const std::function<void()>& work) { return seconds(work) * 1e6; }

/// The time of a single call, for work that can't be repeated.
double secondsOnce(const std::function<void()>& work);

double peakMegabytes();  ///< memory of this process so far

}  // namespace bench
