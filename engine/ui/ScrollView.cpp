/*
 * Moves a container behind a clipped view, by finger or by program. The scroll position, place_,
 * counts right and down from the top left corner, and show turns it into a position of the
 * container. Motion holds what is going on: nothing, a finger holding the content, or a timed way
 * that update follows until finish. A drag runs through grab, drag and release, after which
 * fingerLifted picks the way to settle, and subclasses replace that step. Limits depend on the
 * content size, so arrange must run before they are read.
 */
#include "engine/ui/ScrollView.h"

#include "engine/scene/Frame.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float kEdge = 0.5f;       // in points; a smaller distance counts as arrived
constexpr float kHalfTime = 0.25f;  // the time in which gliding content loses half its speed
constexpr float kReturnTime = 0.25f;

enum class Curve { Straight, Eased, Glide };

// A duration of 0 is over at once, so nothing is divided by it. Gliding covers half the way in
// 0.25 seconds and three quarters in 0.5, and would never arrive by itself. Eased motion has
// covered 0.875 of the way at half time.
float progress(Curve curve, float elapsed, float seconds)
{
    if (elapsed >= seconds) return 1;
    if (curve == Curve::Glide) return 1 - std::exp2(-elapsed / kHalfTime);
    const float share = elapsed / seconds;
    return curve == Curve::Eased ? 1 - (1 - share) * (1 - share) * (1 - share) : share;
}

// Beyond the edges, the content follows the finger at half the speed, in both directions.
float pull(float place, float by, float last)
{
    const float inside = std::clamp(place, 0.f, last);
    // The overshoot is doubled to get back to the way of the finger, and halved again at the end.
    // From -10, a move of 30 gives -20 + 30 = 10, which is inside and stays 10.
    const float whole = inside + (place - inside) * 2 + by;
    const float wholeInside = std::clamp(whole, 0.f, last);
    return wholeInside + (whole - wholeInside) / 2;
}

struct ViewOnScene {
    ScrollView* view = nullptr;
    bool hasChanged = true;  ///< since it was last arranged; the node's own mark is reset in each frame, even while it is hidden
};

// Never destroyed, because views may be destroyed after it when the process exits.
std::vector<ViewOnScene>& viewsOnScene()
{
    static auto* views = new std::vector<ViewOnScene>;
    return *views;
}

void forgetView(const ScrollView* view)
{
    std::erase_if(viewsOnScene(), [view](const ViewOnScene& one) { return one.view == view; });
}

}  // namespace

// Replaced as a whole for each new motion, so no value of the old one is left behind by accident.
struct ScrollView::Motion {
    enum class Kind { Rest, Held, Travel };

    Kind kind = Kind::Rest;
    Vec2 from, to;
    float seconds = 0;
    Curve curve = Curve::Eased;
    bool byFinger = false;  // the finger is scrolling, and the end must be reported
    bool tellsEnd = false;  // the same for a scroll by the program
    float elapsed = 0;
    int number = 0;

    bool isMoving() const { return kind == Kind::Travel; }
};

/// The container that is seen through the view. Even if it is changed directly, it keeps covering the view.
class ScrollView::Inner : public Layout {
public:
    static Inner* create(ScrollView* view) { return make<Inner>(view); }
    bool init(ScrollView* view)
    {
        if (!Layout::init()) return false;
        // Set after the base's init, so that position and size changes made during it act on the
        // container itself.
        view_ = view;
        return true;
    }

    void addChild(Node* child) override
    {
        Layout::addChild(child);
        view_->childAdded(child);
    }
    void addChild(Node* child, int order) override
    {
        Layout::addChild(child, order);
        view_->childAdded(child);
    }
    void addChild(Node* child, int order, std::string_view name) override
    {
        Layout::addChild(child, order, name);
        view_->childAdded(child);
    }
    void removeAll() override
    {
        Layout::removeAll();
        view_->childrenRemoved();
    }

    // Changes from outside go through the view, which limits them and keeps its scroll position
    // correct. The view itself uses fit and putCorner, which skip these overrides and so don't
    // call back into it.
    void setPosition(Vec2 position) override { view_ ? view_->setInnerPosition(position) : Layout::setPosition(position); }
    void setContentSize(Size size) override { view_ ? view_->setInnerSize(size) : Layout::setContentSize(size); }
    void setAnchorPoint(Vec2 anchor) override
    {
        Layout::setAnchorPoint(anchor);
        if (view_) view_->show(view_->place_);
    }

    void fit(Size size) { Layout::setContentSize(size); }
    void putCorner(Vec2 corner)
    {
        const auto [width, height] = getContentSize();
        const Vec2 anchor = getAnchorPoint();
        const Vec2 position = corner + Vec2{width * anchor.x, height * anchor.y};
        if (position != getPosition()) Layout::setPosition(position);
    }

private:
    ScrollView* view_ = nullptr;
};

