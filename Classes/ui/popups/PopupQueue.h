#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"

#include <deque>
#include <string>
#include <string_view>

class PopupInterface;

/// What opens without having been asked for waits here until the player sees the bare stage, and then comes one after the other.
/// It outlives its scene, but not a restart. Only what can't wait opens at once: see PopupCreator::createBasicNoticePopup().
class PopupQueue {
public:
    using Open = engine::Callback<PopupInterface*()>;  ///< null when there is nothing to show any more

    /// Unless one of that name waits already; what has no name always gets its turn. Without `open` the name is the popup's class.
    void add(std::string_view name, Open open = {});
    bool has(std::string_view name) const;
    bool isEmpty() const { return waiting_.empty(); }
    void update(float seconds);  ///< from the running scene
    void sceneEnds();            ///< what goes with it unread comes again
    void clear();

private:
    struct Entry {
        std::string name;
        Open open;
    };

    std::deque<Entry> waiting_;
    Entry shown_;
    engine::Weak<PopupInterface> popup_;  // of the shown entry
    float bareSeconds_ = 0;
};
