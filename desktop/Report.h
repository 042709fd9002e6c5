#pragma once

#include <string>
#include <vector>

namespace desktop {

/// What a run was like, as one line of JSON.
class Report {
public:
    void addFrame(double milliseconds) { frames_.push_back(static_cast<float>(milliseconds)); }
    std::string text(int scene, double gameSeconds) const;

private:
    std::vector<float> frames_;
};

}  // namespace desktop
