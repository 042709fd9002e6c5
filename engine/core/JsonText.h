/*
 * Holds a piece of JSON as its finished text, so nested objects and lists are built from the
 * inside out by joining strings. The implicit constructors let numbers, enums and words stand
 * directly in the braces.
 */
#pragma once

#include "engine/core/Format.h"

#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine::json {

/// Builds JSON to send: object({{"Id", id}, {"Heroes", list({1, 2})}}). It converts to a text.
class Part {
public:
    template <class T, class = std::enable_if_t<std::is_arithmetic_v<T> || std::is_enum_v<T>>>
    Part(T number)
    {
        // A bool is arithmetic too, so without its own branch it would be written as 1 or 0.
        if constexpr (std::is_same_v<T, bool>)
            text_ = number ? "true" : "false";
        else if constexpr (std::is_floating_point_v<T>)
            text_ = toText(number);
        else
            text_ = toText(std::int64_t(number));
    }
    Part(std::string_view words);  ///< in quotes
    Part(const std::string& words) : Part(std::string_view(words)) {}
    Part(const char* words) : Part(std::string_view(words)) {}

    operator const std::string&() const { return text_; }

private:
    friend Part object(const std::vector<std::pair<std::string, Part>>& members);
    friend Part list(const std::vector<Part>& items);

    // Leaves an empty text, which isn't JSON yet. object() and list() fill it before they return.
    Part() = default;

    std::string text_;
};

using Member = std::pair<std::string, Part>;

Part object(const std::vector<Member>& members);  ///< keeps their order
Part list(const std::vector<Part>& items);

}  // namespace engine::json