ScrollView::Inner& ScrollView::content() const { return static_cast<Inner&>(*inner_); }

ScrollView::ScrollView() : motion_(std::make_unique<Motion>()) {}

ScrollView::~ScrollView() { forgetView(this); }

bool ScrollView::init()
{
    Layout::init();
    auto* inner = Inner::create(this);
    addOwnChild(inner);
    inner_ = inner;
    setClipping(true);
    setTouchEnabled(true);
    return true;
}

void ScrollView::onEnter()
{
    Layout::onEnter();
    viewsOnScene().push_back({this});
    // A motion begun while off the scene starts to run now.
    if (motion_->isMoving()) startUpdates();
}

void ScrollView::onExit()
{
    forgetView(this);
    if (isHeld()) {
        // Cleared first, because begin would carry it over, and the end would be reported for a
        // view that has left.
        motion_->byFinger = false;
        release({}, {});
    }
    Layout::onExit();
}

void ScrollView::arrangeShown()
{
    auto& views = viewsOnScene();
    // Arranging may put further views on the scene and move the vector's elements. Therefore the
    // size is read again each time, and the mark is reset before the call, not after it. Hidden
    // views keep their mark until they are shown.
    for (std::size_t i = 0; i < views.size(); ++i) {
        auto& [view, hasChanged] = views[i];
        hasChanged = hasChanged || view->hasChanged();
        if (!hasChanged || !view->isShown()) continue;
        hasChanged = false;
        view->arrange();
    }
}

void frame::arrangeLists() { ScrollView::arrangeShown(); }

void ScrollView::setCascadeOpacity(bool on)
{
    Layout::setCascadeOpacity(on);
    // The container lies between the view and its content, so it must pass the setting on.
    if (inner_) inner_->setCascadeOpacity(on);
}

void ScrollView::setCascadeColor(bool on)
{
    Layout::setCascadeColor(on);
    if (inner_) inner_->setCascadeColor(on);
}

// Size and position of the content.

void ScrollView::setContentSize(Size size)
{
    Layout::setContentSize(size);
    if (inner_) fitInner();
}

void ScrollView::setInnerSize(Size size)
{
    wantedSize_ = size;
    arrange();
    fitInner();
}

void ScrollView::setNeededSize(Size size)
{
    neededSize_ = size;
    fitInner();
}

// Each side is the largest of the view, the size set from outside and the size the items need. For
// 300, 0 and 520 that is 520, which leaves 220 to scroll.
void ScrollView::fitInner()
{
    const Size view = getContentSize();
    const Size size{std::max({view.width, wantedSize_.width, neededSize_.width}),
                    std::max({view.height, wantedSize_.height, neededSize_.height})};
    if (size != inner_->getContentSize()) content().fit(size);
    // At rest, shrunken content is pulled back inside. During a drag or a return it may be beyond
    // the edges, and limiting it would make it jump.
    show(motion_->kind == Motion::Kind::Rest ? clamped(place_) : place_);
}

Size ScrollView::getInnerSize() const
{
    // Items may have changed since the last frame, and the size is only right after arranging.
    const_cast<ScrollView*>(this)->arrange();
    return inner_->getContentSize();
}

Vec2 ScrollView::getPlace() const { return place_; }

Vec2 ScrollView::getLastPlace() const
{
    const Size hidden = inner_->getContentSize() - getContentSize();
    return {std::max(hidden.width, 0.f), std::max(hidden.height, 0.f)};
}

Vec2 ScrollView::clamped(Vec2 place) const
{
    const Vec2 last = getLastPlace();
    return {std::clamp(place.x, 0.f, last.x), std::clamp(place.y, 0.f, last.y)};
}

void ScrollView::show(Vec2 place)
{
    place_ = place;
    // With a view of 400 and content of 1000, position 0 puts the corner at -600, so the tops
    // meet. At the last position, 600, the corner is at 0.
    content().putCorner({-place.x, getContentSize().height - inner_->getContentSize().height + place.y});
}

// The reverse of show: the position is turned into the lower left corner, and that into a scroll
// position.
void ScrollView::setInnerPosition(Vec2 position)
{
    arrange();
    const auto [width, height] = inner_->getContentSize();
    const Vec2 anchor = inner_->getAnchorPoint();
    const Vec2 corner = position - Vec2{width * anchor.x, height * anchor.y};
    jumpTo({-corner.x, corner.y + height - getContentSize().height});
}

Vec2 ScrollView::getInnerPosition() const
{
    const_cast<ScrollView*>(this)->arrange();
    return inner_->getPosition();
}

