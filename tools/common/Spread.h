#pragma once

#include <algorithm>
#include <atomic>
#include <cstddef>
#include <exception>
#include <mutex>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

namespace tools {

/// Runs the work for every index of a list, on all processors. The first exception ends it.
template <class F>
void spread(std::size_t count, F work)
{
    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    std::string fault;
    const auto run = [&] {
        for (std::size_t i; (i = next++) < count;) {
            try {
                work(i);
            } catch (const std::exception& error) {
                const std::lock_guard lock(mutex);
                fault = error.what();
                next = count;
            }
        }
    };
    {
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) threads.emplace_back(run);
    }
    if (!fault.empty()) throw std::runtime_error(fault);
}

}  // namespace tools
