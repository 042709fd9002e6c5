#pragma once

#include <functional>
#include <string>
#include <vector>

/// Benchmarks. Each measures a figure that has a limit, and can be in any .cpp file below bench/:
///
///     const bench::Figure resting("frame with 15,000 resting nodes", 50, "µs", [] {
///         const Hold<Scene> scene = sceneWithNodes(15000);
///         return bench::microseconds([] { Director::step(1.0 / 60); });
///     });
///
/// bench/run runs them all, and bench/run NAME those whose name contains NAME. Each runs in its own process.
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
double threadSecondsOnce(const std::function<void()>& work);  ///< processor time; for worst cases, which a busy machine would distort

/// Measures in a new process, for things that happen only once in a process. Empty if that fails.
std::vector<double> apart(const std::function<std::vector<double>()>& measure);

}  // namespace bench
