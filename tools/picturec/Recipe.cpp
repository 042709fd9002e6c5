/*
 * Turns the lines of a recipe file into Recipe records, one for each picture. readRecipes() splits
 * each line with wordsOf(), keeps the current folders and sheet from line to line, and hands
 * picture lines to addPictures(). That expands the braces in the name, picks each picture's own
 * words and sorts them into text, symbols, tones and flags, or into plain arguments for a drawing.
 * Bad input throws, and readRecipes() adds the file and line number to the message.
 */
#include "tools/picturec/Recipe.h"

#include "tools/common/Output.h"
#include "tools/picturec/Drawing.h"

#include <algorithm>
#include <cstdio>
#include <functional>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>

namespace {

// The common palette: warm browns and gold, and clear colours for grades and elements.
const std::map<std::string, unsigned, std::less<>> kTones = {
    {"dark", 0x3c2818},  {"wood", 0x6d4428},   {"leather", 0x8f5d36}, {"tan", 0xb98a58},    {"paper", 0xe9d5ab}, {"cream", 0xffdbbd},
    {"gold", 0xf7ae1d},  {"bronze", 0xb9713c}, {"silver", 0xb8c2cf},  {"iron", 0x5e6570},   {"gray", 0x8b8178},  {"white", 0xffffff},
    {"black", 0x120b07}, {"red", 0xd3322a},    {"orange", 0xf07c1a},  {"yellow", 0xf6cf4a}, {"green", 0x4caf27}, {"teal", 0x2f9d8f},
    {"blue", 0x2a7fd9},  {"night", 0x27304f},  {"purple", 0x8c43d6},  {"pink", 0xe0709b},   {"sky", 0x8fd0ee},   {"grass", 0x86b84a},
    {"sand", 0xdcb878},  {"snow", 0xe6f0f6},   {"lava", 0xa8321c},
};

// A flag has to be listed here, or addWord() rejects it as unknown.
constexpr std::string_view kFlags[] = {"pressed", "left", "right", "up", "down", "round", "square", "plain", "big", "small", "veiled"};

// Splits 0xRRGGBB into shares from 0 to 1: 0xf7ae1d has red 0xf7, which is 247 / 255 or about
// 0.97.
Tone toneOf(unsigned rgb) { return {(rgb >> 16 & 255) / 255.0, (rgb >> 8 & 255) / 255.0, (rgb & 255) / 255.0}; }

std::optional<Tone> findTone(const std::string& word)
{
    if (word.size() == 7 && word[0] == '#') return toneOf(static_cast<unsigned>(std::stoul(word.substr(1), nullptr, 16)));
    const auto found = kTones.find(word);
    return found != kTones.end() ? std::optional(toneOf(found->second)) : std::nullopt;
}

/// The part of a word for one picture of a family: "red|green|blue" has a different colour for each.
std::string choice(const std::string& word, int place)
{
    // Starting with one empty choice keeps the modulo below from dividing by zero, and a word
    // without a bar comes back whole for every place.
    std::vector<std::string> choices(1);
    for (const char c : word) {
        if (c == '|')
            choices.emplace_back();
        else
            choices.back() += c;
    }
    // Places past the last choice start over: with three choices, place 3 gets the first again. An
    // empty choice is allowed, so "big|" gives the flag to every second picture only.
    return choices[static_cast<std::size_t>(place) % choices.size()];
}

// Sorts a word by its first byte, then by the palette, then by the flags. The cast matters because
// char may be signed, and bytes of non-ASCII symbols would then be negative. An empty word, from
// an empty choice or from "*" in a name without braces, adds nothing.
void addWord(Recipe& recipe, const std::string& word)
{
    if (word.empty()) return;
    if (word[0] == '"')
        recipe.text = word.substr(1);
    else if (static_cast<unsigned char>(word[0]) >= 0x80)
        recipe.symbols.push_back(word);
    else if (const auto tone = findTone(word))
        recipe.tones.push_back(*tone);
    else if (std::ranges::find(kFlags, word) != std::end(kFlags))
        recipe.flags.push_back(word);
    else
        throw std::runtime_error("unknown word " + word);
}

/// "slot_{01..05}.png" means five pictures, "stone_{fire,water}.png" two. Each name comes with the text that replaces the braces.
std::vector<std::pair<std::string, std::string>> namesOf(const std::string& name)
{
    const auto open = name.find('{'), close = name.find('}');
    if (open == std::string::npos || close == std::string::npos) return {{name, ""}};
    const std::string family = name.substr(open + 1, close - open - 1);
    std::vector<std::string> names;
    int first = 0, last = 0;
    if (std::sscanf(family.c_str(), "%d..%d", &first, &last) == 2) {
        // The first number's length sets the padding: in "01..05" the dot is at 2, so 1 becomes
        // "01". In "8..10" it is at 1, and the min() keeps the longer "10" from making the count
        // wrap around.
        const auto digits = family.find('.');
        for (int number = first; number <= last; ++number) {
            const std::string text = std::to_string(number);
            names.push_back(std::string(digits - std::min(digits, text.size()), '0') + text);
        }
    } else {
        std::istringstream parts(family);
        for (std::string part; std::getline(parts, part, ',');) names.push_back(part);
    }
    std::vector<std::pair<std::string, std::string>> whole;
    for (const std::string& each : names) whole.emplace_back(name.substr(0, open) + each + name.substr(close + 1), each);
    return whole;
}

void addPictures(std::vector<Recipe>& recipes, const std::vector<std::string>& words, const std::string& folder, const std::string& sheet)
{
    if (words.size() < 3) throw std::runtime_error("a picture needs name, size and kind");
    Recipe common;
    if (std::sscanf(words[1].c_str(), "%dx%d", &common.width, &common.height) != 2 || common.width < 1 || common.height < 1 ||
        common.width > 4096 || common.height > 4096)
        throw std::runtime_error("the size must look like 64x64");
    common.sheet = sheet;
    common.kind = words[2];
    const bool isDrawing = common.kind == "drawing";
    if (isDrawing && words.size() < 5) throw std::runtime_error("a drawing needs its script and its function");
    int place = 0;
    for (const auto& [name, member] : namesOf(words[0])) {
        Recipe recipe = common;
        recipe.name = folder + name;
        std::string source = words[1] + words[2];
        for (std::size_t i = 3; i < words.size(); ++i) {
            // "*" stands for the text that replaced the braces, so "stone_{fire,water}.png" can
            // pass on "fire" and "water". Other words are chosen by the picture's place in the
            // family.
            const std::string word = words[i] == "*" ? member : choice(words[i], place);
            if (isDrawing)
                recipe.arguments.push_back(word);
            else
                addWord(recipe, word);
            source += ' ' + word;
        }
        // This has to follow the loop, since symbols are known only once the words are sorted. A
        // recipe with symbols depends on the "signs" script, a drawing on the script it names.
        const std::string script = isDrawing ? words[3] : recipe.symbols.empty() ? "" : "signs";
        // The fingerprint is built from the words after choosing, so changing one choice alters it
        // only for the pictures that use that choice. The full name and the script's fingerprint
        // go in too.
        recipe.fingerprint = tools::fingerprint(recipe.name + source, script.empty() ? 0 : fingerprintOfScript(script));
        recipes.push_back(std::move(recipe));
        ++place;
    }
}

}  // namespace

