#pragma once

#include "engine/host/Host.h"

#include <jni.h>

namespace jni {

/// Calls static methods of the app's Java classes, from any thread.
class JniHost : public engine::HostBridge {
public:
    explicit JniHost(JavaVM* machine) : machine_(machine) {}

    /// Finds a class and keeps it until the process ends; null if the app has none.
    /// Only works while the library is being loaded: later, and on other threads, Java only finds the system's classes.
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

// Texts are passed as UTF-16: Java's own "UTF-8" is a different encoding, and rejects emoji.
std::string fromJava(JNIEnv* java, jstring text);  ///< null is ""
jstring toJava(JNIEnv* java, std::string_view text);

bool clearException(JNIEnv* java);  ///< and writes it to the system's log; true if there was one
bool isMissing(JNIEnv* java);       ///< whether Java's last lookup failed; clears the exception that says so

}  // namespace jni
