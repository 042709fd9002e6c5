#pragma once

#include <memory>
#include <vector>

/// Base of whatever stands in a DelegateList. Its end takes it out of them all.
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

/// What a DelegateList does, whatever the type of its delegates.
class AnyDelegates {
public:
    struct Link;
    using Turn = std::weak_ptr<Link>;

    void add(void* delegate, std::weak_ptr<void> life);
    void remove(const void* delegate);
    void clear();

    std::vector<Turn> getTurns() const;
    static void* whoseIs(const Turn& turn);  ///< null for one that has left

private:
    std::vector<std::shared_ptr<Link>> links_;
};

/// Delegates in the order in which they came, each once.
template <class T>
class DelegateList {
public:
    void add(T* delegate)
    {
        if (delegate) all_.add(delegate, delegate->getLife());
    }

    void remove(const T* delegate) { all_.remove(delegate); }
    void clear() { all_.clear(); }

    /// A delegate may change the list or end its owner: those that have left by their turn hear nothing, nor do new ones.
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
