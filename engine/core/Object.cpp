#include "engine/core/Object.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <typeinfo>
#include <vector>

namespace engine {

/// The objects for the next sweep: those that have lost their last holder or never had one.
struct Object::Lists {
    std::vector<Object*> waiting;
    std::vector<Object*> born;  // created during a sweep, for the next one
    std::size_t living = 0;
    bool sweeping = false;
};

// Never destroyed, because singletons release their objects while the process exits.
Object::Lists& Object::lists()
{
    static Lists& lists = *new Lists;
    return lists;
}

Object::Object()
{
    auto& all = lists();
    ++all.living;
    enlisted_ = true;
    (all.sweeping ? all.born : all.waiting).push_back(this);
}

Object::~Object()
{
    auto& all = lists();
    --all.living;
    if (!going_) {
        // Not destroyed by a sweep: the constructor of a derived class has thrown.
        std::erase(all.waiting, this);
        std::erase(all.born, this);
    }
    if (link_) {
        link_->object = nullptr;
        link_->release();
    }
}

std::string Object::typeName() const
{
    int status = 0;
    char* readable = abi::__cxa_demangle(typeid(*this).name(), nullptr, nullptr, &status);
    std::string name = readable ? readable : typeid(*this).name();
    std::free(readable);
    return name;
}

std::size_t Object::living() { return lists().living; }

void Object::removeHolder()
{
    if (--holders_ == 0) enlist();
}

void Object::enlist()
{
    if (enlisted_ || going_) return;
    enlisted_ = true;
    lists().waiting.push_back(this);
}

WeakLink* Object::weakLink()
{
    if (!link_) {
        link_ = new WeakLink;
        link_->object = going_ ? nullptr : this;
    }
    link_->references.fetch_add(1, std::memory_order_relaxed);
    return link_;
}

void Object::sweep()
{
    auto& all = lists();
    if (all.sweeping) return;
    all.sweeping = true;
    // The list grows during the loop: objects released by a destructor are destroyed in the same sweep, without recursion.
    for (std::size_t i = 0; i < all.waiting.size(); ++i) {
        Object* object = all.waiting[i];
        if (object->holders_ == 0) object->aboutToGo();
        object->enlisted_ = false;
        if (object->holders_ > 0) continue;
        object->going_ = true;
        if (object->link_) object->link_->object = nullptr;
        delete object;
    }
    all.waiting.clear();
    all.waiting.swap(all.born);
    all.sweeping = false;
}

}  // namespace engine
