#pragma once

#include <algorithm>
#include <cstdio>
#include <stdexcept>
#include <string>

namespace tools {

/// Runs a tool: what it throws becomes a line for the reader and a failed build.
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

/// The same with the arguments that the usage line names, one word for each: "filec SOURCES TARGET LIST".
template <class F>
int run(int count, const std::string& usage, F tool)
{
    return run([&] {
        if (count != 1 + std::ranges::count(usage, ' ')) throw std::runtime_error(usage);
        tool();
    });
}

}  // namespace tools
