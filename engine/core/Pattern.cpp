/*
 * Cuts a pattern into pieces from front to back. Joined together, the texts of the pieces give the
 * whole pattern again, because a percent sign that begins no valid placeholder becomes a piece of
 * its own. The pieces are views, so the pattern's characters must outlive them.
 */
#include "engine/core/Pattern.h"

#include <algorithm>

namespace engine {

namespace {

bool isDigit(char c) { return c >= '0' && c <= '9'; }

/// Reads a number; false if it is above the limit.
bool readNumber(std::string_view text, std::size_t& place, int limit, int& number)
{
    // Without digits the number is 0 and the result still true. The limit is checked after each
    // digit, so long numbers can't overflow.
    for (number = 0; place < text.size() && isDigit(text[place]); ++place) {
        number = number * 10 + text[place] - '0';
        if (number > limit) return false;
    }
    return true;
}

/// Reads the placeholder that begins with the text's %, and returns its length; 0 if there is none.
std::size_t readPlaceholder(std::string_view text, std::size_t& nextArgument, Placeholder& result)
{
    // Only one digit is accepted here, so numbered arguments go from 1 to 9.
    const bool isNumbered = text.size() > 3 && text[1] > '0' && isDigit(text[1]) && text[2] == '$';
    std::size_t i = isNumbered ? 3 : 1;
    for (; i < text.size(); ++i) {
        if (text[i] == '-')
            result.left = true;
        else if (text[i] == '+')
            result.plus = true;
        else if (text[i] == '0')
            result.zeros = true;
        else
            break;
    }
    if (!readNumber(text, i, 99, result.width)) return 0;
    // Without a dot the precision stays -1; a dot without digits, as in "%.f", makes it 0.
    if (i < text.size() && text[i] == '.' && !readNumber(text, ++i, 30, result.precision)) return 0;
    while (i < text.size() && std::string_view("hlLqjzt").find(text[i]) != std::string_view::npos) ++i;
    if (i == text.size() || std::string_view("diuxXcfegs").find(text[i]) == std::string_view::npos) return 0;
    result.type = text[i];
    // "%2$s" gives '2' - '1' = 1 and leaves the counter for unnumbered placeholders alone.
    result.argument = isNumbered ? std::size_t(text[1] - '1') : nextArgument++;
    return i + 1;
}

}  // namespace

std::optional<PatternReader::Piece> PatternReader::next()
{
    if (rest_.empty()) return {};
    Piece piece;
    // Without a percent sign, find() returns npos and the whole rest is taken. Length 0 means that
    // the rest begins with one.
    std::size_t length = std::min(rest_.find('%'), rest_.size());
    if (length == 0) {
        Placeholder found;
        if (rest_.starts_with("%%"))
            length = 2;
        else if ((length = readPlaceholder(rest_, argument_, found)))
            piece.placeholder = found;
        else
            length = 1;
    }
    piece.text = rest_.substr(0, length);
    rest_.remove_prefix(length);
    return piece;
}

}  // namespace engine
