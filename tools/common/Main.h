#pragma once

#include <cstdio>
#include <exception>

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

}  // namespace tools
