/*
 * Sets up a notice dot, sizes a grid, switches buttons, works out sizes and positions relative to
 * another node, and counts the users of sprite sheets. The percent and distance helpers measure
 * through getPivotSize, which falls back to the visible view when there is no node. The percent
 * setters only apply what the matching getters return. The sheet caches share one map of users, so
 * each initialize needs one release with the same names.
 */
#include "ui/UIHelper.h"

#include "engine/graphics/Pictures.h"
#include "engine/scene/View.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "foundation/ClassRegistry.h"
#include "ui/ColorHelper.h"
#include "ui/widgets/UINotice.h"

using engine::Node;
using engine::Size;
using engine::Vec2;

namespace {

constexpr std::string_view kNoticeName = "_notice_node";
constexpr int kNoticeOrder = 600;

// Keeps only the horizontal bits, so that a combined pivot can be compared with one edge: Top |
// Left is 5, and 5 & 3 gives 1, which is Left.
int across(UIHelper::Pivot pivot) { return pivot & (UIHelper::Left | UIHelper::Right); }

int upright(UIHelper::Pivot pivot) { return pivot & (UIHelper::Top | UIHelper::Bottom); }

/// The node's box in its parent's space, as if it weren't scaled.
engine::Rect unscaledBox(const Node* node)
{
    // Without a node this is the size of the visible view, and the box then starts at (0, 0).
    const Size size = UIHelper::getPivotSize(node);
    if (!node) return {Vec2{}, size};
    const Vec2 anchor = node->getAnchorPoint();
    return {node->getPosition() - Vec2{size.width * anchor.x, size.height * anchor.y}, size};
}

}  // namespace

void UIHelper::setNotice(Node* node, bool show, Vec2 offset)
{
    if (!node) return;
    // The dot is found by its name among the direct children, so no pointer has to be kept and a
    // later call reuses it.
    auto* notice = dynamic_cast<UINotice*>(node->getDirectChild(kNoticeName));
    if (!show) {
        if (notice) notice->confirm();
        return;
    }
    if (!notice) {
        notice = UINotice::create();
        node->addChild(notice, kNoticeOrder, kNoticeName);
        notice->setContainerSize(node->getContentSize());
        notice->setNoticePoint(UIPoint::TopRight, offset);
    }
    notice->show();
}

void UIHelper::setScrollViewInnerSize(engine::ScrollView* view, int count, int columns, Size cell, Size gap, Size margin)
{
    if (!view) return;
    // With columns given, the division rounds up so that a part-filled last row counts: 10 cells
    // in 4 columns give (10 + 3) / 4 = 3 rows.
    const int rows = columns == 0 ? count - 1 : (count + columns - 1) / columns;
    // Gaps lie only between cells: four cells of 100 with gaps of 10 take 430. The margin is added
    // once, so it has to cover both sides together.
    view->setInnerSize({cell.width * float(columns) + gap.width * float(columns - 1) + margin.width,
                        cell.height * float(rows) + gap.height * float(rows - 1) + margin.height});
}

void UIHelper::changeButtonState(engine::Button* button, bool enabled, bool shaderToo)
{
    if (!button) return;
    button->setTouchEnabled(enabled);
    button->setEnabled(enabled);
    button->setBright(enabled);
    if (shaderToo) Color::ColorHelper::setGray(button->getPicture(engine::Button::Normal), !enabled);
}

Size UIHelper::getPivotSize(const Node* reference) { return reference ? reference->getContentSize() : engine::View::getVisible().size(); }

void UIHelper::setPercentPosition(Node* node, const Node* reference, Vec2 fraction, Pivot pivot)
{
    if (node) node->setPosition(getPercentPos(reference, fraction, pivot));
}

void UIHelper::setPercentSize(Node* node, const Node* reference, Vec2 fraction)
{
    if (!node) return;
    const Size own = node->getContentSize();
    const Size share = getPercentSize(reference, fraction);
    // With a fraction of (0.5, 0), a reference of 720 x 1280 and an own size of 100 x 40, the
    // result is 360 x 40.
    node->setContentSize({fraction.x > 0 ? share.width : own.width, fraction.y > 0 ? share.height : own.height});
}

