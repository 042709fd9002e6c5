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

    Node* inner() override { return inner_ ? static_cast<Node*>(inner_) : this; }
    Layout* getInner() const { return inner_; }
    void setInnerSize(Size size);  ///< never smaller than the view
    Size getInnerSize() const;
    void setInnerPosition(Vec2 position);  ///< corrected so that the content covers the view
    Vec2 getInnerPosition() const;

    virtual void setDirection(Direction direction);
    Direction getDirection() const { return direction_; }
    void setBounce(bool on);   ///< off at first
    void setGliding(bool on);  ///< on at first

    void jumpToTop();
    void jumpToLeft();
    void jumpToRight();
    void scrollToTop(float seconds, bool eased = true);
    void scrollToBottom(float seconds, bool eased = true);
    void scrollToRight(float seconds, bool eased = true);
    void stopScrolling();
    bool isScrolling() const;

    /// Jumps and positions set by hand report nothing; edges come before the end.
    void onScroll(Callback<void(ScrollView*, Event)> listener) { listener_ = std::move(listener); }

    void setContentSize(Size size) override;
    void setCascadeOpacity(bool on) override;
    void setCascadeColor(bool on) override;
    void update(float seconds) override;
    void onEnter() override;
    void onExit() override;

    static void arrangeShown();  ///< all views on the screen, before a touch and before drawing

    ScrollView();

protected:
    ~ScrollView() override;
    Widget* createClone() const override { return ScrollView::create(); }
    void copyFrom(const Widget& other) override;

    // Places inside the content are counted from its top left corner: (0, 0) shows that corner, and y grows downwards.
    // Rows added below then move nothing.
    Vec2 getPlace() const;
    Vec2 getLastPlace() const;  ///< that of the bottom right corner
    void jumpTo(Vec2 place);
    void scrollTo(Vec2 place, float seconds, bool eased);

    virtual void arrange() {}       ///< comes late: before the content is drawn, touched, measured, jumped or scrolled
    void setNeededSize(Size size);  ///< what the arranged content needs
    virtual void childAdded(Node* child) { (void)child; }
    virtual void childrenRemoved() {}                   ///< all at once
    virtual void fingerLifted(Vec2 moved, Vec2 speed);  ///< the place's; ends with settleAt()
    void settleAt(Vec2 place, float seconds, bool tellsEnd = false);
    void setWantedSize(Size size) { wantedSize_ = size; }
    void report(Event event) { listener_(this, event); }

private:
    friend struct FingerWatcher;
    class Inner;
    struct Motion;

    // A finger that one of the widgets here follows.
    bool watches() const;
    bool goes(bool sideways) const;
    bool canMove() const;
    bool isHeld() const;
    void touch();
    void untouch();
    void grab();
    void drag(Vec2 from, Vec2 to);
    void release(Vec2 moved, Vec2 speed);

    Vec2 clamped(Vec2 place) const;
    Inner& content() const;
    void show(Vec2 place);
    void fitInner();
    void moveByFinger(Vec2 place);
    void begin(const Motion& motion);
    void finish();

    std::unique_ptr<Motion> motion_;
    Layout* inner_ = nullptr;
    Callback<void(ScrollView*, Event)> listener_;
    Direction direction_ = Direction::Vertical;
    bool bounce_ = false;
    bool gliding_ = true;
    bool stopped_ = false;  // by a finger that has not scrolled yet
    bool toldEdges_[4] = {};
    Size wantedSize_;  // set by hand
    Size neededSize_;  // by the content
    Vec2 place_;
};

}  // namespace engine