// A share of 0 gives this tone and 1 the other. The share isn't clamped.
Tone Tone::mixed(const Tone& other, double share) const
{
    return {red + (other.red - red) * share, green + (other.green - green) * share, blue + (other.blue - blue) * share};
}

bool Recipe::has(std::string_view flag) const { return std::ranges::find(flags, flag) != flags.end(); }

// Splits at blanks outside quotes. The opening quote stays in the word, so that addWord() can tell
// text from other words, and the closing one is dropped: "Two words" in quotes becomes one word
// starting with a quote. No word is ever empty, which readRecipes() relies on when it looks at the
// first character.
std::vector<std::string> wordsOf(const std::string& line)
{
    std::vector<std::string> words;
    bool quoted = false, open = false;
    for (const char c : line) {
        if (c == '"') quoted = !quoted;
        if (!quoted && (c == ' ' || c == '\t' || c == '\r')) {
            open = false;
        } else if (c != '"' || quoted) {
            if (!open) words.emplace_back();
            open = true;
            words.back() += c;
        }
    }
    return words;
}

Recipe recipeOf(const std::vector<std::string>& words)
{
    std::vector<Recipe> recipes;
    addPictures(recipes, words, {}, {});
    // Only the first picture of a family is returned; at() throws if the braces gave no names.
    return recipes.at(0);
}

std::vector<Recipe> readRecipes(const std::filesystem::path& file)
{
    std::vector<Recipe> recipes;
    std::istringstream lines(tools::readFile(file));
    std::string folder, sheet, secondFolder;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        // Counted before blank lines and comments are skipped, so that error messages match the
        // file.
        ++number;
        const auto words = wordsOf(line);
        if (words.empty() || (words[0][0] == '#')) continue;
        try {
            const std::string argument = words.size() > 1 ? words[1] : "";
            if (words[0] == "in") {
                folder = argument;
                // A second folder belongs to the current one, so "also" has to come after "in".
                // The sheet stays until the next "sheet" line.
                secondFolder.clear();
            } else if (words[0] == "also") {
                secondFolder = argument;
            } else if (words[0] == "sheet") {
                sheet = argument;
            } else {
                addPictures(recipes, words, folder, sheet);
                // The copy in the second folder goes into no sheet.
                if (!secondFolder.empty()) addPictures(recipes, words, secondFolder, {});
            }
        } catch (const std::exception& error) {
            throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + error.what());
        }
    }
    return recipes;
}
