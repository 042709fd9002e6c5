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

/// Somebody at the phone, who finds things by the paths of the walks. Whatever comes up by itself is dealt with on the way:
/// guides are followed, stories skipped, rewards taken. Whatever is wrong is noted as a fault.
class Person {
public:
    Person(server::Server& server, double secondsPerFrame, bool isOnSlowLine);

    static bool sees(std::string_view path);
    static bool canTap(std::string_view path);                       ///< it is shown and switched on, though perhaps out of sight
    static std::vector<std::string> choices(std::string_view path);  ///< the names of all such, from the first to the last
    static std::string reads(std::string_view name);
    static std::string describeScreen();
    static int zone();  ///< the highest

    bool tap(std::string_view path, double patience = 0.7);  ///< false when it can't be tapped within so many seconds
    bool taps(std::initializer_list<std::string_view> paths);
    int tapWhilePossible(std::string_view path, int atMost = 30);
    bool buy(std::string_view product);  ///< on a page of a shop, to which it comes back
    void tapAt(engine::Vec2 point, double pause);
    void drag(engine::Vec2 from, engine::Vec2 to);
    void back();
    void closeDownTo(std::string_view path = {});  ///< closes popups until that can be reached, or none is left

    void blink();  ///< one frame
    void wait(double seconds);
    bool waitUntil(const engine::Callback<bool()>& reached, double atMostSeconds);
    void enterGame();  ///< from the logo, or a restart, to the stage
    void goHome();     ///< to the bare stage, where client and server must agree
    void stayAway(double seconds);
    void joinStaff();  ///< from the next login on

    void intend(std::string_view deed);  ///< for the faults to name
    /// Waits a moment for the server to carry out a request of a route with that in its name; any since the intent will do.
    bool isGranted(std::string_view route);

    void fault(const std::string& what);
    void giveUp(const std::string& why);  ///< a fault after which nothing can be done
    bool hasGivenUp() const { return hasGivenUp_; }
    const std::vector<std::string>& getFaults() const { return faults_; }
    double getPlayTime() const { return playTime_; }  ///< seconds, without those away

    void rememberDefeat(FloatsInteger partyPower)
    {
        ++defeats_[zone()];
        powerAtDefeat_ = partyPower;
    }
    const std::map<int, int>& getDefeats() const { return defeats_; }  ///< by the bosses of zones
    FloatsInteger getPowerAtDefeat() const { return powerAtDefeat_; }  ///< the last time; 0 after a night

private:
    void play(double seconds);
    bool touch(std::string_view path);
    bool attend();
    void watch();
    void overhearServer(bool isOnSlowLine);

    server::Server& server_;
    double secondsPerFrame_;
    double settling_;  // until the server has heard of a touch, and the screen of its answer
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
