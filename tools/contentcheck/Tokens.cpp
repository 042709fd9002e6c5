#include "tools/contentcheck/Tokens.h"

#include <algorithm>
#include <cctype>

namespace {

bool isInWord(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// The length up to and including the end mark; the whole rest if there is none.
std::size_t lengthUpTo(std::string_view rest, std::string_view end, std::size_t from)
{
    const std::size_t found = rest.find(end, from);
    return found == rest.npos ? rest.size() : found + end.size();
}

std::size_t quotedLength(std::string_view rest)
{
    std::size_t at = 1;
    while (at < rest.size() && rest[at] != rest[0] && rest[at] != '\n') at += rest[at] == '\\' ? 2 : 1;
    return std::min(at + 1, rest.size());
}

void addText(std::vector<Token>& tokens, std::string_view text, int line)
{
    if (tokens.empty() || tokens.back().kind != Token::Kind::Text) tokens.push_back({Token::Kind::Text, {}, line});
    tokens.back().value += text;
}

/// Returns the length of what it has read.
std::size_t readOne(std::string_view rest, int line, std::vector<Token>& tokens)
{
    if (rest.starts_with("//") || rest.starts_with("#include")) return lengthUpTo(rest, "\n", 0);
    if (rest.starts_with("/*")) return lengthUpTo(rest, "*/", 2);
    if (rest[0] == '\'') return quotedLength(rest);
    if (rest[0] == '"') {
        const std::size_t length = quotedLength(rest);
        addText(tokens, rest.substr(1, length - 2), line);
        return length;
    }
    if (rest.starts_with("R\"")) {
        const std::size_t begin = lengthUpTo(rest, "(", 2);
        const std::string end = ")" + std::string(rest.substr(2, begin - 3)) + '"';
        const std::size_t length = lengthUpTo(rest, end, begin);
        addText(tokens, rest.substr(begin, length - begin - end.size()), line);
        return length;
    }
    if (isInWord(rest[0])) {
        const bool isNumber = std::isdigit(static_cast<unsigned char>(rest[0]));
        const auto end = std::ranges::find_if_not(rest, [&](char c) { return isInWord(c) || (isNumber && (c == '\'' || c == '.')); });
        tokens.push_back({isNumber ? Token::Kind::Number : Token::Kind::Word, {rest.begin(), end}, line});
        return tokens.back().value.size();
    }
    if (!std::isspace(static_cast<unsigned char>(rest[0]))) tokens.push_back({Token::Kind::Sign, {rest[0]}, line});
    return 1;
}

}  // namespace

std::vector<Token> tokensOf(std::string_view source)
{
    std::vector<Token> tokens;
    for (int line = 1; !source.empty();) {
        const std::size_t length = readOne(source, line, tokens);
        line += int(std::ranges::count(source.substr(0, length), '\n'));
        source.remove_prefix(length);
    }
    return tokens;
}
