/*
 * Looks at the scene's node tree as a player would. Visible nodes are gathered with the topmost
 * first, and paths, captions and names then filter these lists without losing that order, except
 * that complete captions move forward. Touches are judged at a node's middle, against clipping,
 * the screen and the listeners found there. The lists hold plain pointers and own nothing, so they
 * should be used before the scene changes.
 */
#include "desktop/Sight.h"

#include "desktop/Captions.h"
#include "engine/core/Format.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/scene/View.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace desktop {
namespace {

using Nodes = std::vector<Node*>;

/// Nodes that are drawn last come first: a popup's button comes before the one that it covers.
void collectShown(Node* start, Nodes& found)
{
    // An invisible node hides everything below it, even children that are visible themselves.
    if (!start || !start->isVisible()) return;
    for (Node* child : start->getDrawnChildren() | std::views::reverse) collectShown(child, found);
    found.push_back(start);
}

Nodes shownBelow(Node* start)
{
    Nodes found;
    collectShown(start, found);
    return found;
}

std::string_view textOf(const Node* node)
{
    const auto* label = dynamic_cast<const Label*>(node);
    return label ? std::string_view(label->getString()) : "";
}

Nodes withCaption(Nodes nodes, std::string_view caption)
{
    const auto isTrue = [](const Node* node, auto test) {
        return test(textOf(node)) || std::ranges::any_of(englishOf(textOf(node)), test);
    };
    // First drops the nodes without the caption, then moves complete matches forward. Both groups
    // keep their order: for "Buy", the texts "Buy all", "Buy", "Buy now" become "Buy", "Buy all",
    // "Buy now". An empty caption keeps every node.
    std::erase_if(nodes, [&](Node* node) { return !isTrue(node, [&](std::string_view text) { return text.find(caption) != text.npos; }); });
    std::ranges::stable_partition(nodes, [&](Node* node) { return isTrue(node, [&](std::string_view text) { return text == caption; }); });
    return nodes;
}

Nodes shownChild(Node* parent, std::size_t number)
{
    // The entries of a scroll view are children of its inner node, so the counting happens there.
    if (auto* view = dynamic_cast<ScrollView*>(parent)) parent = view->getInner();
    for (Node* child : parent->getChildren()) {
        // Counts from 0 and skips hidden children: if the first of three is hidden, 1 means the
        // third. A number that is too large finds nothing.
        if (child->isVisible() && number-- == 0) return {child};
    }
    return {};
}

Nodes matching(Node* start, std::string_view step)
{
    if (step.starts_with('"')) return withCaption(shownBelow(start), step.substr(1, step.size() - 2));
    // Directly below the scene, digits are taken as a name. After that they are a position, so a
    // node named "2" can't be found by name there.
    if (step.find_first_not_of("0123456789") == step.npos && start != Director::getScene()) return shownChild(start, toInt(step));
    Nodes nodes = shownBelow(start);
    // "btn_*" matches each name that starts with "btn_". The starting node is part of the list, so
    // it can match as well.
    const bool isStem = step.ends_with('*');
    if (isStem) step.remove_suffix(1);
    std::erase_if(nodes, [&](Node* node) { return isStem ? !node->getName().starts_with(step) : node->getName() != step; });
    return nodes;
}

std::string_view takeStep(std::string_view& path)
{
    // A slash inside a caption doesn't end the step: row/"1/2"/x has the steps row, "1/2" and x.
    // If the closing quote is missing, the rest of the path is one step.
    const auto afterCaption = path.starts_with('"') ? path.find('"', 1) : 0;
    const auto step = path.substr(0, path.find('/', afterCaption));
    // Also removes the slash. The last step has none, hence the minimum.
    path.remove_prefix(std::min(step.size() + 1, path.size()));
    return step;
}

/// The button with this caption, or the node itself.
Node* aimOf(Node& node)
{
    if (!dynamic_cast<Label*>(&node)) return &node;
    // Finds the nearest enabled button above a label. If there is none, the label stays the aim
    // and is judged by the looser rule for other nodes.
    for (Node* above = node.getParent(); above; above = above->getParent()) {
        auto* button = dynamic_cast<Button*>(above);
        if (button && button->isTouchEnabled()) return button;
    }
    return &node;
}

bool isCutAway(const Node& node, Vec2 point)
{
    for (const Node* above = node.getParent(); above; above = above->getParent()) {
        if (above->cuts(point)) return true;
    }
    return !View::getVisible().contains(point);
}

}  // namespace

