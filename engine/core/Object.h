#pragma once

#include <atomic>
#include <cstddef>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

class Object;

/// Shared by an object and its weak references. It outlives the object, and then points to nothing.
struct WeakLink {
    std::atomic<int> references{1};
    Object* object = nullptr;

    void release()
    {
        if (references.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
    }
};

/// Base of all objects with shared ownership. An object lives as long as something holds it. Objects that nothing
/// holds are destroyed at the end of the frame. Only for the main thread.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    /// Readable class name with namespaces: the tag of a request, the name in a log line.
    std::string typeName() const;

    static void sweep();          ///< destroys all objects that nothing holds; last step of a frame
    static std::size_t living();  ///< number of existing objects, for leak tests

    void addHolder() { ++holders_; }
    void removeHolder();
    WeakLink* weakLink();  ///< with an additional reference for the caller

protected:
    Object();
    virtual ~Object();

    /// The last call before destruction, while the object is still complete.
    virtual void aboutToGo() {}

private:
    struct Lists;
    static Lists& lists();
    void enlist();

    int holders_ = 0;
    bool enlisted_ = false;  // the next sweep will check it
    bool going_ = false;     // its destructor is running or about to run
    WeakLink* link_ = nullptr;
};

namespace detail {
/// The object for any pointer, including a pointer to an interface of the object.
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

/// A reference that becomes null when the object is destroyed. It can be copied and destroyed on any thread,
/// but only read on the main thread.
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

    /// Equal if both refer to the same object, even through different base classes.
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

/// The body of every create(). Returns a new object that nothing holds yet, or null if its init() fails.
template <class T, class... Arguments>
T* make(Arguments&&... arguments)
{
    T* object = new T;
    return object->init(std::forward<Arguments>(arguments)...) ? object : nullptr;
}

}  // namespace engine
