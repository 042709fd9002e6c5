#pragma once

#include "desktop/Standing.h"
#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace server {
class Server;
}

namespace life {

/// A person with a phone, who finds things by the same paths as walks. They deal with everything that appears by itself: they follow
/// guides, skip stories and take rewards. Everything wrong is noted as a fault.
class Person {
public:
    Person(server::Server& server, double secondsPerFrame, bool isOnSlowLine);

    static bool sees(std::string_view path);
    static bool canTap(std::string_view path);                       ///< it is visible and enabled, but may have to be scrolled to
    static std::vector<std::string> choices(std::string_view path);  ///< the names of all that can be tapped, in order
    static std::string reads(std::string_view name);
    static std::string describeScreen();
    static int zone();  ///< the highest one

    bool tap(std::string_view path, double patience = 0.7);  ///< false if it can't be tapped within so many seconds
    bool taps(std::initializer_list<std::string_view> paths);
    int tapWhilePossible(std::string_view path, int atMost = 30);
    bool buy(std::string_view product);  ///< on a page of the shop, where it also ends
    void tapAt(engine::Vec2 point, double pause);
    void drag(engine::Vec2 from, engine::Vec2 to);
    void back();
    void closeDownTo(std::string_view path = {});  ///< closes popups until the path can be tapped, or none is left

    void blink();  ///< waits for one frame
    void wait(double seconds);
    bool waitUntil(const engine::Callback<bool()>& reached, double atMostSeconds);
    void enterGame();  ///< from the logo, or a restart, to the stage
    void goHome();     ///< to the stage, with nothing open; there, client and server must agree
    void stayAway(double seconds);
    void joinStaff();  ///< counts from the next login on

    void intend(std::string_view deed);  ///< for the descriptions of faults
    /// Waits briefly until the server has carried out a request whose route contains the text. Requests since intend() count.
    bool isGranted(std::string_view route);

    void fault(const std::string& what);
    void giveUp(const std::string& why);  ///< notes a fault after which the person can't go on
    bool hasGivenUp() const { return hasGivenUp_; }
    const std::vector<std::string>& getFaults() const { return faults_; }
    double getPlayTime() const { return playTime_; }  ///< seconds, without those spent away

    void rememberDefeat(FloatsInteger partyPower)
    {
        ++defeats_[zone()];
        powerAtDefeat_ = partyPower;
    }
    const std::map<int, int>& getDefeats() const { return defeats_; }  ///< by zone
    FloatsInteger getPowerAtDefeat() const { return powerAtDefeat_; }  ///< the last one; 0 after a break

private:
    void play(double seconds);
    bool touch(std::string_view path);
    bool attend();
    void watch();
    void overhearServer(bool isOnSlowLine);

    server::Server& server_;
    double secondsPerFrame_;
    double settling_;  // seconds until the server has handled a touch, and the screen shows the answer
    double playTime_ = 0;
    std::map<int, int> defeats_;
    FloatsInteger powerAtDefeat_;
    double lastTouch_ = 0, lastFree_ = 0, lastUncovered_ = 0;
    desktop::Standing peaks_;
    int warnings_;
    std::string intent_;
    std::set<std::string> routesOfIntent_;
    std::vector<std::string> faults_;
    bool hasGivenUp_ = false;
};

}  // namespace life
