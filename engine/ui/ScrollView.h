#pragma once

#include "engine/ui/Layout.h"

#include <memory>

namespace engine {

/// A layout that is a window on a larger inner container. Children, searches and removeAll mean that one.
class ScrollView : public Layout {
public:
    enum class Direction { Vertical, Horizontal, Both };
    enum class Event { ReachedTop, ReachedBottom, ReachedLeft, ReachedRight, ScrollEnded, AutoScrollEnded };

    static ScrollView* create() { return make<ScrollView>(); }
    bool init() override;

    Node* inner() override { return inner_; }
    Layout* getInner() const { return inner_; }
    void setInnerSize(Size size);              ///< never smaller than the view
    Size getInnerSize() const;
    void setInnerPosition(Vec2 position);      ///< corrected so that the content covers the view
    Vec2 getInnerPosition() const;

    virtual void setDirection(Direction direction);
    Direction getDirection() const { return direction_; }
    void setBounce(bool on);                   ///< off at first
    void setGliding(bool on);                  ///< on at first

    void jumpToTop();
    void jumpToBottom();
    void jumpToLeft();
    void jumpToRight();
    void scrollToTop(float seconds, bool eased = true);
    void scrollToBottom(float seconds, bool eased = true);
    void scrollToLeft(float seconds, bool eased = true);
    void scrollToRight(float seconds, bool eased = true);
    void stopScrolling();
    bool isScrolling() const;

    /// Jumps and positions set by hand report nothing; edges come before the end.
    void onScroll(Callback<void(ScrollView*, Event)> listener);

    void setContentSize(Size size) override;
    void update(float seconds) override;

    ScrollView();

protected:
    ~ScrollView() override;
    Widget* createClone() const override { return ScrollView::create(); }
    void copyFrom(const Widget& other) override;
    virtual void arrange() {}                  ///< called before the content is drawn, touched, measured, jumped or scrolled
    void scrollTo(Vec2 innerPosition, float seconds, bool eased);
    virtual void fingerLifted(Vec2 moved, Vec2 speed);   ///< decides where the content comes to rest
    void report(Event event);

private:
    struct Motion;
    std::unique_ptr<Motion> motion_;
    Layout* inner_ = nullptr;
    Callback<void(ScrollView*, Event)> listener_;
    Direction direction_ = Direction::Vertical;
};

}  // namespace engine
