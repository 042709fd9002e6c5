#pragma once

#include "engine/scene/Timing.h"
#include "jni/JniHost.h"

#include <string>
#include <type_traits>

namespace jni {

/// A native method of one of the phone's classes, static or not.
struct Native {
    std::string_view type;
    const char* name;
    std::string signature;
    void* entry;
};

/// How a C++ type is passed to and from Java.
template <class T>
struct Java;

template <>
struct Java<void> {
    using Type = void;
    static constexpr const char* kSignature = "V";
};

template <>
struct Java<int> {
    using Type = jint;
    static constexpr const char* kSignature = "I";
    static int from(JNIEnv*, jint number) { return number; }
    static jint to(JNIEnv*, int number) { return number; }
};

template <>
struct Java<bool> {
    using Type = jboolean;
    static constexpr const char* kSignature = "Z";
    static bool from(JNIEnv*, jboolean flag) { return flag; }
    static jboolean to(JNIEnv*, bool flag) { return flag; }
};

template <>
struct Java<std::string> {
    using Type = jstring;
    static constexpr const char* kSignature = "Ljava/lang/String;";
    static std::string from(JNIEnv* java, jstring text) { return fromJava(java, text); }
    static jstring to(JNIEnv* java, const std::string& text) { return toJava(java, text); }
};

template <>
struct Java<std::string_view> : Java<std::string> {};

template <class T>
using JavaOf = Java<std::decay_t<T>>;

/// The entry points through which Java can call a plain function.
template <auto function, class = decltype(function)>
struct Entry;

template <auto function, class R, class... A>
struct Entry<function, R (*)(A...)> {
    static std::string signature() { return (std::string("(") + ... + JavaOf<A>::kSignature) + ")" + JavaOf<R>::kSignature; }

    static typename JavaOf<R>::Type call([[maybe_unused]] JNIEnv* java, jobject, typename JavaOf<A>::Type... arguments)
    {
        if constexpr (std::is_void_v<R>)
            function(JavaOf<A>::from(java, arguments)...);
        else
            return JavaOf<R>::to(java, function(JavaOf<A>::from(java, arguments)...));
    }

    static void post([[maybe_unused]] JNIEnv* java, jobject, typename JavaOf<A>::Type... arguments)
    {
        engine::post([... values = JavaOf<A>::from(java, arguments)] { function(values...); });
    }
};

/// Runs the function in the game's next frame, no matter on which thread the phone calls it. Its parameters determine the signature.
template <auto function>
Native posted(std::string_view type, const char* name)
{
    return {type, name, Entry<function>::signature(), reinterpret_cast<void*>(&Entry<function>::post)};
}

/// Runs it at once, on the phone's thread. Only for functions that run the game or are safe on any thread.
template <auto function>
Native direct(std::string_view type, const char* name)
{
    return {type, name, Entry<function>::signature(), reinterpret_cast<void*>(&Entry<function>::call)};
}

}  // namespace jni
