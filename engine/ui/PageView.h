#pragma once

#include "engine/ui/ScrollView.h"

namespace engine {

/// A scroll view that shows one page at a time. Pages are layouts and take the view's size.
class PageView : public ScrollView {
public:
    static PageView* create() { return make<PageView>(); }
    bool init() override;

    void addChild(Node* page) override;
    void insert(Layout* page, int index);
    void removeAll() override;
    int getPageCount() const;
    int getCurrentPage() const { return current_; }   ///< −1 without pages; changes when a turn begins
    void scrollToPage(int index, float seconds = 0.3f);
    void setContentSize(Size size) override;

protected:
    Widget* createClone() const override { return PageView::create(); }
    void arrange() override;
    void fingerLifted(Vec2 moved, Vec2 speed) override;

private:
    int current_ = -1;
};

}  // namespace engine
