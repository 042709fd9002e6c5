#pragma once

#include "desktop/Standing.h"
#include "engine/core/Callback.h"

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
    Person(server::Server& server, double secondsPerFrame);

    static bool sees(std::string_view path);
    static bool canTap(std::string_view path);  ///< it is shown and switched on, though perhaps out of sight
    static std::string reads(std::string_view name);
    static int zone();  ///< the highest

    bool tap(std::string_view path, double patience = 0.7);  ///< false when it can't be tapped within so many seconds
    bool taps(std::initializer_list<std::string_view> paths);
    int tapWhilePossible(std::string_view path, int atMost = 30);
    void tapAt(float x, float y);
    void back();
    void closeDownTo(std::string_view path = {});  ///< closes popups until that can be reached, or none is left

    void wait(double seconds);
    bool waitUntil(const engine::Callback<bool()>& reached, double atMostSeconds);
    void enterGame();  ///< from the logo, or a restart, to the stage
    void goHome();     ///< to the bare stage, where client and server must agree
    void stayAway(double seconds);

    void intend(std::string_view deed) { intent_ = deed; }  ///< for the faults to name
    void fault(const std::string& what);
    void giveUp(const std::string& why);  ///< a fault after which nothing can be done
    bool hasGivenUp() const { return hasGivenUp_; }
    const std::vector<std::string>& getFaults() const { return faults_; }
    double getPlayTime() const { return playTime_; }  ///< seconds, without those away

private:
    void play(double seconds);
    bool touch(std::string_view path);
    bool attend();
    void watch();
    void overhearSyncs();

    server::Server& server_;
    double secondsPerFrame_;
    double playTime_ = 0;
    double lastTouch_ = 0, lastFree_ = 0, lastUncovered_ = 0;
    desktop::Standing peaks_;
    int warnings_;
    std::string intent_;
    std::vector<std::string> faults_;
    bool hasGivenUp_ = false;
};

}  // namespace life
