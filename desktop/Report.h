#pragma once

#include "desktop/Standing.h"

#include <string>
#include <vector>

namespace desktop {

/// A report about a run, as one line of JSON.
class Report {
public:
    void addFrame(double milliseconds) { frames_.push_back(static_cast<float>(milliseconds)); }
    std::string text(int scene, double gameSeconds, server::Server* server) const;  ///< `server` is null if it is elsewhere

private:
    std::vector<float> frames_;
};

}  // namespace desktop
