/*
 * Lists the nodes of a layer and holds play for those that ask for it. Each registered node
 * carries a component whose onRemove() leads to drop(), the one place that erases an entry and
 * releases its hold. That is why remove() and forget() don't touch the list themselves: they take
 * the component away and let it report back.
 */
#include "ui/UIRegistry.h"

#include "app/GameController.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"

#include <algorithm>

using namespace engine;

namespace {
constexpr std::string_view kRegistration = "UIRegistration";
}

/// Attached to a registered node, to notice when it is removed.
class UIRegistry::Registration : public Component {
public:
    using Component::init;
    bool init(UIRegistry* registry)
    {
        registry_ = registry;
        setName(kRegistration);
        return true;
    }

    void onRemove() override { registry_->drop(getOwner()); }

private:
    UIRegistry* registry_ = nullptr;
};

void UIRegistry::add(Node* layer, Node* node, int order, bool holdsPlay)
{
    // Registered before it enters: a popup with nothing to show closes itself inside addChild().
    node->removeComponent(kRegistration);
    // Taking away an earlier component has already dropped its entry and hold, so a node that is
    // added twice is listed once, as the newest.
    node->addComponent(make<Registration>(this));
    entries_.push_back({node, holdsPlay});
    if (holdsPlay) GameController::getInstance()->holdPlay();
    layer->addChild(node, order);
}

void UIRegistry::remove(Node* node)
{
    // The check compares addresses only, so a pointer that isn't listed is not followed.
    if (!contains(node)) return;
    forget(node);
    node->remove();
}

void UIRegistry::removeAll()
{
    // A copy, because each remove() erases from entries_. A node that has gone along with an
    // earlier one is skipped by the check in remove().
    const auto nodes = getNodes();
    for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) remove(*node);
}

void UIRegistry::forget(Node* node)
{
    if (contains(node)) node->removeComponent(kRegistration);
}

void UIRegistry::drop(const Node* node)
{
    const auto entry = std::ranges::find(entries_, node, &Entry::node);
    if (entry == entries_.end()) return;
    // Read first, because erase() invalidates the iterator. The entry goes before the release, so
    // isHoldingPlay() is already up to date when releasePlay() runs.
    const bool heldPlay = entry->holdsPlay;
    entries_.erase(entry);
    if (heldPlay) GameController::getInstance()->releasePlay();
}

bool UIRegistry::contains(const Node* node) const { return std::ranges::find(entries_, node, &Entry::node) != entries_.end(); }

Node* UIRegistry::find(std::string_view name) const
{
    const auto entry = std::ranges::find_if(entries_, [name](const Entry& each) { return each.node->getName() == name; });
    return entry == entries_.end() ? nullptr : entry->node;
}

std::vector<Node*> UIRegistry::getNodes() const
{
    std::vector<Node*> nodes;
    for (const auto& entry : entries_) nodes.push_back(entry.node);
    return nodes;
}

bool UIRegistry::isHoldingPlay() const { return std::ranges::any_of(entries_, &Entry::holdsPlay); }
