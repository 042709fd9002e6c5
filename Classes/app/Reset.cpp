/*
 * Sorts the registered functions by step in a multimap created at first use; run() calls them in
 * the enum's order.
 */
#include "app/Reset.h"

#include <map>

namespace {

auto& resets()
{
    static std::multimap<Reset, void (*)()> resets;
    return resets;
}

}  // namespace

ResetAtRestart::ResetAtRestart(Reset step, void (*forget)()) { resets().emplace(step, forget); }

void ResetAtRestart::run()
{
    for (const auto& [step, forget] : resets()) forget();
}
