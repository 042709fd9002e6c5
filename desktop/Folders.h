#pragma once

#include <string>

/// Where this program was built. Only Folders.cpp is compiled with the paths, so that every checkout can share the rest.
namespace desktop {

std::string sourceFolder();   ///< the project's own
std::string buildFolder();    ///< the one below build/
std::string contentFolder();  ///< what the game reads, made by the build

}  // namespace desktop
