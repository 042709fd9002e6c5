#pragma once

#include <algorithm>
#include <memory>
#include <vector>

/// Base of whatever stands in a DelegateList. Its end takes it out of them all.
class Delegate {
public:
    Delegate() = default;
    Delegate(const Delegate&) = delete;
    Delegate& operator=(const Delegate&) = delete;

    std::weak_ptr<void> getLife() const { return life_; }

protected:
    ~Delegate() = default;

private:
    std::shared_ptr<void> life_ = std::make_shared<char>();
};

/// Delegates in the order in which they came, each once.
template <class T>
class DelegateList {
public:
    void add(T* delegate)
    {
        std::erase_if(links_, [](const auto& link) { return link->life.expired(); });
        if (!delegate || std::ranges::find(links_, delegate, &Link::delegate) != links_.end()) return;
        links_.push_back(std::make_shared<Link>(Link{delegate, delegate->getLife()}));
    }

    void remove(const T* delegate)
    {
        std::erase_if(links_, [&](const auto& link) { return link->delegate == delegate; });
    }

    void clear() { links_.clear(); }

    /// A delegate may change the list or end its owner: those that have left by their turn hear nothing, nor do new ones.
    template <class Tell>
    void tell(Tell tell) const
    {
        const std::vector<std::weak_ptr<Link>> round(links_.begin(), links_.end());
        for (const auto& turn : round) {
            const auto link = turn.lock();
            if (link && !link->life.expired()) tell(*link->delegate);
        }
    }

private:
    struct Link {
        T* delegate;
        std::weak_ptr<void> life;
    };

    std::vector<std::shared_ptr<Link>> links_;
};
