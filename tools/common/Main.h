#pragma once

#include <algorithm>
#include <cstdio>
#include <stdexcept>
#include <string>

namespace tools {

/// Runs a tool. An exception prints its message and makes the build fail.
template <class F>
int run(F tool)
{
    try {
        tool();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

/// The same, and checks the number of arguments by the usage line, which has a word for each: "filec SOURCES TARGET LIST".
template <class F>
int run(int count, const std::string& usage, F tool)
{
    return run([&] {
        if (count != 1 + std::ranges::count(usage, ' ')) throw std::runtime_error(usage);
        tool();
    });
}

}  // namespace tools
