#pragma once

#include "engine/core/Object.h"
#include "engine/scene/Events.h"
#include "engine/script/ScriptEngine.h"
#include "foundation/DelegateList.h"
#include "foundation/Manager.h"

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {
class Node;
}

enum class GameState : int {
    Running = 1,  ///< 1, or 0 once the program is closing
    Held = 2,     ///< the number of holds; setting it releases that many
    Hold = 3,     ///< setting it adds that many holds
};

/// How much of the interface the player wants to see.
enum class GameSpecState : int { Normal = 0, Low = 1 };

/// Is told when play begins to wait for the fighters of a wave, and when all of them are ready.
class GamePlayDelegate : public Delegate {
public:
    virtual void GamePlayState(bool ready) = 0;

protected:
    ~GamePlayDelegate() = default;
};

/// The few facts that the whole game shares while it runs, above all whether play is held.
class GameController : public Manager<GameController> {
public:
    void holdPlay(int holds = 1) { setGameState(GameState::Hold, holds); }
    void releasePlay(int holds = 1) { setGameState(GameState::Held, holds); }
    bool isPlayHeld() const { return getGameState(GameState::Held) > 0; }
    bool isClosing() const { return getGameState(GameState::Running) == 0; }
    void setGameState(GameState state, int value);
    int getGameState(GameState state) const;
    void initGameState();  ///< for every new scene: running, no holds

    // Play waits for objects that are still arriving.
    void addWaitObjectCnt(int count);
    void onReadyObject(engine::Node* object);
    void resetWaitObjectCnt();  ///< forgets the wait, but keeps its hold
    void resetWaitCnt();        ///< ends the wait; play goes on a moment later
    void addGamePlayDelegate(GamePlayDelegate* delegate);
    void removeGamePlayDelegate(GamePlayDelegate* delegate);
    void resetGamePlayDelegate();
    void onGamePlayDelegate(bool ready);

    bool IsLoading() const { return sceneLoading_ || ingameLoading_; }
    void setIngameLoading(bool loading) { ingameLoading_ = loading; }
    void setSceneLoading(bool loading) { sceneLoading_ = loading; }

    GameSpecState getGameSpecState() const { return spec_; }
    void setGameSpecState(GameSpecState state);

    void forceMoveStageScene();  ///< ends the running stage session and goes to the stage

    /// Lets the scripts adjust what a screen has just laid out: callLuaGlobalFunc("PopupTips_updateHeight", this, 420).
    template <class... A>
    static void callLuaGlobalFunc(std::string_view name, engine::Node* node, const A&... values)
    {
        callScript(name, node, {argument(values)...});
    }

    // Flags that one part of the game sets for another.
    bool getInitStage() const { return initStage_; }  ///< the next start of the stage is the first one
    void setInitStage(bool on) { initStage_ = on; }
    bool getCouponPage() const { return couponPage_; }  ///< the player is visiting the coupon page
    void setCouponPage(bool on) { couponPage_ = on; }
    bool getIAPPurchaseSync() const { return purchaseSync_; }
    void setIAPPurchaseSync(bool on) { purchaseSync_ = on; }
    bool getRestarted() const { return restarted_; }  ///< the stage follows a restart
    void setRestarted(bool on) { restarted_ = on; }
    bool getPlayPrologue() const { return playPrologue_; }
    void setPlayPrologue(bool on) { playPrologue_ = on; }
    bool getEnter1000Stage() const { return enter1000Stage_; }
    void setEnter1000Stage(bool on) { enter1000Stage_ = on; }

    void init();
    void dailyReset() { init(); }

private:
    friend class PlayHold;

    using Arguments = std::vector<engine::ScriptEngine::Argument>;
    template <class T>
    static engine::ScriptEngine::Argument argument(const T& value)
    {
        if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>)
            return double(value);
        else if constexpr (std::is_same_v<T, bool>)
            return value;
        else
            return std::string(value);
    }
    static void callScript(std::string_view name, engine::Node* node, const Arguments& values);

    int running_ = 1;
    int holds_ = 0;
    std::shared_ptr<int> ownedHolds_ = std::make_shared<int>(0);  // holds taken by a PlayHold; each scene has its own count
    int waitedObjects_ = 0;
    bool waiting_ = false;
    DelegateList<GamePlayDelegate> delegates_;
    GameSpecState spec_ = GameSpecState::Normal;
    engine::Subscription reloadKey_;

    bool sceneLoading_ = false;
    bool ingameLoading_ = false;
    bool initStage_ = false;
    bool couponPage_ = false;
    bool purchaseSync_ = false;
    bool restarted_ = false;
    bool playPrologue_ = false;
    bool enter1000Stage_ = false;
};

/// One hold on play that belongs to its owner: nobody else can release it, and it ends with its owner or with the scene.
class PlayHold {
public:
    PlayHold() = default;
    PlayHold(const PlayHold&) = delete;
    PlayHold& operator=(const PlayHold&) = delete;
    ~PlayHold() { release(); }

    void take();  ///< taking it twice counts once
    void release();
    bool isTaken() const { return !count_.expired(); }

private:
    std::weak_ptr<int> count_;
};
