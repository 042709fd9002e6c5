/*
 * Collects benchmarks and runs them one by one, each in a forked process. Figure objects add
 * themselves to a shared list during static initialisation; main then sorts the list, filters it
 * by the first argument and prints each result beside its limit. A result over its limit is only
 * marked, while a benchmark without a result makes the exit code 1.
 */
#include "bench/Bench.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>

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
    // Created on first use, because Figures in other source files may be constructed before this
    // file's own statics.
    static std::vector<Entry> list;
    return list;
}

}  // namespace

std::vector<double> apart(const std::function<std::vector<double>()>& measure)
{
    int ends[2];
    // Text still buffered at the fork would be copied into the child and printed twice.
    std::fflush(stdout);
    if (pipe(ends) != 0) return {};
    const pid_t child = fork();
    if (child == 0) {
        const std::vector<double> results = measure();
        std::fflush(stdout);
        // _exit skips the static destructors and exit handlers inherited from the parent, and also
        // the flushing of stdout, hence the flush above.
        _exit(write(ends[1], results.data(), results.size() * sizeof(double)) < 0);
    }
    // While the parent holds a write end, read would never report the end of the data.
    close(ends[1]);
    std::vector<double> results;
    // Reading comes before waitpid, since a child blocked on a full pipe could not exit. A child
    // that dies early sends nothing, which leaves the list empty.
    for (double result = 0; read(ends[0], &result, sizeof result) == sizeof result;) results.push_back(result);
    close(ends[0]);
    waitpid(child, nullptr, 0);
    return results;
}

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

double threadSecondsOnce(const std::function<void()>& work)
{
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    };
    const double start = now();
    work();
    return now() - start;
}

double seconds(const std::function<void()>& work)
{
    work();  // fills the caches
    std::vector<double> times;
    // At least five runs, then more until half a second is used: work of 200 ms runs 5 times, work
    // of 1 ms about 500 times. The cap of 100,000 bounds very short work.
    for (double total = 0; times.size() < 5 || (total < 0.5 && times.size() < 100000); total += times.back())
        times.push_back(secondsOnce(work));
    std::ranges::nth_element(times, times.begin() + times.size() / 2);
    return times[times.size() / 2];
}

}  // namespace bench

int main(int count, char** arguments)
{
    using bench::entries;
    // Static initialisation across files has no fixed order, so sorting by name keeps the output
    // stable.
    std::ranges::stable_sort(entries(), {}, &bench::Entry::name);
    int failures = 0;
    for (const auto& entry : entries()) {
        if (count > 1 && entry.name.find(arguments[1]) == std::string::npos) continue;
        std::printf("%-60s ", entry.name.c_str());
        // In its own process, no benchmark depends on earlier ones.
        if (const auto results = bench::apart([&] { return std::vector{entry.measure()}; }); !results.empty()) {
            std::printf("%10.4g of %g %s%s\n", results[0], entry.limit, entry.unit.c_str(), results[0] > entry.limit ? "   OVER" : "");
        } else {
            std::printf("    failed\n");
            ++failures;
        }
    }
    return failures ? 1 : 0;
}
