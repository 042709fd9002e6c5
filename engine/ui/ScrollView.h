#pragma once

#include "engine/ui/Layout.h"

#include <memory>

namespace engine {

/// A layout that shows a part of a larger inner container. Children, searches and removeAll refer to the container.
class ScrollView : public Layout {
public:
    enum class Direction { Vertical, Horizontal, Both };
    enum class Event { ReachedTop, ReachedBottom, ReachedLeft, ReachedRight, ScrollEnded, AutoScrollEnded };

    static ScrollView* create() { return make<ScrollView>(); }
    bool init() override;

    Node* inner() override { return inner_ ? static_cast<Node*>(inner_) : this; }
    Layout* getInner() const { return inner_; }
    void setInnerSize(Size size);  ///< at least that of the view
    Size getInnerSize() const;
    void setInnerPosition(Vec2 position);  ///< limited so that the content covers the view
    Vec2 getInnerPosition() const;

    virtual void setDirection(Direction direction);
    Direction getDirection() const { return direction_; }
    void setBounce(bool on);   ///< off by default
    void setGliding(bool on);  ///< on by default

    void jumpToTop();
    void jumpToLeft();
    void jumpToRight();
    void scrollToTop(float seconds, bool eased = true);
    void scrollToBottom(float seconds, bool eased = true);
    void scrollToRight(float seconds, bool eased = true);
    void stopScrolling();
    bool isScrolling() const;

    /// Jumps and positions set by the program aren't reported. Edges are reported before the end.
    void onScroll(Callback<void(ScrollView*, Event)> listener) { listener_ = std::move(listener); }

    void setContentSize(Size size) override;
    void setCascadeOpacity(bool on) override;
    void setCascadeColor(bool on) override;
    void update(float seconds) override;
    void onEnter() override;
    void onExit() override;

    static void arrangeShown();  ///< arranges all views on the screen; called before a touch and before drawing

    ScrollView();

protected:
    ~ScrollView() override;
    Widget* createClone() const override { return ScrollView::create(); }
    void copyFrom(const Widget& other) override;

    // A scroll position is counted from the content's top left corner: (0, 0) shows that corner, and y grows downwards.
    // So rows that are added below don't change it.
    Vec2 getPlace() const;
    Vec2 getLastPlace() const;  ///< that of the bottom right corner
    void jumpTo(Vec2 place);
    void scrollTo(Vec2 place, float seconds, bool eased);

    virtual void arrange() {}       ///< called only before the content is drawn, touched, measured or scrolled
    void setNeededSize(Size size);  ///< the size of the arranged content
    virtual void childAdded(Node* child) { (void)child; }
    virtual void childrenRemoved() {}                   ///< all of them
    virtual void fingerLifted(Vec2 moved, Vec2 speed);  ///< both of the scroll position; must call settleAt() at the end
    void settleAt(Vec2 place, float seconds, bool tellsEnd = false);
    void setWantedSize(Size size) { wantedSize_ = size; }
    void report(Event event) { listener_(this, event); }

private:
    friend struct FingerWatcher;
    class Inner;
    struct Motion;

    // For a finger that is followed by a widget inside.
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
    bool stopped_ = false;  // by a finger that hasn't scrolled yet
    bool toldEdges_[4] = {};
    Size wantedSize_;  // set by the program
    Size neededSize_;  // needed by the content
    Vec2 place_;
};

}  // namespace engine
