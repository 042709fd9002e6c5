#pragma once

#include "engine/core/Callback.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// An argument of a call to the host.
using HostArgument = std::variant<std::string, int, bool>;
using HostArguments = std::vector<HostArgument>;

/// Passes calls to the phone: to its Java classes, or to plain functions.
class HostBridge {
public:
    virtual ~HostBridge() = default;
    enum class Returns { Nothing, Text, Integer };
    using Result = std::variant<std::monostate, std::string, int>;
    virtual Result call(std::string_view type, std::string_view method, Returns returns, const HostArguments& arguments) = 0;
    virtual void openAddress(const std::string& address) = 0;
};

/// Calls to the phone. If a class or method is missing or throws, the result is nothing, "" or 0.
class Host {
public:
    // The phone's classes.
    static constexpr std::string_view Device = "device", Activity = "activity", Alert = "alert", Billing = "billing", Ads1 = "ads 1",
                                      Ads2 = "ads 2", Review = "review";

    template <class... A>
    static void call(std::string_view type, std::string_view method, A&&... arguments)
    {
        current().call(type, method, HostBridge::Returns::Nothing, {HostArgument(argument(arguments))...});
    }
    template <class... A>
    static std::string text(std::string_view type, std::string_view method, A&&... arguments)
    {
        const auto result = current().call(type, method, HostBridge::Returns::Text, {HostArgument(argument(arguments))...});
        const auto* text = std::get_if<std::string>(&result);
        return text ? *text : std::string();
    }
    template <class... A>
    static int integer(std::string_view type, std::string_view method, A&&... arguments)
    {
        const auto result = current().call(type, method, HostBridge::Returns::Integer, {HostArgument(argument(arguments))...});
        const auto* number = std::get_if<int>(&result);
        return number ? *number : 0;
    }

    static void openAddress(const std::string& address);  ///< a web, store or "mailto:" address; returns at once
    static std::string abi();                             ///< the processor: "arm64-v8a", "x86_64"
    static void publish(std::string text);                ///< a text that the phone can read at any time, from any thread
    static std::string published();

    static void use(std::unique_ptr<HostBridge> bridge);
    static HostBridge& current();

private:
    static std::string argument(const char* text) { return text ? text : ""; }
    static std::string argument(std::string_view text) { return std::string(text); }
    static std::string argument(const std::string& text) { return text; }
    static int argument(int number) { return number; }
    static bool argument(bool flag) { return flag; }
};

/// A table of functions that replaces a phone. Tests can replace single ones.
class LocalHost : public HostBridge {
public:
    using Function = Callback<Result(const HostArguments&)>;

    void set(std::string_view type, std::string_view method, Function function);
    Callback<void(const std::string&)> onAddress;

    Result call(std::string_view type, std::string_view method, Returns returns, const HostArguments& arguments) override;
    void openAddress(const std::string& address) override;

private:
    std::map<std::string, Function, std::less<>> functions_;
};

}  // namespace engine
