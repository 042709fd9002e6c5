/*
 * Looks up a node's component by name and, unless findOnly is set, creates a missing one through
 * the class registry, whose code for components is instantiated here.
 */
#include "foundation/FindComponent.h"

#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "foundation/ComponentDelegates.h"

using namespace engine;

template class ClassRegistry<Component>;

Component* FindComponent::find(Node* node, std::string_view name, bool findOnly, const Payload& creator)
{
    if (!node) return nullptr;
    if (auto* component = node->getComponent(name)) return component;
    return findOnly ? nullptr : create(node, name, creator);
}

Component* FindComponent::create(Node* node, std::string_view name, const Payload& creator)
{
    auto* component = node ? ClassRegistry<Component>::create(name) : nullptr;
    if (!component) return nullptr;
    if (auto* reporting = dynamic_cast<ReportsToCreator*>(component)) reporting->setCreator(creator);
    // Set to the requested name, so that the next find() gets this component instead of creating a
    // second one.
    component->setName(name);
    return node->addComponent(component) ? component : nullptr;
}
