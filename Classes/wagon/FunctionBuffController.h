#pragma once

#include <memory>

class TimeObject;

/// The buffs in force: which level of each kind is active, and for how long.
class FunctionBuffController {
public:
    static FunctionBuffController* getInstance();
    static void deleteInstance();

    float getGameSpeed() const;       ///< what play time is multiplied by
    void timeCurrent(float seconds);  ///< counts the active buffs down
    void reloadDelegates();           ///< the displays of the buffs read them anew
    void dailyReset();

    FunctionBuffController();
    ~FunctionBuffController();

private:
    std::unique_ptr<TimeObject> timer_;
};