Node* findShown(std::string_view name)
{
    const Nodes nodes = shownBelow(Director::getScene());
    const auto found = std::ranges::find_if(nodes, [&](Node* node) { return node->getName() == name; });
    return found == nodes.end() ? nullptr : *found;
}

Vec2 middleOf(const Node& node)
{
    const Size size = node.getContentSize();
    return node.toWorld({size.width / 2, size.height / 2});
}

// Each step searches below all nodes that the previous step reached. If those lie within each
// other, the same node can appear twice. An empty path gives the scene itself.
Nodes findAllShown(std::string_view path)
{
    Nodes reached;
    if (Director::getScene()) reached.push_back(Director::getScene());
    while (!path.empty()) {
        const auto step = takeStep(path);
        Nodes next;
        for (Node* start : reached) std::ranges::copy(matching(start, step), std::back_inserter(next));
        reached = std::move(next);
    }
    return reached;
}

bool wouldGetTouch(Node& node)
{
    const Vec2 point = middleOf(node);
    if (isCutAway(node, point)) return false;

    // A button must receive the touch itself. Other nodes may be on something that receives it.
    const Node* aim = aimOf(node);
    const bool isButton = dynamic_cast<const Button*>(aim);
    // If no listener decides, a button counts as not reached, but another node does, as nothing
    // covers it.
    bool isReached = !isButton;
    Touch::visit(point, [&](TouchListener& listener) {
        const auto* widget = dynamic_cast<Widget*>(listener.getNode());
        if (!widget || !widget->isUnder(point)) return true;
        // A button accepts widgets within it. Other nodes also accept a widget around them, such
        // as the row that holds an icon. A foreign widget is passed over unless it swallows
        // touches; then the node counts as covered.
        const bool isOwn = widget->isWithin(aim) || (!isButton && aim->isWithin(widget));
        if (!isOwn && !listener.swallows) return true;
        isReached = isOwn;
        return false;
    });
    return isReached;
}

bool scrollTo(Node& node)
{
    const Vec2 point = middleOf(node);
    for (Node* above = node.getParent(); above; above = above->getParent()) {
        auto* view = dynamic_cast<ScrollView*>(above);
        if (!view || view->contains(point)) continue;
        // Shifts the content so that the node's middle meets the view's middle: with the view's at
        // 600 and the node's at 900, it moves by -300. One call moves only the innermost view that
        // doesn't contain the point, so nested views may need several calls.
        view->setInnerPosition(view->getInnerPosition() + middleOf(*view) - point);
        return true;
    }
    return false;
}

std::vector<Node*> findAllTappable()
{
    std::vector<Node*> tappable;
    for (Node* node : shownBelow(Director::getScene())) {
        const auto* widget = dynamic_cast<Widget*>(node);
        if (widget && widget->isTouchEnabled() && !node->getName().empty() && wouldGetTouch(*node)) tappable.push_back(node);
    }
    return tappable;
}

std::vector<std::string> shownTexts()
{
    std::vector<std::string> texts;
    for (Node* node : shownBelow(Director::getScene())) {
        // Checks clipping and the screen but not covering, so a text behind a popup is listed too.
        if (!textOf(node).empty() && !isCutAway(*node, middleOf(*node))) texts.emplace_back(textOf(node));
    }
    return texts;
}

}  // namespace desktop
