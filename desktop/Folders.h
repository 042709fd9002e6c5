#pragma once

#include <string>

/// Where this program was built. Only Folders.cpp contains the paths, so that all checkouts can share the other compiled files.
namespace desktop {

std::string sourceFolder();   ///< the project's folder
std::string buildFolder();    ///< the one below build/
std::string contentFolder();  ///< the files that the game reads, made by the build

}  // namespace desktop
