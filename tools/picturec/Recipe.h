#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

/// Red, green and blue from 0 to 1.
struct Tone {
    double red = 1, green = 1, blue = 1;

    Tone mixed(const Tone& other, double share) const;
    Tone lighter(double share) const { return mixed({1, 0.96, 0.86}, share); }
    Tone darker(double share) const { return mixed({0.09, 0.05, 0.03}, share); }
};

/// A picture, as described by a line of a recipe file: name, size, kind, then colours, symbols, "texts" and flags in any order.
struct Recipe {
    std::string name;
    std::string sheet;  ///< empty for a separate picture
    int width = 0;
    int height = 0;
    std::string kind;
    std::vector<Tone> tones;
    std::vector<std::string> symbols;  ///< emoji, which signs.lua draws
    std::string text;
    std::vector<std::string> flags;
    std::vector<std::string> arguments;  ///< for drawings: all words, unchanged
    std::uint64_t fingerprint = 0;

    Tone tone(std::size_t index, Tone fallback) const { return index < tones.size() ? tones[index] : fallback; }
    bool has(std::string_view flag) const;
};

/// Throws errors with file and line.
std::vector<Recipe> readRecipes(const std::filesystem::path& file);

/// Words are separated by spaces. A text in quotation marks is one word, and keeps its first quotation mark.
std::vector<std::string> wordsOf(const std::string& line);
Recipe recipeOf(const std::vector<std::string>& words);  ///< for one picture; throws if there is an error
