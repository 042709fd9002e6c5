#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

/// A scroll view that shows one page at a time. Pages are layouts, and get the size of the view.
class PageView : public ScrollView {
public:
    static PageView* create() { return make<PageView>(); }
    bool init() override;

    void insert(Layout* page, int index);  ///< addChild appends
    int getPageCount() const;
    Layout* getPage(int index) const;  ///< null outside
    int getCurrentPage() const;        ///< −1 without pages; changes when a turn begins
    void scrollToPage(int index, float seconds = 0.3f);
    void jumpToPage(int index);
    void setContentSize(Size size) override;
    void update(float seconds) override;

protected:
    Widget* createClone() const override { return PageView::create(); }
    void arrange() override;
    void childAdded(Node* child) override;
    void childrenRemoved() override;
    void fingerLifted(Vec2 moved, Vec2 speed) override;

private:
    const std::vector<Weak<Layout>>& pages() const;
    Vec2 placeOf(int index) const;

    mutable std::vector<Weak<Layout>> pages_;  // may contain some that have been removed
    int current_ = 0;
    bool turning_ = false;  // a page is being turned by a finger, and the end hasn't been reported
};

}  // namespace engine
