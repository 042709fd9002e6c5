#pragma once

#include <compare>
#include <cstddef>
#include <optional>
#include <string_view>

namespace engine {

/// The place for an argument in a pattern of format(): "%d", "%.1f", or "%2$s" if a language needs another order.
struct Placeholder {
    std::size_t argument = 0;  ///< from 0
    char type = 0;
    bool left = false;
    bool plus = false;
    bool zeros = false;
    int width = 0;
    int precision = -1;

    auto operator<=>(const Placeholder&) const = default;
};

/// Splits such a pattern into placeholders, double and single percent signs, and the words between them.
class PatternReader {
public:
    struct Piece {
        std::string_view text;  ///< as written
        std::optional<Placeholder> placeholder;
    };

    explicit PatternReader(std::string_view pattern) : rest_(pattern) {}
    std::optional<Piece> next();  ///< nothing at the end

private:
    std::string_view rest_;
    std::size_t argument_ = 0;  // for the next placeholder without a number
};

}  // namespace engine
