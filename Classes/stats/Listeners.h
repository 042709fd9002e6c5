#pragma once

#include <algorithm>
#include <memory>
#include <vector>

namespace STAT {

/// Base of whatever stands in a list of Listeners. Its end takes it out of them all.
class Listener {
public:
    Listener() = default;
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    std::weak_ptr<void> getLife() const { return life_; }

protected:
    ~Listener() = default;

private:
    std::shared_ptr<void> life_ = std::make_shared<char>();
};

/// Listeners in the order in which they came, each once.
template <class T>
class Listeners {
public:
    void add(T* listener)
    {
        std::erase_if(links_, [](const auto& link) { return link->life.expired(); });
        if (!listener || std::ranges::find(links_, listener, &Link::listener) != links_.end()) return;
        links_.push_back(std::make_shared<Link>(Link{listener, listener->getLife()}));
    }

    void remove(const T* listener)
    {
        std::erase_if(links_, [&](const auto& link) { return link->listener == listener; });
    }

    void clear() { links_.clear(); }

    /// A listener may change the list or end its owner: those that have left by their turn hear nothing, nor do new ones.
    template <class Tell>
    void tell(Tell tell) const
    {
        const std::vector<std::weak_ptr<Link>> round(links_.begin(), links_.end());
        for (const auto& turn : round) {
            const auto link = turn.lock();
            if (link && !link->life.expired()) tell(*link->listener);
        }
    }

private:
    struct Link {
        T* listener;
        std::weak_ptr<void> life;
    };

    std::vector<std::shared_ptr<Link>> links_;
};

}  // namespace STAT
