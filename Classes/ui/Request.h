#pragma once

#include "engine/core/Value.h"
#include "net/ServerAnswer.h"

#include <memory>

namespace GameServer {
enum class V2Type : int;
}

namespace ui {

/// The overlay that blocks touches while the player waits.
void showWaiting();  ///< its animation appears when the wait gets long
void showWaitingAtOnce();
void hideWaiting();

/// Sends a request between the overlay's rise and fall. The answer (0 is success) is dropped when the asker, a node or a
/// component, has left the scene meanwhile, so `done` may capture `this`. Without an asker it always comes.
void request(engine::Object* asker, GameServer::V2Type type, const engine::ValueMap& parameters, AnswerCallback done = {});
void requestCommand(int command, const std::string& data = "{}");  ///< the same for V2SM::sendCommand(), where the answer is an event

/// One wait under the overlay, which falls at end() or, when no answer ever comes, with this object.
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
    engine::Weak<engine::Object> scene_;  // the next one's overlay starts from zero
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

/// Runs a function when it goes, unless it was dismissed.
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

/// Some requests end without a word to their sender (codes -100 and 3008, a lost session, a restart). Then `letGo` runs in place of `done`,
/// to free what the sender held meanwhile. It may run after the sender has gone: `ui::orElse(done, ifAlive(this, [this] { busy_ = false;
/// }))`.
template <class F>
auto orElse(F done, engine::Callback<void()> letGo)
{
    return [undo = std::make_shared<Undo>(std::move(letGo)), done = std::move(done)](auto&&... answer) {
        undo->dismiss();
        done(std::forward<decltype(answer)>(answer)...);
    };
}

/// Both in one: waits under the overlay, and lets go when no word comes.
template <class F>
auto waitFor(engine::Object* asker, F done, engine::Callback<void()> letGo)
{
    return orElse(waitFor(asker, std::move(done)), std::move(letGo));
}

/// For who can't stand still: without a word, `done` hears in the next frame what it hears for an answer that can't be read. Not after
/// a restart, which ends all waiting.
engine::Callback<void(int code)> always(engine::Callback<void(int code)> done);

}  // namespace ui
