#include "tools/contentcheck/Needs.h"

#include "tools/contentcheck/Tokens.h"

#include <map>
#include <regex>
#include <span>

namespace {

using Kind = Need::Kind;
using Tokens = std::span<const Token>;

const std::map<std::string, Kind> kEndings = {
    {".csb", Kind::Layout}, {".png", Kind::Picture}, {".jpg", Kind::Picture}, {".skel", Kind::Skeleton}, {".plist", Kind::File},
    {".json", Kind::File},  {".lua", Kind::File},    {".fnt", Kind::File},    {".vsh", Kind::File},      {".fsh", Kind::File},
    {".ogg", Kind::File},   {".mp3", Kind::File},    {".wav", Kind::File},    {".ttf", Kind::Font},      {".otf", Kind::Font},
};

// The functions whose first argument is a key, each with its string table.
const std::map<std::string, std::string> kTextFunctions = {
    {"text", "direct"}, {"dbText", "db"}, {"descriptText", "descript"}, {"getStringCDN", "noncdn"}};

const std::regex kPath(R"([\w%./-]+)");
const std::regex kTextKey(R"([A-Za-z]+_\d{4}(_[\w%]*|%\w+)?)");
const std::regex kTextColumn(R"((?!EventName$)\w*(Name|Text|TextInfo|Title)|Type)");  // events have names for analytics
const std::regex kKeyInCell(R"([A-Za-z]\w*_\w+)");
const std::regex kTextTable(R"(%s_(\w+)\.json)");
const std::regex kTable(R"(\b(tb|vw)_[\w%]+)");
const std::regex kSoundName(R"(playSound|k\w*Sound)");

bool is(Tokens tokens, std::size_t at, std::string_view value)
{
    return at < tokens.size() && tokens[at].kind != Token::Kind::Text && tokens[at].value == value;
}

/// The string table of the call whose key is this text, or one side of "a ? b : c"; empty for any other text.
std::string textTableAt(Tokens tokens, std::size_t at)
{
    std::smatch table;
    if (at >= 2 && is(tokens, at - 1, ",") && std::regex_match(tokens[at - 2].value, table, kTextTable)) return table[1];
    if (!is(tokens, at - 1, "(") && !is(tokens, at - 1, "?") && !is(tokens, at - 1, ":")) return {};

    int depth = 0;
    while (at-- > 2 && !is(tokens, at, ";") && !is(tokens, at, "{") && !(depth == 0 && is(tokens, at, ","))) {
        if (is(tokens, at, ")")) ++depth;
        if (!is(tokens, at, "(") || depth-- > 0) continue;
        const auto function = kTextFunctions.find(tokens[at - 1].value);
        if (function == kTextFunctions.end()) return {};
        // Other classes also have a text(), and a variable may have that name.
        const Token& before = tokens[at - 2];
        const bool isOther = before.value == "." || before.value == ">" || (before.value == ":" && is(tokens, at - 3, ":")) ||
                             (before.kind == Token::Kind::Word && before.value != "return");
        return function->first == "text" && isOther ? std::string() : function->second;
    }
    return {};
}

/// Nothing if the text doesn't look like a path.
std::optional<Need> fileNamedBy(const std::string& text, int line)
{
    if (!std::regex_match(text, kPath)) return std::nullopt;
    const std::size_t dot = text.rfind('.');
    if (dot == text.npos) {
        if (text.find("spine/") != text.npos) return Need{Kind::Skeleton, text, line};
        return text.starts_with("res/") ? std::optional(Need{Kind::Folder, text, line}) : std::nullopt;
    }
    const auto ending = kEndings.find(text.substr(dot));
    return dot > 0 && ending != kEndings.end() ? std::optional(Need{ending->second, text, line}) : std::nullopt;
}

void addNeedsOfText(Tokens tokens, std::size_t at, std::vector<Need>& needs)
{
    const auto& [kind, text, line] = tokens[at];
    const std::string table = textTableAt(tokens, at);
    if (!text.empty() && (!table.empty() || std::regex_match(text, kTextKey))) {
        const bool goesOn = is(tokens, at + 1, "+") || text.ends_with('_');
        needs.push_back({Kind::Text, goesOn ? text + "%s" : text, line, table});
    }
    if (text.starts_with("BGM.")) needs.push_back({Kind::Music, text, line});
    if (const auto file = fileNamedBy(text, line)) needs.push_back(*file);
    for (std::sregex_iterator found(text.begin(), text.end(), kTable), end; found != end; ++found)
        needs.push_back({Kind::Table, found->str(), line});
}

/// playSound(1001), Sound{1001}, Sound kForge{1301}, kTapSound = 1001.
bool isSoundNumber(Tokens tokens, std::size_t at)
{
    if (at < 2 || !(is(tokens, at - 1, "(") || is(tokens, at - 1, "{") || is(tokens, at - 1, "="))) return false;
    if (is(tokens, at - 2, "Sound")) return !is(tokens, at - 1, "=");  // otherwise it is a member of another list
    return std::regex_match(tokens[at - 2].value, kSoundName) || (is(tokens, at - 3, "Sound") && tokens[at - 2].kind == Token::Kind::Word);
}

}  // namespace

std::optional<Need> needOfCell(const std::string& column, const std::string& cell, int line)
{
    if (cell.starts_with("BGM.")) return Need{Kind::Music, cell, line};
    if (std::regex_match(column, kTextColumn) && std::regex_match(cell, kKeyInCell)) return Need{Kind::Text, cell, line};
    return fileNamedBy(cell, line);
}

std::vector<Need> needsOfCode(std::string_view source)
{
    const std::vector<Token> tokens = tokensOf(source);
    std::vector<Need> needs;
    bool inSoundList = false;
    for (std::size_t at = 0; at < tokens.size(); ++at) {
        const Token& token = tokens[at];
        if (is(tokens, at, "enum")) inSoundList = is(tokens, at + 2, "Sound");
        if (is(tokens, at, ";")) inSoundList = false;
        if (token.kind == Token::Kind::Text) addNeedsOfText(tokens, at, needs);
        if (token.kind == Token::Kind::Number && token.value != "0" && (inSoundList || isSoundNumber(tokens, at)))
            needs.push_back({Kind::Sound, token.value, token.line});
    }
    return needs;
}
