/*
 * Lays out widgets in one line along the scroll direction and can snap to the nearest one. The
 * order lives in items_, a list of weak references: additions are appended as they happen, while
 * removed items are dropped when the list is next read. arrange turns that order into positions
 * and the content size. Everything that scrolls to an item depends on these positions, so the
 * public calls arrange first.
 */
#include "engine/ui/ListView.h"

#include <algorithm>
#include <limits>

namespace engine {

// The result refers to the list itself, so a later call can move the elements while a caller is
// walking through them.
const std::vector<Weak<Widget>>& ListView::items() const
{
    std::erase_if(items_, [this](const Weak<Widget>& item) { return !item || item->getParent() != getInner(); });
    return items_;
}

void ListView::childAdded(Node* child)
{
    auto* item = dynamic_cast<Widget*>(child);
    if (!item) return;
    // An item that was removed and added again may still have its old entry, which would become
    // valid again and list it twice. The search for it is skipped for widgets seen for the first
    // time, so adding many stays fast. A new widget at a reused address costs just a needless
    // search.
    if (!everAdded_.insert(item).second) std::erase_if(items_, [item](const Weak<Widget>& other) { return other.get() == item; });
    items_.emplace_back(item);
}

void ListView::childrenRemoved()
{
    everAdded_.clear();
    for (const auto& item : items()) everAdded_.insert(item.get());  // includes items added by exit hooks
    setWantedSize({});
}

void ListView::insert(Widget* item, int index)
{
    if (!item) return;
    addChild(item);
    // If the item didn't end up in the container, the rotation would move another one.
    if (item->getParent() != getInner()) return;
    items();
    // The new item is last and the list is free of removed ones, so the range is never empty. With
    // A, B, C and a new D at index 1, the rotation gives A, D, B, C.
    const int place = std::clamp(index, 0, int(items_.size()) - 1);
    std::rotate(items_.begin() + place, items_.end() - 1, items_.end());
    if (margin_ >= 0) return;
    // Overlapping items are drawn in order, and a changed one would be on top of those with the same order.
    for (int i = place + 1; i < int(items_.size()); ++i) {
        const int order = items_[i]->getOrder();
        items_[i]->setOrder(order ^ 1);
        items_[i]->setOrder(order);
    }
}

void ListView::removeItem(int index)
{
    if (Widget* item = getItem(index)) item->remove();
}

int ListView::getCount() const { return int(items().size()); }

Widget* ListView::getItem(int index) const
{
    const auto& all = items();
    return index < 0 || index >= int(all.size()) ? nullptr : all[index].get();
}

int ListView::getIndex(const Node* item) const
{
    const auto& all = items();
    for (int i = 0; i < int(all.size()); ++i)
        if (all[i].get() == item) return i;
    return -1;
}

void ListView::setMargin(float margin)
{
    margin_ = margin;
    markChanged();
}

void ListView::setPadding(float left, float top)
{
    padding_ = {left, top};
    markChanged();
}

void ListView::setMagnet(bool on)
{
    magnet_ = on;
    markChanged();
}

void ListView::arrange()
{
    const auto& all = items();
    const bool sideways = isSideways();
    const auto lengthOf = [sideways](Size size) { return sideways ? size.width : size.height; };
    const float view = lengthOf(getContentSize());

    float start = sideways ? padding_.x : padding_.y;
    float end = 0;
    if (magnet_ && !all.empty()) {
        // Extra space lets the first and last items reach the centre. With a view of 300, three
        // items of 100 and a margin of 10, start and end are 100 and the length is 520. At the
        // last position, 220, the last item begins at 320 and its middle is at 150 in the view.
        start = std::max(start, (view - lengthOf(all.front()->getContentSize())) / 2);
        end = std::max(0.f, (view - lengthOf(all.back()->getContentSize())) / 2);
    }
    float length = start + end + margin_ * std::max(0, int(all.size()) - 1);
    for (const auto& item : all) length += lengthOf(item->getContentSize());
    setNeededSize(sideways ? Size{length, 0} : Size{0, length});

    // Read after setNeededSize, which may have changed it. Positions count from the bottom but the
    // list runs from the top, so an old height would shift every item of a vertical list.
    const float height = getInner()->getContentSize().height;
    float at = start;
    for (const auto& item : all) {
        const Size size = item->getContentSize();
        const Vec2 corner = sideways ? Vec2{at, (height - padding_.y - size.height) / 2} : Vec2{padding_.x, height - at - size.height};
        const Vec2 anchor = item->getAnchorPoint();
        const Vec2 position = corner + Vec2{size.width * anchor.x, size.height * anchor.y};
        if (item->getPosition() != position) item->setPosition(position);
        at += lengthOf(size) + margin_;
    }
}

// The scroll position at which that point of the item is at that point of the view.
Vec2 ListView::placeFor(const Widget& item, Vec2 itemPoint, Vec2 viewPoint) const
{
    const Size size = item.getContentSize();
    const Size view = getContentSize();
    const Vec2 anchor = item.getAnchorPoint();
    const Vec2 point = item.getPosition() + Vec2{size.width * (itemPoint.x - anchor.x), size.height * (itemPoint.y - anchor.y)};
    if (isSideways()) return {point.x - view.width * viewPoint.x, getPlace().y};
    // The scroll position counts down from the top, and both points count up from the bottom. With
    // a content height of 1000, a view of 400 and an item point at 700, centring gives 1000 - 700
    // - 200 = 100.
    return {getPlace().x, getInner()->getContentSize().height - point.y - view.height * (1 - viewPoint.y)};
}

void ListView::jumpToItem(int index, Vec2 itemPoint, Vec2 viewPoint)
{
    arrange();
    if (const Widget* item = getItem(index)) jumpTo(placeFor(*item, itemPoint, viewPoint));
}

void ListView::scrollToItem(int index, Vec2 itemPoint, Vec2 viewPoint, float seconds)
{
    arrange();
    if (const Widget* item = getItem(index)) scrollTo(placeFor(*item, itemPoint, viewPoint), seconds, true);
}

void ListView::fingerLifted(Vec2 moved, Vec2 speed)
{
    if (!magnet_ || getCount() == 0) return ScrollView::fingerLifted(moved, speed);
    constexpr float kReach = 0.36f;  // seconds at the current speed, which is how far the content would glide
    const Vec2 end = getPlace() + speed * kReach;
    Vec2 nearest;
    float distance = std::numeric_limits<float>::max();
    for (const auto& item : items()) {
        const Vec2 place = placeFor(*item.get(), {0.5f, 0.5f}, {0.5f, 0.5f});
        // On a tie, the earlier item wins.
        if (place.distance(end) >= distance) continue;
        distance = place.distance(end);
        nearest = place;
    }
    const float rate = speed.length();
    // The eased curve starts at three times its average speed, so this duration continues at the
    // speed of the finger: 200 points at 1000 per second take 0.6 seconds. The limits keep short
    // ways visible and slow ones from dragging on.
    const float seconds = rate > 0 ? std::clamp(3 * nearest.distance(getPlace()) / rate, 0.25f, 1.f) : 0.25f;
    settleAt(nearest, seconds);
}

void ListView::copyFrom(const Widget& other)
{
    const auto& list = static_cast<const ListView&>(other);
    // Set before the base's copy, which calls arrange and needs them.
    margin_ = list.margin_;
    padding_ = list.padding_;
    magnet_ = list.magnet_;
    ScrollView::copyFrom(other);
}

}  // namespace engine
