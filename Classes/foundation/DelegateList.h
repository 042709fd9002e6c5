#pragma once

#include <memory>
#include <vector>

/// The base of the delegates in a DelegateList. When one is destroyed, it is removed from all lists.
class Delegate {
public:
    Delegate();
    Delegate(const Delegate&) = delete;
    Delegate& operator=(const Delegate&) = delete;

    std::weak_ptr<void> getLife() const { return life_; }

protected:
    ~Delegate() = default;

private:
    std::shared_ptr<void> life_;
};

/// The part of a DelegateList that doesn't depend on the type of its delegates.
class AnyDelegates {
public:
    struct Link;
    using Turn = std::weak_ptr<Link>;

    void add(void* delegate, std::weak_ptr<void> life);
    void remove(const void* delegate);
    void clear();

    std::vector<Turn> getTurns() const;
    static void* whoseIs(const Turn& turn);  ///< null if it has left the list

private:
    std::vector<std::shared_ptr<Link>> links_;
};

/// Delegates in the order in which they were added, each only once.
template <class T>
class DelegateList {
public:
    void add(T* delegate)
    {
        if (delegate) all_.add(delegate, delegate->getLife());
    }

    void remove(const T* delegate) { all_.remove(delegate); }
    void clear() { all_.clear(); }

    /// A delegate may change the list or destroy its owner: delegates that have left before their turn aren't told, and neither are new
    /// ones.
    template <class Tell>
    void tell(Tell tell) const
    {
        for (const auto& turn : all_.getTurns()) {
            if (void* delegate = AnyDelegates::whoseIs(turn)) tell(*static_cast<T*>(delegate));
        }
    }

private:
    AnyDelegates all_;
};