void ScrollView::setDirection(Direction direction)
{
    direction_ = direction;
    markChanged();
}

void ScrollView::setBounce(bool on) { bounce_ = on; }
void ScrollView::setGliding(bool on) { gliding_ = on; }

// Scrolling by the program.

void ScrollView::jumpTo(Vec2 place)
{
    arrange();
    // Must come before stopping, because a scroll by finger is stopped by settling at place_.
    show(clamped(place));
    stopScrolling();
}

void ScrollView::scrollTo(Vec2 place, float seconds, bool eased)
{
    arrange();
    const Vec2 target = clamped(place);
    // Repeated calls with the same target let the scroll go on instead of restarting it.
    if (motion_->isMoving() && motion_->tellsEnd && motion_->to == target) return;
    Motion motion;
    motion.to = target;
    // Negative values and not-a-number count as 0, too. Even then, the end is reported by the next
    // update and not during this call.
    motion.seconds = target == place_ || !(seconds > 0) ? 0 : seconds;
    motion.curve = eased ? Curve::Eased : Curve::Straight;
    motion.tellsEnd = true;
    begin(motion);
}

// These arrange before the target is worked out, since the arrange inside jumpTo and scrollTo
// would come too late for it.
void ScrollView::jumpToTop() { arrange(), jumpTo({place_.x, 0}); }
void ScrollView::jumpToLeft() { arrange(), jumpTo({0, place_.y}); }
void ScrollView::jumpToRight() { arrange(), jumpTo({getLastPlace().x, place_.y}); }
void ScrollView::scrollToTop(float seconds, bool eased) { arrange(), scrollTo({place_.x, 0}, seconds, eased); }
void ScrollView::scrollToBottom(float seconds, bool eased) { arrange(), scrollTo({place_.x, getLastPlace().y}, seconds, eased); }
void ScrollView::scrollToRight(float seconds, bool eased) { arrange(), scrollTo({getLastPlace().x, place_.y}, seconds, eased); }

// A glide after a drag ends through a motion of no length, so that its end is still reported. A
// scroll by the program is dropped without a report, and a finger that holds the content keeps it.
void ScrollView::stopScrolling()
{
    if (!motion_->isMoving()) return;
    if (motion_->byFinger)
        settleAt(place_, 0);
    else
        *motion_ = Motion();
}

bool ScrollView::isScrolling() const { return motion_->kind != Motion::Kind::Rest; }

// Motion.

void ScrollView::begin(const Motion& motion)
{
    const bool byFinger = motion_->byFinger;  // its end must still be reported
    static int count = 0;
    *motion_ = motion;
    // Lets update notice that a listener has replaced the motion, even by one with equal values.
    motion_->number = ++count;
    motion_->kind = Motion::Kind::Travel;
    motion_->from = place_;
    motion_->byFinger |= byFinger;
    stopped_ = false;
    startUpdates();
}

void ScrollView::settleAt(Vec2 place, float seconds, bool tellsEnd)
{
    Motion motion;
    motion.to = place;
    motion.seconds = place == place_ ? 0 : seconds;
    motion.tellsEnd = tellsEnd;
    begin(motion);
}

void ScrollView::update(float seconds)
{
    if (!motion_->isMoving()) return stopUpdates();
    arrange();
    Motion& motion = *motion_;
    const int number = motion.number;
    motion.elapsed += seconds;
    const Vec2 place = motion.from.mix(motion.to, progress(motion.curve, motion.elapsed, motion.seconds));
    bool isOver = motion.elapsed >= motion.seconds;
    if (motion.curve == Curve::Glide) {
        // A glide is over early once it is past an edge and the rest of the way would show nothing
        // new. If it also moves along the other axis, it goes on until that one is done.
        isOver |= clamped(place) != place && clamped(place) == clamped(motion.to);
        moveByFinger(place);
    } else {
        show(place);
    }
    // The listener for the edge may have started another motion.
    if (isOver && motion_->number == number) finish();
}

void ScrollView::finish()
{
    // The state is reset and updates are stopped before the reports, so that a listener can start
    // a new scroll that isn't cancelled here.
    const Motion done = std::exchange(*motion_, Motion());
    show(clamped(place_));
    stopUpdates();
    if (done.byFinger) report(Event::ScrollEnded);
    if (done.tellsEnd) report(Event::AutoScrollEnded);
}

// The finger.

bool ScrollView::watches() const { return isTouchEnabled() && isEnabled() && isOnScene(); }

bool ScrollView::goes(bool sideways) const { return direction_ == Direction::Both || sideways == (direction_ == Direction::Horizontal); }

