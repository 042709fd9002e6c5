/*
 * Exits with 2 if the options can't be read, and prints the help instead of playing if asked for
 * it.
 */
#include "desktop/Game.h"

#include <cstdio>

int main(int count, char** arguments)
{
    const auto options = desktop::Options::read({arguments + 1, arguments + count});
    if (!options) return 2;
    if (!options->help) return desktop::play(*options);
    std::fputs(desktop::Options::helpText().c_str(), stdout);
    return 0;
}
