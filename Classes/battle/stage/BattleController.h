#pragma once

#include "foundation/DelegateList.h"
#include "foundation/Singleton.h"

namespace Battle {

enum class ResultType : int { Lose = 0, Win = 1, Exit = 2 };

inline constexpr float kResultDelay = 0.4f;  ///< between the last hit and its result

/// The component that runs a fight.
class ResultDelegate : public Delegate {
public:
    virtual void result(bool win, float delay) = 0;
    virtual void exit(bool stopFirst) = 0;  ///< the player wants to leave

protected:
    ~ResultDelegate() = default;
};

}  // namespace Battle

/// Passes the outcome of a fight to the component that runs it.
class BattleController : public Singleton<BattleController> {
public:
    void addDelegate(Battle::ResultDelegate* delegate);
    void removeDelegate(Battle::ResultDelegate* delegate) { delegates_.remove(delegate); }

    bool onResult(Battle::ResultType type, float delay = Battle::kResultDelay, bool stopFirst = false);  ///< false if nobody was notified

    void dailyReset() { delegates_.clear(); }

private:
    DelegateList<Battle::ResultDelegate> delegates_;
};
