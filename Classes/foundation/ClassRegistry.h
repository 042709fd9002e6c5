#pragma once

#include "engine/core/Log.h"

#include <cstdint>
#include <string_view>
#include <unordered_map>

/// At build time for the names in the code, at run time for the name asked for.
constexpr std::uint32_t hashClassName(std::string_view name)
{
    std::uint32_t hash = 5381;
    for (auto letter = name.rbegin(); letter != name.rend(); ++letter)
        hash = hash * 33 ^ std::uint32_t(std::int32_t(static_cast<signed char>(*letter)));
    return hash;
}

/// The classes below one base that can be made from their names. Each adds itself when the program starts.
template <class Base>
class ClassRegistry {
public:
    using Create = Base* (*)();

    static void add(std::string_view name, Create create);
    static Base* create(std::string_view name);  ///< null, and a warning, for a name that has no class

private:
    static std::unordered_map<std::uint32_t, Create>& classes();
};

// Outside the class, so that `extern template` spares the hundreds of files that add a class from compiling them.

template <class Base>
void ClassRegistry<Base>::add(std::string_view name, Create create)
{
    if (!classes().emplace(hashClassName(name), create).second) engine::log::fatal("two classes answer to the name %s", name);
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
