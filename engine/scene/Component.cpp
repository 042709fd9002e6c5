#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/NodeExtras.h"

namespace engine {

Component::~Component() { stopUpdates(); }

void Component::startUpdates()
{
    if (!std::exchange(updating_, true)) frame::startUpdates(nullptr, this);
}

void Component::stopUpdates()
{
    if (std::exchange(updating_, false)) frame::stopUpdates(nullptr, this);
}

bool Node::addComponent(Component* component)
{
    if (!component) return false;
    for (const Node* node = this; node; node = node->parent_) {
        if (node->stripping_) return false;
    }
    if (component->name_.empty() || component->owner_ || getComponent(component->name_)) {
        log::warn("component %s is refused: its name \"%s\" is empty or taken, or it has an owner", component->typeName(),
                  component->name_);
        return false;
    }
    component->owner_ = this;
    extras().components.emplace_back(component);
    component->onAdd();
    return true;
}

bool Node::removeComponent(Component* component)
{
    if (!component || component->owner_ != this || component->removing_) return false;
    component->removing_ = true;
    component->onRemove();
    component->stopUpdates();
    component->removing_ = false;
    component->owner_ = nullptr;
    std::erase_if(extras_->components, [component](const Hold<Component>& one) { return one == component; });
    return true;
}

bool Node::removeComponent(std::string_view name) { return removeComponent(getComponent(name)); }

Component* Node::getComponent(std::string_view name) const
{
    if (!extras_) return nullptr;
    for (Component* component : extras_->components) {
        if (component->name_ == name) return component;
    }
    return nullptr;
}

}  // namespace engine