Size UIHelper::getPercentSize(const Node* reference, Vec2 fraction)
{
    const Size size = getPivotSize(reference);
    return {size.width * fraction.x, size.height * fraction.y};
}

float UIHelper::getPercentXPos(const Node* reference, float fraction, Pivot pivot)
{
    // For a width of 720 and a fraction of 0.25 this is 180, or 540 from Right. Any other pivot,
    // also Left and Right together, measures from the left.
    return getPivotSize(reference).width * (across(pivot) == Right ? 1 - fraction : fraction);
}

float UIHelper::getPercentYPos(const Node* reference, float fraction, Pivot pivot)
{
    return getPivotSize(reference).height * (upright(pivot) == Top ? 1 - fraction : fraction);
}

Vec2 UIHelper::getPercentPos(const Node* reference, Vec2 fraction, Pivot pivot)
{
    return {getPercentXPos(reference, fraction.x, pivot), getPercentYPos(reference, fraction.y, pivot)};
}

float UIHelper::getPosXAwayFrom(const Node* node, float distance, Pivot pivot)
{
    // A node 50 wide at x = 100 with its anchor in the middle spans 75 to 125, so a distance of 10
    // gives 65 on the left and 135 on the right.
    if (across(pivot) == Left) return unscaledBox(node).minX() - distance;
    if (across(pivot) == Right) return unscaledBox(node).maxX() + distance;
    return 0;
}

float UIHelper::getPosYAwayFrom(const Node* node, float distance, Pivot pivot)
{
    if (upright(pivot) == Top) return unscaledBox(node).maxY() + distance;
    if (upright(pivot) == Bottom) return unscaledBox(node).minY() - distance;
    return 0;
}

Vec2 UIHelper::getPosAwayFrom(const Node* node, Vec2 distances, Pivot pivot)
{
    return {getPosXAwayFrom(node, distances.x, pivot), getPosYAwayFrom(node, distances.y, pivot)};
}

std::int32_t UIHelper::stringHash(std::string_view text, std::size_t from)
{
    // substr() throws if it starts past the end; the clamp turns a start that is too large into an
    // empty text.
    return std::int32_t(hashClassName(text.substr(std::min(from, text.size()))));
}

UIHelper::SmartSpriteFrameCache::SmartSpriteFrameCache(Names names, bool autoRelease) : autoRelease_(autoRelease), names_(std::move(names))
{
    // Reads the member, because the parameter has been moved from by now.
    initialize(names_);
}

UIHelper::SmartSpriteFrameCache::~SmartSpriteFrameCache()
{
    if (autoRelease_) releaseAll();
}

void UIHelper::SmartSpriteFrameCache::initialize(const Names& names)
{
    for (const std::string& name : names) {
        int& users = refCounter()[name];
        // Only the first user loads the sheet. A count below zero is lifted to zero before the new
        // user is added, so it always ends up at 1 or more.
        if (users <= 0) engine::Pictures::addSheet(name);
        users = std::max(users, 0) + 1;
    }
}

void UIHelper::SmartSpriteFrameCache::release(const Names& names)
{
    for (const std::string& name : names) {
        const auto counted = refCounter().find(name);
        // Entries stay in the map at 0. One release too many makes the count -1, which doesn't
        // remove the sheet a second time. A name that was never counted is removed directly.
        if (counted == refCounter().end() || --counted->second == 0) engine::Pictures::removeSheet(name);
    }
}

// The list is emptied in the same step, so the destructor or a second call doesn't lower the
// counts again.
void UIHelper::SmartSpriteFrameCache::releaseAll() { release(std::exchange(names_, {})); }

std::map<std::string, int>& UIHelper::SmartSpriteFrameCache::refCounter()
{
    static std::map<std::string, int> users;
    return users;
}
