#pragma once

#include <atomic>
#include <cstddef>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

class Object;

/// What a weak reference shares with its object: outlives it, and then points to nothing.
struct WeakLink {
    std::atomic<int> references{1};
    Object* object = nullptr;

    void release()
    {
        if (references.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }
};

/// Base of everything whose life is shared. Lives while somebody holds it; what nobody holds
/// is destroyed at the end of the frame. Main thread only.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Readable class name with namespaces: the tag of a request, the name in a log line.
    std::string typeName() const;

    static void sweep();          ///< destroys every object that nobody holds; last step of a frame
    static std::size_t living();  ///< all objects that exist, for leak tests

    void addHolder() { ++holders_; }
    void removeHolder();
    WeakLink* weakLink();  ///< with one reference more for the caller

protected:
    Object();
    virtual ~Object();

    /// Last call before destruction, while the object is still whole.
    virtual void aboutToGo() {}

private:
    struct Lists;
    static Lists& lists();
    void enlist();

    int holders_ = 0;
    bool enlisted_ = false;  // waits for the next sweep to look at it
    bool going_ = false;     // its destructor runs or is about to
    WeakLink* link_ = nullptr;
};

namespace detail {
/// The object behind any pointer, also behind one to an interface that the object implements.
template <class T>
Object* objectOf(T* pointer)
{
    if (!pointer) return nullptr;
    if constexpr (std::is_convertible_v<T*, Object*>)
        return pointer;
    else
        return dynamic_cast<Object*>(pointer);
}
}  // namespace detail

/// A member that keeps an object alive.
template <class T>
class Hold {
public:
    Hold() = default;
    Hold(std::nullptr_t) {}
    Hold(T* pointer) : pointer_(pointer), object_(detail::objectOf(pointer))
    {
        if (object_) object_->addHolder();
    }
    Hold(const Hold& other) : pointer_(other.pointer_), object_(other.object_)
    {
        if (object_) object_->addHolder();
    }
    Hold(Hold&& other) noexcept : pointer_(std::exchange(other.pointer_, nullptr)), object_(std::exchange(other.object_, nullptr)) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Hold(const Hold<U>& other) : Hold(static_cast<T*>(other.get()))
    {
    }
    ~Hold()
    {
        if (object_) object_->removeHolder();
    }

    Hold& operator=(Hold other) noexcept
    {
        std::swap(pointer_, other.pointer_);
        std::swap(object_, other.object_);
        return *this;
    }

    T* get() const { return pointer_; }
    T* operator->() const { return pointer_; }
    T& operator*() const { return *pointer_; }
    operator T*() const { return pointer_; }

private:
    T* pointer_ = nullptr;
    Object* object_ = nullptr;
};

/// A reference that turns null when the object is gone. May be copied and destroyed on any thread,
/// read on the main thread only.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* pointer) : pointer_(pointer)
    {
        if (Object* object = detail::objectOf(pointer))
            link_ = object->weakLink();
        else
            pointer_ = nullptr;
    }
    Weak(const Weak& other) : pointer_(other.pointer_), link_(other.link_)
    {
        if (link_) link_->references.fetch_add(1, std::memory_order_relaxed);
    }
    Weak(Weak&& other) noexcept : pointer_(std::exchange(other.pointer_, nullptr)), link_(std::exchange(other.link_, nullptr)) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Weak(const Weak<U>& other) : Weak(static_cast<T*>(other.get()))
    {
    }
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Weak(const Hold<U>& other) : Weak(static_cast<T*>(other.get()))
    {
    }
    ~Weak()
    {
        if (link_) link_->release();
    }

    Weak& operator=(Weak other) noexcept
    {
        std::swap(pointer_, other.pointer_);
        std::swap(link_, other.link_);
        return *this;
    }

    T* get() const { return link_ && link_->object ? pointer_ : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

    /// Equal when both mean the same object, through whichever base.
    template <class U>
    bool operator==(const Weak<U>& other) const
    {
        return link_ == other.link_;
    }
    bool operator==(std::nullptr_t) const { return get() == nullptr; }

private:
    template <class U>
    friend class Weak;

    T* pointer_ = nullptr;
    WeakLink* link_ = nullptr;
};

/// The body of every create(): a new object that nobody holds yet, or null when its init refuses.
template <class T, class... Arguments>
T* make(Arguments&&... arguments)
{
    T* object = new T;
    return object->init(std::forward<Arguments>(arguments)...) ? object : nullptr;
}

}  // namespace engine
