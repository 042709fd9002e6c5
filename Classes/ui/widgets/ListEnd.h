#pragma once

#include "engine/ui/ScrollView.h"

#include <memory>
#include <utility>

namespace ui {

/// Calls back each time the list has come to rest at its bottom: the next page may come.
inline void onEndReached(engine::ScrollView* list, engine::Callback<void()> next)
{
    list->onScroll([next = std::move(next), isAtEnd = std::make_shared<bool>()](engine::ScrollView*, engine::ScrollView::Event event) {
        using enum engine::ScrollView::Event;
        if (event == ReachedBottom || event == ReachedTop) *isAtEnd = event == ReachedBottom;
        if ((event == ScrollEnded || event == AutoScrollEnded) && std::exchange(*isAtEnd, false)) next();
    });
}

}  // namespace ui
