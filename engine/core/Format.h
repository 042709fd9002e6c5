#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

/// An argument of format(): an integer, a floating-point number or a text.
class FormatArgument {
public:
    template <class T, class = std::enable_if_t<std::is_integral_v<T> || std::is_enum_v<T>>>
    FormatArgument(T number)
        : kind_(std::is_signed_v<T> || std::is_enum_v<T> ? Kind::Signed : Kind::Unsigned), whole_(static_cast<std::int64_t>(number))
    {
    }
    FormatArgument(double number) : kind_(Kind::Real), real_(number) {}
    FormatArgument(float number) : kind_(Kind::Real), single_(true), real_(number) {}
    FormatArgument(const char* text) : kind_(Kind::Text), text_(text ? text : "") {}
    FormatArgument(std::string_view text) : kind_(Kind::Text), text_(text) {}
    FormatArgument(const std::string& text) : kind_(Kind::Text), text_(text) {}

    enum class Kind { Signed, Unsigned, Real, Text };
    Kind kind() const { return kind_; }
    std::int64_t whole() const { return whole_; }
    double real() const { return real_; }
    bool isSingle() const { return single_; }  ///< single precision: fewer digits are shown
    std::string_view text() const { return text_; }

private:
    Kind kind_;
    bool single_ = false;
    std::int64_t whole_ = 0;
    double real_ = 0;
    std::string_view text_;
};

std::string formatList(std::string_view pattern, std::span<const FormatArgument> arguments);

/// Checked formatting for patterns from code, tables and translations alike. A placeholder that does not
/// fit its argument stays in the result as written; nothing reads past the arguments.
/// It is an object, because std::format would be chosen over a function if an argument is a std::string.
inline constexpr struct Formatting {
    template <class... A>
    std::string operator()(std::string_view pattern, const A&... arguments) const
    {
        if constexpr (sizeof...(A) == 0) {
            return formatList(pattern, {});
        } else {
            const FormatArgument list[] = {FormatArgument(arguments)...};
            return formatList(pattern, list);
        }
    }
} format;

/// Reads a number at the beginning of a text, after white space. The rest of the text is ignored.
/// Returns 0 if there is no number or it doesn't fit.
int toInt(std::string_view text);
std::int64_t toInt64(std::string_view text);
double toDouble(std::string_view text);

std::string toText(std::int64_t number);
std::string toText(std::uint64_t number);
std::string toText(double number);  ///< the shortest text that reads back the same
std::string toText(float number);
inline std::string toText(int number) { return toText(std::int64_t(number)); }
inline std::string toText(unsigned number) { return toText(std::uint64_t(number)); }

/// Splits at any of the characters and drops empty pieces: "a,,b" gives a, b.
std::vector<std::string> split(std::string_view text, std::string_view separators);

/// Keeps empty pieces, because positions matter: "a,,b," gives a, "", b.
std::vector<std::string> fields(std::string_view text, char separator);

}  // namespace engine
