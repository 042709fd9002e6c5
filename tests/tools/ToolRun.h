#pragma once

#include "desktop/Folders.h"

#include <cstdio>
#include <string>

/// Runs one of the build's tools and waits until it ends.
struct ToolRun {
    ToolRun(const std::string& tool, std::initializer_list<std::string> arguments)
    {
        std::string command = "'" + desktop::buildFolder() + "/tools/" + tool + "'";
        for (const std::string& argument : arguments) command += " '" + argument + "'";
        FILE* pipe = popen((command + " 2>&1").c_str(), "r");
        for (int c; (c = std::fgetc(pipe)) != EOF;) output += char(c);
        succeeded = pclose(pipe) == 0;
    }

    std::string output;
    bool succeeded = false;
};
