#pragma once

#include "engine/ui/ScrollView.h"
#include "ui/Request.h"

#include <memory>
#include <utility>

namespace ui {

/// Calls back each time the list has come to rest at its bottom: time for the next page.
inline void onEndReached(engine::ScrollView* list, engine::Callback<void()> next)
{
    list->onScroll([next = std::move(next), isAtEnd = std::make_shared<bool>()](engine::ScrollView*, engine::ScrollView::Event event) {
        using enum engine::ScrollView::Event;
        if (event == ReachedBottom || event == ReachedTop) *isAtEnd = event == ReachedBottom;
        if ((event == ScrollEnded || event == AutoScrollEnded) && std::exchange(*isAtEnd, false)) next();
    });
}

/// The pages of a list that a popup fills as the player scrolls.
class Pages {
public:
    void restart() { ++showing_, hasMore_ = false; }  ///< the list starts again: a page that is still on its way was for the old one
    bool hasMore() const { return hasMore_; }         ///< false while a page is on its way, and after the last one

    /// The callback for a request for a page, which waits under the overlay. A page with fewer rows than `full` is the last; one that
    /// doesn't come may be asked for again.
    template <class F>
    auto waitFor(engine::Object* asker, std::size_t full, F add, engine::Callback<void()> unanswered = {})
    {
        hasMore_ = false;
        const auto came = [this, full, add = std::move(add), showing = showing_](const auto& rows) {
            if (showing != showing_) return;
            hasMore_ = rows.size() >= full;
            add(rows);
        };
        const auto letGo = [this, unanswered = std::move(unanswered), showing = showing_] {
            if (showing != showing_) return;
            hasMore_ = true;
            unanswered();
        };
        return ui::waitFor(asker, came, engine::ifAlive(asker, letGo));
    }

private:
    int showing_ = 0;
    bool hasMore_ = false;
};

}  // namespace ui
