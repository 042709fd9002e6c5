/*
 * Sends calls to one bridge for the whole process, and keeps a published text behind a mutex for
 * readers on other threads. The bridge itself has no lock: replacing it destroys the former one,
 * so no call may be running then.
 */
#include "engine/host/Host.h"

#include <mutex>

namespace engine {
namespace {

std::unique_ptr<HostBridge>& bridge()
{
    static std::unique_ptr<HostBridge> bridge;
    return bridge;
}

struct Published {
    std::mutex mutex;
    std::string text;
};

Published& publishedText()
{
    static Published published;
    return published;
}

std::string keyOf(std::string_view type, std::string_view method) { return std::string(type).append(".").append(method); }

}  // namespace

void Host::openAddress(const std::string& address) { current().openAddress(address); }

std::string Host::abi()
{
#if defined(__aarch64__)
    return "arm64-v8a";
#elif defined(__arm__)
    return "armeabi-v7a";
#elif defined(__x86_64__)
    return "x86_64";
#else
    return "x86";
#endif
}

void Host::publish(std::string text)
{
    const std::lock_guard lock(publishedText().mutex);
    publishedText().text = std::move(text);
}

std::string Host::published()
{
    // The copy is made before the lock is released, so a reader never sees a half-replaced text.
    const std::lock_guard lock(publishedText().mutex);
    return publishedText().text;
}

void Host::use(std::unique_ptr<HostBridge> next) { bridge() = std::move(next); }

HostBridge& Host::current()
{
    // Until a bridge is set, an empty local one answers.
    if (!bridge()) bridge() = std::make_unique<LocalHost>();
    return *bridge();
}

void LocalHost::set(std::string_view type, std::string_view method, Function function)
{
    functions_[keyOf(type, method)] = std::move(function);
}

LocalHost::Result LocalHost::call(std::string_view type, std::string_view method, Returns, const HostArguments& arguments)
{
    const auto found = functions_.find(keyOf(type, method));
    // A function that wasn't set gives an empty result, which Host::text() turns into "" and
    // Host::integer() into 0.
    return found == functions_.end() ? Result() : found->second(arguments);
}

void LocalHost::openAddress(const std::string& address) { onAddress(address); }

}  // namespace engine
