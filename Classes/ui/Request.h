#pragma once

#include "engine/core/Value.h"
#include "net/ServerAnswer.h"

#include <memory>

namespace GameServer {
enum class V2Type : int;
}

namespace ui {

/// The overlay that blocks touches while the player waits for an answer.
void showWaiting();  ///< its animation appears only if the wait is long
void showWaitingAtOnce();
void hideWaiting();

/// Sends a request under the overlay. The answer (0 is success) is dropped if the asker, a node or a component, has left the scene by then,
/// so `done` may capture `this`. Without an asker, `done` is always called.
void request(engine::Object* asker, GameServer::V2Type type, const engine::ValueMap& parameters, AnswerCallback done = {});
void requestCommand(int command, const std::string& data = "{}");  ///< the same for V2SM::sendCommand(), where the answer is an event

/// One wait under the overlay, which is hidden at end() or, if no answer ever comes, when this object is destroyed.
class Wait {
public:
    explicit Wait(engine::Object* asker);
    Wait(const Wait&) = delete;
    Wait& operator=(const Wait&) = delete;
    ~Wait() { lower(); }

    bool end();  ///< whether the asker is still there to be told

private:
    void lower();

    engine::Weak<engine::Object> asker_;
    engine::Weak<engine::Object> scene_;  // a new scene starts without overlays
    bool hasAsker_;
    bool askedOnScene_;
    bool raised_ = true;
};

/// The same for any operation that calls back: `table->buy(id, ui::waitFor(this, [this](int code) { ... }));`
template <class F>
auto waitFor(engine::Object* asker, F done)
{
    return [wait = std::make_shared<Wait>(asker), done = std::move(done)](auto&&... answer) {
        if (wait->end()) done(std::forward<decltype(answer)>(answer)...);
    };
}

/// Runs a function when it is destroyed, unless it was dismissed.
class Undo {
public:
    explicit Undo(engine::Callback<void()> undo) : undo_(std::move(undo)) {}
    Undo(const Undo&) = delete;
    Undo& operator=(const Undo&) = delete;
    ~Undo() { undo_(); }

    void dismiss() { undo_ = nullptr; }

private:
    engine::Callback<void()> undo_;
};

/// Some requests end without an answer (codes -100 and 3008, a lost session, a restart). Then `letGo` runs instead of `done`, to release
/// what the sender held meanwhile. It may run after the sender has gone:
/// `ui::orElse(done, ifAlive(this, [this] { busy_ = false; }))`.
template <class F>
auto orElse(F done, engine::Callback<void()> letGo)
{
    return [undo = std::make_shared<Undo>(std::move(letGo)), done = std::move(done)](auto&&... answer) {
        undo->dismiss();
        done(std::forward<decltype(answer)>(answer)...);
    };
}

/// Both in one: waits under the overlay, and runs `letGo` if no answer comes.
template <class F>
auto waitFor(engine::Object* asker, F done, engine::Callback<void()> letGo)
{
    return orElse(waitFor(asker, std::move(done)), std::move(letGo));
}

/// For callers that must go on in any case: if no answer comes, `done` is called in the next frame with the code for an unreadable answer.
/// Not after a restart, which ends all waiting.
engine::Callback<void(int code)> always(engine::Callback<void(int code)> done);

}  // namespace ui
