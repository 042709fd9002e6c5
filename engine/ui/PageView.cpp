/*
 * Scrolls through layouts that are each as large as the view, so page i is simply i views away
 * from the start. The pages are kept as weak references in order, and removed ones are dropped
 * when the list is read. current_ is set when a scroll begins, not when it arrives, and isn't
 * adjusted when pages are removed, so readers limit it to the pages that are left. A lifted finger
 * chooses the next page, and the base class does the moving.
 */
#include "engine/ui/PageView.h"

#include <algorithm>

namespace engine {

namespace {
constexpr float kTurnTime = 0.3f;
constexpr float kTurnSpeed = 500;  // points per second; at this speed, the page turns even after a short way
}  // namespace

bool PageView::init()
{
    ScrollView::init();
    setDirection(Direction::Horizontal);
    return true;
}

const std::vector<Weak<Layout>>& PageView::pages() const
{
    std::erase_if(pages_, [this](const Weak<Layout>& page) { return !page || page->getParent() != getInner(); });
    return pages_;
}

void PageView::childAdded(Node* child)
{
    auto* page = dynamic_cast<Layout*>(child);
    if (!page) return;
    // Without this, a page that was removed and added again could be listed twice.
    std::erase_if(pages_, [page](const Weak<Layout>& other) { return other.get() == page; });
    pages_.emplace_back(page);
    arrange();
}

void PageView::childrenRemoved() { current_ = 0; }

void PageView::insert(Layout* page, int index)
{
    if (!page) return;
    addChild(page);
    if (page->getParent() != getInner()) return;
    // Counting the pages also drops removed ones, which leaves the new page as the last entry for
    // the rotation.
    const int place = std::clamp(index, 0, getPageCount() - 1);
    std::rotate(pages_.begin() + place, pages_.end() - 1, pages_.end());
    arrange();
}

int PageView::getPageCount() const { return int(pages().size()); }

Layout* PageView::getPage(int index) const
{
    const auto& all = pages();
    return index < 0 || index >= int(all.size()) ? nullptr : all[index].get();
}

int PageView::getCurrentPage() const { return std::min(current_, getPageCount() - 1); }

void PageView::arrange()
{
    const auto& all = pages();
    const Size view = getContentSize();
    const float count = float(all.size());
    const bool sideways = getDirection() == Direction::Horizontal;
    setNeededSize(sideways ? Size{count * view.width, 0} : Size{0, count * view.height});
    const float height = getInner()->getContentSize().height;
    for (int i = 0; i < int(all.size()); ++i) {
        Layout* page = all[i].get();
        if (page->getContentSize() != view) page->setContentSize(view);
        const Vec2 place = placeOf(i);
        const Vec2 anchor = page->getAnchorPoint();
        // In a column of three pages of 400, page 1 is 400 below the top, so with its anchor at
        // the bottom its position is 1200 - 400 - 400 = 400.
        const Vec2 position{place.x + view.width * anchor.x, height - place.y - view.height * (1 - anchor.y)};
        if (page->getPosition() != position) page->setPosition(position);
    }
}

Vec2 PageView::placeOf(int index) const
{
    const Size view = getContentSize();
    return getDirection() == Direction::Horizontal ? Vec2{float(index) * view.width, 0} : Vec2{0, float(index) * view.height};
}

void PageView::scrollToPage(int index, float seconds)
{
    // The inner limit keeps the range valid without pages, when the result is 0.
    current_ = std::clamp(index, 0, std::max(0, getPageCount() - 1));
    scrollTo(placeOf(current_), seconds, true);
}

void PageView::jumpToPage(int index)
{
    current_ = std::clamp(index, 0, std::max(0, getPageCount() - 1));
    jumpTo(placeOf(current_));
}

void PageView::setContentSize(Size size)
{
    ScrollView::setContentSize(size);
    // A new size moves all pages, so the current one must be found again. The container doesn't
    // exist until the base is initialised.
    if (getInner()) jumpToPage(current_);
}

void PageView::fingerLifted(Vec2 moved, Vec2 speed)
{
    const bool sideways = getDirection() == Direction::Horizontal;
    const Size view = getContentSize();
    const float way = sideways ? moved.x : moved.y;
    const float rate = sideways ? speed.x : speed.y;
    int step = 0;
    // A fast finger turns the page only if it is still moving the way it went: 40 points at 600
    // per second turn it, but 40 points at -600 don't. A slow one must cover more than a third of
    // the view.
    if (std::abs(rate) > kTurnSpeed)
        step = way * rate > 0 ? (way > 0 ? 1 : -1) : 0;
    else if (std::abs(way) > (sideways ? view.width : view.height) / 3)
        step = way > 0 ? 1 : -1;

    const int before = getCurrentPage();
    current_ = std::clamp(before + step, 0, std::max(0, getPageCount() - 1));
    // Stays set if the finger catches a page that is still turning. Then the end is reported even
    // if this lift doesn't change the page again.
    turning_ = turning_ || current_ != before;
    settleAt(placeOf(current_), kTurnTime, turning_);
}

void PageView::update(float seconds)
{
    ScrollView::update(seconds);
    // A held view counts as scrolling, so a turn that was caught isn't forgotten here.
    if (!isScrolling()) turning_ = false;
}

}  // namespace engine
