#pragma once

#include "engine/core/Format.h"

#include <string>
#include <string_view>

// Texts of the current language by key (FinderLocaleManager.cpp); a missing text shows its key. With arguments, the text is a pattern:
// text("data_0022_02", zone).
std::string text(std::string_view key);          ///< of the interface
std::string dbText(std::string_view key);        ///< names of heroes, items and everything else in the content
std::string descriptText(std::string_view key);  ///< their descriptions

template <class First, class... A>
std::string text(std::string_view key, const First& first, const A&... more)
{
    return engine::format(text(key), first, more...);
}
template <class First, class... A>
std::string dbText(std::string_view key, const First& first, const A&... more)
{
    return engine::format(dbText(key), first, more...);
}
template <class First, class... A>
std::string descriptText(std::string_view key, const First& first, const A&... more)
{
    return engine::format(descriptText(key), first, more...);
}
