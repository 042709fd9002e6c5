/*
 * Fills printf-like patterns and converts between numbers and text, independently of the locale.
 * formatList takes a pattern piece by piece, and write picks a writer by the placeholder's type;
 * all of them end in pad, which adds the sign and fills up the width. Reading goes through
 * numberIn, which decides where a number may begin, before fromChars converts it.
 */
#include "engine/core/Format.h"

#include "engine/core/FromChars.h"
#include "engine/core/Numbers.h"
#include "engine/core/Pattern.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

namespace {

// With width 6, -42 becomes "   -42", or "-00042" with zeros, since zeros must stand after the
// sign. Left alignment ignores zeros. The width counts bytes and is a minimum, so a longer body is
// not cut.
void pad(std::string& out, const Placeholder& place, std::string_view sign, std::string_view body, bool zeros)
{
    const std::size_t length = sign.size() + body.size();
    // Compared first, because the unsigned subtraction would wrap around for a body longer than
    // the width.
    const std::size_t missing = std::size_t(place.width) > length ? std::size_t(place.width) - length : 0;
    if (!place.left && !zeros) out.append(missing, ' ');
    out += sign;
    if (!place.left && zeros) out.append(missing, '0');
    out += body;
    if (place.left) out.append(missing, ' ');
}

void writeText(std::string& out, const Placeholder& place, std::string_view text)
{
    if (place.precision >= 0 && text.size() > std::size_t(place.precision)) {
        // Never cuts inside a character.
        std::size_t end = std::size_t(place.precision);
        while (end > 0 && (text[end] & 0xC0) == 0x80) --end;
        text = text.substr(0, end);
    }
    pad(out, place, "", text, false);
}

void writeWhole(std::string& out, const Placeholder& place, const FormatArgument& argument)
{
    using Kind = FormatArgument::Kind;
    const std::int64_t whole = argument.kind() == Kind::Real ? clampTo<std::int64_t>(argument.real()) : argument.whole();
    // An unsigned argument stays unsigned even for 'd', so values above the signed range don't
    // turn negative. For the other types a negative number shows its 64-bit pattern: -1 as 'x'
    // gives sixteen f.
    const bool isSigned = (place.type == 'd' || place.type == 'i') && argument.kind() != Kind::Unsigned;
    const bool negative = isSigned && whole < 0;
    // Negated as unsigned, because the smallest 64-bit number has no positive counterpart in the
    // signed type.
    const std::uint64_t size = negative ? 0 - std::uint64_t(whole) : std::uint64_t(whole);

    char digits[32];
    const bool hexadecimal = place.type == 'x' || place.type == 'X';
    char* end = std::to_chars(digits, std::end(digits), size, hexadecimal ? 16 : 10).ptr;
    if (place.type == 'X') std::transform(digits, end, digits, [](char c) { return c >= 'a' ? char(c - 'a' + 'A') : c; });
    std::string body(digits, end);
    // As in printf, the precision is the least number of digits: 7 with precision 3 gives 007, and
    // 0 with precision 0 gives no digits.
    if (place.precision == 0 && size == 0) body.clear();
    if (place.precision > int(body.size())) body.insert(0, std::size_t(place.precision) - body.size(), '0');
    // A given precision switches zero padding off: width 5 and precision 3 turn 7 into two spaces
    // and 007.
    pad(out, place, negative ? "-" : isSigned && place.plus ? "+" : "", body, place.zeros && place.precision < 0);
}

void writeReal(std::string& out, const Placeholder& place, const FormatArgument& argument)
{
    using Kind = FormatArgument::Kind;
    const double number = argument.kind() == Kind::Real     ? argument.real()
                          : argument.kind() == Kind::Signed ? double(argument.whole())
                                                            : double(std::uint64_t(argument.whole()));
    const auto style = place.type == 'f'   ? std::chars_format::fixed
                       : place.type == 'e' ? std::chars_format::scientific
                                           : std::chars_format::general;
    char digits[400];  // the largest number has 309 digits before the point
    char* end = std::to_chars(digits, std::end(digits), std::fabs(number), style, place.precision < 0 ? 6 : place.precision).ptr;
    // The sign comes from signbit and the digits from fabs, so that -0.0 keeps its minus and pad
    // can put zeros after it. Infinity and NaN are padded with spaces.
    pad(out, place,
        std::signbit(number) ? "-"
        : place.plus         ? "+"
                             : "",
        {digits, std::size_t(end - digits)}, place.zeros && std::isfinite(number));
}

/// False if the argument doesn't fit the placeholder.
bool write(std::string& out, const Placeholder& place, const FormatArgument& argument)
{
    using Kind = FormatArgument::Kind;
    // Type 's' takes every kind of argument. Numbers become text first, so precision 2 cuts 12345
    // to 12.
    if (place.type == 's') {
        switch (argument.kind()) {
            case Kind::Text:
                writeText(out, place, argument.text());
                break;
            case Kind::Signed:
                writeText(out, place, toText(argument.whole()));
                break;
            case Kind::Unsigned:
                writeText(out, place, toText(std::uint64_t(argument.whole())));
                break;
            case Kind::Real:
                writeText(out, place, argument.isSingle() ? toText(float(argument.real())) : toText(argument.real()));
                break;
        }
        return true;
    }
    // Has to return before anything is appended, because formatList then adds the placeholder as
    // written.
    if (argument.kind() == Kind::Text) return false;
    if (place.type == 'c') {
        const char letter = char(argument.kind() == Kind::Real ? clampTo<int>(argument.real()) : argument.whole());
        // A zero letter gives an empty body, so no zero byte gets into the result.
        pad(out, place, "", {&letter, letter ? 1u : 0u}, false);
    } else if (place.type == 'f' || place.type == 'e' || place.type == 'g') {
        writeReal(out, place, argument);
    } else {
        writeWhole(out, place, argument);
    }
    return true;
}

/// The text from the number on: after white space, at most one sign, then a digit or a point. Empty if there is no number.
std::string_view numberIn(std::string_view text)
{
    const auto begins = [&](std::size_t at) {
        return at < text.size() && std::string_view("0123456789.").find(text[at]) != std::string_view::npos;
    };
    text.remove_prefix(std::min(text.find_first_not_of(" \t\n\r\f\v"), text.size()));
    // from_chars accepts a minus but no plus, so the plus is dropped and the minus kept. Asking
    // for a digit or point also keeps out "inf" and "nan", and makes "+-5" no number.
    if (text.starts_with('+'))
        text.remove_prefix(1);
    else if (text.starts_with('-') && begins(1))
        return text;
    return begins(0) ? text : std::string_view();
}

template <class T>
T readNumber(std::string_view text)
{
    text = numberIn(text);
    T number = 0;
    return fromChars(text.data(), text.data() + text.size(), number).ec == std::errc() ? number : 0;
}

// Each type gets the shortest digits for its own precision, so 0.1f gives 0.1. From 1e16 on, an
// exponent is used.
template <class T>
std::string realText(T number)
{
    // Plain digits as long as they stay readable: "100000" rather than "1e+05", which would read as the whole number 1.
    const T size = std::fabs(number);
    const bool plain = size == 0 || (size >= T(1e-5) && size < T(1e16));
    char digits[64];
    return {digits, std::to_chars(digits, std::end(digits), number, plain ? std::chars_format::fixed : std::chars_format::scientific).ptr};
}

}  // namespace

