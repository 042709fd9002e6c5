#pragma once

#include "engine/core/Log.h"

#include <cstdint>
#include <string_view>
#include <unordered_map>

/// Runs at build time for names in the code, and at run time for requested names.
constexpr std::uint32_t hashClassName(std::string_view name)
{
    std::uint32_t hash = 5381;
    for (auto letter = name.rbegin(); letter != name.rend(); ++letter)
        hash = hash * 33 ^ std::uint32_t(std::int32_t(static_cast<signed char>(*letter)));
    return hash;
}

/// The classes with a common base that can be created by name. Each adds itself when the program starts.
template <class Base>
class ClassRegistry {
public:
    using Create = Base* (*)();

    static void add(std::string_view name, Create create);
    static Base* create(std::string_view name);  ///< null, with a warning, for an unknown name

private:
    static std::unordered_map<std::uint32_t, Create>& classes();
};

// Defined outside the class, so that with `extern template`, the hundreds of files that add a class don't have to compile them.

template <class Base>
void ClassRegistry<Base>::add(std::string_view name, Create create)
{
    if (!classes().emplace(hashClassName(name), create).second) engine::log::fatal("two classes are named %s", name);
}

template <class Base>
Base* ClassRegistry<Base>::create(std::string_view name)
{
    if (const auto known = classes().find(hashClassName(name)); known != classes().end()) return known->second();
    engine::log::once("no class is named %s", name);
    return nullptr;
}

template <class Base>
auto ClassRegistry<Base>::classes() -> std::unordered_map<std::uint32_t, Create>&
{
    static std::unordered_map<std::uint32_t, Create> classes;
    return classes;
}
