#pragma once

#include "engine/core/Object.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// The data of an event, a report or a node: nothing, a number, a text or a pointer that it doesn't own.
class Payload {
public:
    Payload() = default;
    Payload(std::nullptr_t) {}
    template <class T, class = std::enable_if_t<std::is_integral_v<T> || std::is_enum_v<T>>>
    Payload(T number) : kind_(Kind::Number), number_(static_cast<std::int64_t>(number))
    {
    }
    Payload(const char* text) : kind_(Kind::Text), text_(text ? text : "") {}
    Payload(std::string_view text) : kind_(Kind::Text), text_(text) {}
    Payload(const std::string& text) : kind_(Kind::Text), text_(text) {}
    template <class T, class = std::enable_if_t<std::is_class_v<T>>>
    Payload(T* pointer)
    {
        if (!pointer) return;
        using Plain = std::remove_const_t<T>;
        auto* plain = const_cast<Plain*>(pointer);
        kind_ = Kind::Pointer;
        pointer_ = plain;
        type_ = &typeMark<Plain>;
        if constexpr (std::is_convertible_v<Plain*, Object*>) object_ = plain;
    }
    template <class T>
    Payload(const Hold<T>& held) : Payload(held.get())
    {
    }

    /// The pointer if it was stored as a T, otherwise null. For engine objects, T can be any base or derived class.
    template <class T>
    T* as() const
    {
        using Plain = std::remove_const_t<T>;
        if (object_) return dynamic_cast<T*>(object_);
        return type_ == &typeMark<Plain> ? static_cast<T*>(pointer_) : nullptr;
    }
    std::int64_t number() const { return number_; }    ///< 0 if it isn't a number
    const std::string& text() const { return text_; }  ///< empty if it isn't a text

    bool isNumber() const { return kind_ == Kind::Number; }
    bool isText() const { return kind_ == Kind::Text; }

    /// False for nothing and for the number 0, because senders use both with the same meaning.
    explicit operator bool() const { return kind_ != Kind::Nothing && !(kind_ == Kind::Number && number_ == 0); }

private:
    enum class Kind { Nothing, Number, Text, Pointer };
    template <class T>
    static inline char typeMark = 0;

    Kind kind_ = Kind::Nothing;
    std::int64_t number_ = 0;
    std::string text_;
    void* pointer_ = nullptr;
    const char* type_ = nullptr;
    Object* object_ = nullptr;
};

}  // namespace engine
