#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Object.h"

#include <deque>
#include <string>
#include <string_view>

class PopupInterface;

/// Popups that open by themselves wait here until the player sees the bare stage, and then come one after another.
/// The queue outlives its scene, but not a restart. Only what can't wait opens at once: see PopupCreator::createBasicNoticePopup().
class PopupQueue {
public:
    using Open = engine::Callback<PopupInterface*()>;  ///< null if there is nothing to show any more

    /// Does nothing if one with that name is already waiting; an entry without a name always gets its turn. Without `open`, the name is the
    /// popup's class.
    void add(std::string_view name, Open open = {});
    bool has(std::string_view name) const;
    bool isEmpty() const { return waiting_.empty(); }
    void update(float seconds);  ///< called by the running scene
    void sceneEnds();            ///< a popup that disappears with the scene before it was read opens again
    void clear();

private:
    struct Entry {
        std::string name;
        Open open;
    };

    std::deque<Entry> waiting_;
    Entry shown_;
    engine::Weak<PopupInterface> popup_;  // made by the shown entry
    float bareSeconds_ = 0;
};
