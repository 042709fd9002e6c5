#pragma once

#include "engine/host/Host.h"

#include <jni.h>

namespace jni {

/// Carries calls to static methods of the phone's Java classes, from any thread.
class JniHost : public engine::HostBridge {
public:
    explicit JniHost(JavaVM* machine) : machine_(machine) {}

    /// Finds a class and keeps it for the life of the process; null when the phone has none.
    /// Only works while the library loads: later, and on other threads, Java looks among the system's classes only.
    jclass keepClass(std::string_view type, const char* path);

    Result call(std::string_view type, std::string_view method, Returns returns, const engine::HostArguments& arguments) override;
    void openAddress(const std::string& address) override;

private:
    JNIEnv* environment() const;

    JavaVM* machine_;
    struct Class {
        jclass found;
        const char* path;
    };
    std::map<std::string, Class, std::less<>> classes_;
};

// Texts cross as UTF-16: Java's own "UTF-8" is another encoding, and refuses an emoji.
std::string fromJava(JNIEnv* java, jstring text);  ///< null is ""
jstring toJava(JNIEnv* java, std::string_view text);

bool clearException(JNIEnv* java);  ///< describes it in the system's log; whether there was one
bool isMissing(JNIEnv* java);       ///< whether Java has just looked in vain: it says so by an exception, which is cleared

}  // namespace jni
