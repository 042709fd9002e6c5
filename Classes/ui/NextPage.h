#pragma once

#include "ui/Request.h"

namespace ui {

/// Asks for a list's next page. A page that is refused or empty is asked for again the next time.
template <class Rows, class Ask>
void askNextPage(int& lastPage, const engine::Callback<void(const Rows&)>& done, Ask ask)
{
    const int page = ++lastPage;
    const auto takeBack = [&lastPage, page] {
        if (lastPage == page) --lastPage;
    };
    const auto listed = [done, takeBack](const Rows& rows) {
        if (rows.empty()) takeBack();
        done(rows);
    };
    ask(page, orElse(listed, takeBack));
}

}  // namespace ui
