#pragma once

#include "foundation/DelegateList.h"
#include "foundation/FloatsInteger.h"
#include "foundation/Manager.h"
#include "wagon/buffs/FunctionBuffData.h"

#include <map>
#include <memory>
#include <vector>

class TimeObject;

/// Shows the buffs in force. Unregisters itself when destroyed.
class SystemBuffDelegate : public Delegate {
public:
    virtual void reload(const std::vector<DB::Struct::FunctionBuffData*>& active) = 0;
    virtual void timeUpdate() = 0;  ///< only their times have changed

protected:
    ~SystemBuffDelegate() = default;
};

/// The buffs in force: for each type, the highest level with time left. They run out in real time.
class FunctionBuffController : public Manager<FunctionBuffController> {
public:
    using Buff = DB::Struct::FunctionBuffData;

    float getGameSpeed() const;  ///< the factor on play time
    int getAutoTap() const;

    Buff* getActiveData(int type) const;                   ///< null if none of that type is in force
    std::vector<Buff*> getActiveList() const;              ///< in display order
    std::vector<Buff*> getActiveTypeList(int type) const;  ///< the levels that have time left, lowest first
    Buff* getFunctionBuffData(int type, int level) const;  ///< in force or not; null if there is no such row
    Buff* getBuffData(int type, int level) const { return getFunctionBuffData(type, level); }
    FloatsInteger raise(int type, const FloatsInteger& amount) const;  ///< by the share of that type's buff, if one is in force

    void addTimeDelegate(SystemBuffDelegate* delegate);  ///< reloads it at once
    void removeTimeDelegate(SystemBuffDelegate* delegate) { delegates_.remove(delegate); }
    void reloadDelegates();

    // Called by the table and the timer.
    void addData(Buff* buff);
    void checkActiveDatas();      ///< after their times have changed
    void timeCurrent();           ///< tells the delegates what is left
    void syncFunctionBuffTime();  ///< the clock has been corrected

    float getBasicSpeed() const { return basicSpeed_; }
    void setBasicSpeed(float speed) { basicSpeed_ = speed; }
    bool getTestSpeed() const { return testSpeed_; }
    void setTestSpeed(bool on) { testSpeed_ = on; }

    void dailyReset();

    FunctionBuffController();
    ~FunctionBuffController();

private:
    using Levels = std::map<int, std::vector<Buff*>>;  ///< by type, lowest first
    const Levels& levelsNow() const;

    Levels levels_;
    mutable std::int64_t judgedAt_ = 0;  ///< the time for which they were last calculated
    std::vector<Buff*> shown_;           ///< those in force when the delegates were last told
    DelegateList<SystemBuffDelegate> delegates_;
    std::unique_ptr<TimeObject> timer_;
    float basicSpeed_ = 1;
    bool testSpeed_ = false;
};