bool ScrollView::canMove() const
{
    const Vec2 last = getLastPlace();
    // With bounce, even content that fits can be pulled.
    return bounce_ || (goes(true) && last.x > kEdge) || (goes(false) && last.y > kEdge);
}

bool ScrollView::isHeld() const { return motion_->kind == Motion::Kind::Held; }

// A finger that comes down halts the content where it is, possibly beyond an edge or between two
// pages. stopped_ remembers that, and if no drag follows, untouch lets it settle as if it had been
// lifted without speed.
void ScrollView::touch()
{
    if (!motion_->isMoving()) return;
    stopped_ = true;
    stopUpdates();
    if (std::exchange(*motion_, Motion()).byFinger) report(Event::ScrollEnded);
}

void ScrollView::untouch()
{
    if (stopped_ && !isScrolling()) fingerLifted({}, {});
    stopped_ = false;
}

// The old motion is dropped without a report, and the edges may be reported again in this drag.
void ScrollView::grab()
{
    *motion_ = Motion();
    motion_->kind = Motion::Kind::Held;
    motion_->from = place_;
    motion_->byFinger = true;
    stopped_ = false;
    std::fill(std::begin(toldEdges_), std::end(toldEdges_), false);
}

void ScrollView::drag(Vec2 from, Vec2 to)
{
    if (!isHeld()) return;
    // The difference of two converted points leaves out where the view is and keeps its rotation
    // and scale.
    const Vec2 way = toLocal(to) - toLocal(from);
    // The content follows the finger, so moving right lowers the position, while moving up raises
    // it because it counts downwards.
    moveByFinger(place_ + Vec2{goes(true) ? -way.x : 0, goes(false) ? way.y : 0});
}

void ScrollView::moveByFinger(Vec2 place)
{
    const Vec2 before = place_;
    // Only a held view can be pulled beyond the edges; a glide stops there.
    const Vec2 last = getLastPlace();
    if (bounce_ && isHeld())
        show({pull(before.x, place.x - before.x, last.x), pull(before.y, place.y - before.y, last.y)});
    else
        show(clamped(place));

    // An edge is reported once when content is pushed against it, and again only after leaving it
    // or in a new drag. The order must stay the same, since toldEdges_ is read by index.
    const struct {
        Event event;
        bool isThere, isPushed;
    } edges[] = {
        {Event::ReachedTop, place_.y <= kEdge, place.y < before.y},
        {Event::ReachedBottom, place_.y >= last.y - kEdge, place.y > before.y},
        {Event::ReachedLeft, place_.x <= kEdge, place.x < before.x},
        {Event::ReachedRight, place_.x >= last.x - kEdge, place.x > before.x},
    };
    for (int i = 0; i < 4; ++i) {
        if (!edges[i].isThere)
            toldEdges_[i] = false;
        else if (edges[i].isPushed && !std::exchange(toldEdges_[i], true))
            report(edges[i].event);
    }
}

void ScrollView::release(Vec2 moved, Vec2 speed)
{
    if (!isHeld()) return;
    const Vec2 turned = toLocal(moved) - toLocal({});
    const Vec2 turnedSpeed = toLocal(speed) - toLocal({});
    const float x = goes(true) ? -1 : 0, y = goes(false) ? 1 : 0;
    fingerLifted({turned.x * x, turned.y * y}, {turnedSpeed.x * x, turnedSpeed.y * y});
}

void ScrollView::fingerLifted(Vec2, Vec2 speed)
{
    // The way covered when the speed halves every 0.25 seconds: 1000 points per second lead about
    // 361 points further.
    const Vec2 way = speed * (kHalfTime / std::log(2.f));
    // Content beyond an edge returns first, whatever the speed.
    if (clamped(place_) != place_) return settleAt(clamped(place_), kReturnTime);
    if (!gliding_ || way.length() < kEdge) return settleAt(place_, 0);
    Motion motion;
    motion.to = place_ + way;
    // The time until less than kEdge is left, about 2.4 seconds for 361 points. Shorter ways than
    // kEdge were handled above, so the logarithm isn't negative.
    motion.seconds = kHalfTime * std::log2(way.length() / kEdge);
    motion.curve = Curve::Glide;
    begin(motion);
}

void ScrollView::copyFrom(const Widget& other)
{
    const auto& view = static_cast<const ScrollView&>(other);
    setDirection(view.direction_);
    setBounce(view.bounce_);
    setGliding(view.gliding_);
    Layout::copyFrom(other);
    // Comes after the base's copy, so that the container is fitted to the final size of the view.
    // The scroll position isn't copied.
    setInnerSize(view.wantedSize_);
    inner_->setTouchEnabled(view.inner_->isTouchEnabled());
    inner_->setSwallowTouches(view.inner_->isSwallowTouches());
}

}  // namespace engine