std::string formatList(std::string_view pattern, std::span<const FormatArgument> arguments)
{
    std::string out;
    out.reserve(pattern.size() + 16);
    PatternReader reader(pattern);
    while (const auto piece = reader.next()) {
        const auto& place = piece->placeholder;
        const bool isWritten = place && place->argument < arguments.size() && write(out, *place, arguments[place->argument]);
        if (!isWritten) out += piece->text == "%%" ? "%" : piece->text;
    }
    return out;
}

int toInt(std::string_view text) { return readNumber<int>(text); }
std::int64_t toInt64(std::string_view text) { return readNumber<std::int64_t>(text); }
double toDouble(std::string_view text) { return readNumber<double>(text); }

std::string toText(std::int64_t number) { return std::to_string(number); }
std::string toText(std::uint64_t number) { return std::to_string(number); }
std::string toText(double number) { return realText(number); }
std::string toText(float number) { return realText(number); }

std::vector<std::string> split(std::string_view text, std::string_view separators)
{
    std::vector<std::string> pieces;
    if (text.empty() || separators.empty()) return pieces;
    std::size_t place = 0;
    while ((place = text.find_first_not_of(separators, place)) != std::string_view::npos) {
        const std::size_t end = std::min(text.find_first_of(separators, place), text.size());
        pieces.emplace_back(text.substr(place, end - place));
        place = end;
    }
    if (pieces.empty()) pieces.emplace_back(text);  // a text that consists of separators is returned unchanged
    return pieces;
}

std::vector<std::string> fields(std::string_view text, char separator)
{
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(separator), text.size());
        pieces.emplace_back(text.substr(0, end));
        // Steps over the separator too, but not past the end. A separator at the very end leaves
        // nothing to read, so "," gives one empty piece.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

}  // namespace engine
