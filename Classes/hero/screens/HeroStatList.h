#pragma once

#include "engine/core/Callback.h"
#include "foundation/FloatsInteger.h"

#include <map>

namespace engine {
class ScrollView;
class Text;
}  // namespace engine

/// Fills a scroll view with a hero's stats: icon, name and value in each row, and a tooltip on tap. A member of the view's owner.
class HeroStatList {
public:
    using Arrows = engine::Callback<void(bool moreAbove, bool moreBelow)>;

    void attach(engine::ScrollView* view, float rowHeight, float fontSize, Arrows arrows);
    void show(int heroId);  ///< for the same hero, keeps the rows and the scroll position
    void setValue(int statType, FloatsInteger value);

private:
    void addRow(int statType);
    void tellArrows() const;

    engine::ScrollView* view_ = nullptr;
    float rowHeight_ = 0;
    float fontSize_ = 0;
    Arrows arrows_;
    int heroId_ = 0;
    std::map<int, engine::Text*> values_;  ///< by stat type
};
