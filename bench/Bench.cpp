#include "bench/Bench.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <optional>
#include <vector>

namespace bench {
namespace {

struct Entry {
    std::string name;
    double limit;
    std::string unit;
    std::function<double()> measure;
};

std::vector<Entry>& entries()
{
    static std::vector<Entry> list;
    return list;
}

/// Measures in a process of its own, so that no figure depends on those before it.
std::optional<double> measureApart(const Entry& entry)
{
    int ends[2];
    if (pipe(ends) != 0) return {};
    const pid_t child = fork();
    if (child == 0) {
        const double result = entry.measure();
        _exit(write(ends[1], &result, sizeof result) == sizeof result ? 0 : 1);
    }
    close(ends[1]);
    double result = 0;
    const bool complete = read(ends[0], &result, sizeof result) == sizeof result;
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return complete ? std::optional(result) : std::nullopt;
}

}  // namespace

Figure::Figure(std::string name, double limit, std::string unit, std::function<double()> measure)
{
    entries().push_back({std::move(name), limit, std::move(unit), std::move(measure)});
}

double secondsOnce(const std::function<void()>& work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double seconds(const std::function<void()>& work)
{
    work();  // fills caches
    std::vector<double> times;
    for (double total = 0; times.size() < 5 || (total < 0.5 && times.size() < 100000); total += times.back())
        times.push_back(secondsOnce(work));
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    return times[times.size() / 2];
}

double peakMegabytes()
{
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss / 1024.0;
}

}  // namespace bench

int main(int count, char** arguments)
{
    using bench::entries;
    std::ranges::stable_sort(entries(), {}, &bench::Entry::name);
    int failures = 0;
    for (const auto& entry : entries()) {
        if (count > 1 && entry.name.find(arguments[1]) == std::string::npos) continue;
        std::printf("%-60s ", entry.name.c_str());
        std::fflush(stdout);
        if (const auto result = bench::measureApart(entry)) {
            std::printf("%10.4g of %g %s%s\n", *result, entry.limit, entry.unit.c_str(), *result > entry.limit ? "   OVER" : "");
        } else {
            std::printf("    failed\n");
            ++failures;
        }
    }
    return failures ? 1 : 0;
}
