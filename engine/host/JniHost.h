#pragma once

#include "engine/host/Host.h"

#include <jni.h>

namespace engine {

/// Carries calls to static methods of the phone's Java classes, from any thread.
class JniHost : public HostBridge {
public:
    explicit JniHost(JavaVM* machine) : machine_(machine) {}

    /// Finds a class and keeps it for the life of the process; null when the phone has none.
    /// Only works while the library loads: later, and on other threads, Java looks among the system's classes only.
    jclass keepClass(std::string_view type, const char* path);

    Result call(std::string_view type, std::string_view method, Returns returns, const HostArguments& arguments) override;
    void openAddress(const std::string& address) override;

private:
    JNIEnv* environment() const;

    JavaVM* machine_;
    std::map<std::string, jclass, std::less<>> classes_;
};

// Texts cross as UTF-16: Java's own "UTF-8" is another encoding, and refuses an emoji.
std::string fromJava(JNIEnv* java, jstring text);  ///< null is ""
jstring toJava(JNIEnv* java, std::string_view text);

bool clearException(JNIEnv* java);  ///< whether there was one

}  // namespace engine
