#pragma once

#include "desktop/Sight.h"
#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace server {
class Server;
}

namespace desktop {

/// The player's hand: plays the lines of a file, one after the other or at given times. tests/walks/README.md lists them.
class Hand {
public:
    bool read(const std::string& file);  ///< false if the file is missing or has an invalid line, which is logged
    bool readLines(std::string_view lines);
    void setServer(server::Server* server) { server_ = server; }
    void setShotFolder(std::string folder) { shotFolder_ = std::move(folder); }

    void expectSlowLine() { patienceFactor_ = 8; }  ///< allows more time, and waits while something is loading

    /// For a clock that runs by itself: the function that puts the app into the background. Its seconds there don't count in act().
    void leaveAppBy(engine::Callback<void(double seconds)> phone) { leaveApp_ = std::move(phone); }

    void act(double time);  ///< does everything that is due; called before each frame

    bool isWalk() const { return isWalk_; }  ///< lines without a time: the run ends with the last one, and fails on a warning
    bool hasEnded() const { return isWalk_ && (missed_ > 0 || done_ == deeds_.size()); }
    bool isDragging() const { return !drags_.empty(); }
    int getMissed() const { return missed_; }  ///< lines that couldn't be done
    std::string getPlayer() const;             ///< the text after "player": "mid", "mid staff"
    std::string getLine() const;               ///< the current one, with its number

private:
    struct Deed {
        std::optional<double> time;
        std::string verb, object;
        double patience = 0;  // seconds
        int line = 0;
    };
    struct Drag {
        engine::Vec2 from, to;
        double start = 0, length = 0;
        bool lifted = false;
    };

    // These return why it can't be done yet, or an empty text once it is done.
    std::string attempt(const Deed& deed);
    bool isKeptWaiting(const Deed& deed);
    std::string tap(const Deed& deed);
    std::string enterStage();
    std::string dismiss();
    std::string stayAway(double seconds);
    std::string shoot(const std::string& name);
    void drag(const std::string& points);
    void moveFinger();
    void pause();

    std::vector<Deed> deeds_;
    std::size_t done_ = 0;
    std::vector<Drag> drags_;  // each with its own finger
    server::Server* server_ = nullptr;
    engine::Callback<void(double)> leaveApp_;
    std::string shotFolder_;
    bool isWalk_ = false;
    int missed_ = 0;
    double patienceFactor_ = 1;
    double lastFree_ = 0;  // when nothing was loading

    double now_ = 0;
    double pausedUntil_ = 0;
    std::optional<double> began_;  // the current line
    double lastPopup_ = 0;
    engine::Vec2 lastAim_;
};

/// Makes the next tap on the way from the logo to the stage, if one is due: accepts the terms, logs in, postpones an update.
void pressThroughBoot();

void type(std::string_view text);  ///< "\b" is the backspace key, "\n" the return key
bool saveShot(const std::string& file);

}  // namespace desktop
