#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Node;
}

namespace desktop {

/// The player's hand: does at given times what a file says.
class Hand {
public:
    bool read(const std::string& file);  ///< false for a missing file or a line that it can't read, which the log names
    bool readLines(std::string_view lines);
    void act(double time);                     ///< everything that is due; before each frame
    int getMissed() const { return missed_; }  ///< widgets that were not there, pictures that could not be saved

private:
    struct Deed {
        double time = 0;
        std::string verb, object;
    };
    struct Drag {
        engine::Vec2 from, to;
        double start = 0, length = 0;
        bool lifted = false;
    };

    void perform(const Deed& deed);
    void tap(const std::string& place);
    void moveFinger(double time);

    std::vector<Deed> deeds_;  // by time
    std::size_t done_ = 0;
    std::vector<Drag> drags_;  // one finger for each
    int missed_ = 0;
};

/// One tap of those that lead from the logo to the stage, if one is due: ticks the terms, logs in, puts off an update.
void pressThroughBoot();

engine::Node* findShown(std::string_view name);   ///< on the running scene; the topmost of that name, or null
engine::Vec2 middleOf(const engine::Node& node);  ///< where a finger hits it
void type(std::string_view text);                 ///< "\b" deletes, "\n" is the return key
bool saveShot(const std::string& file);

}  // namespace desktop
