// soundc SOURCES TARGET LIST: makes the sounds and tunes that the recipe files describe.
#include "tools/common/Main.h"
#include "tools/common/Output.h"
#include "tools/common/Spread.h"
#include "tools/soundc/Effect.h"
#include "tools/soundc/Tune.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

// The numbers stay words until writeEffect() needs them, so that its fingerprint covers them just
// as they are written.
struct Recipe {
    std::string name, kind, halfTones, decibels;
    std::string place;  // for error messages
};

void readRecipes(const fs::path& file, std::vector<Recipe>& recipes)
{
    std::istringstream lines(tools::readFile(file));
    std::string folder;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        // Without a "#", find() gives npos and the whole line is kept.
        std::istringstream words(line.substr(0, line.find('#')));
        Recipe recipe;
        if (!(words >> recipe.name)) continue;
        // Words that are missing stay empty, and numberOf() makes 0 of them.
        words >> recipe.kind >> recipe.halfTones >> recipe.decibels;
        recipe.place = file.string() + ":" + std::to_string(number) + ": ";
        if (recipe.name == "in") {
            // Put before the names that follow in this file, up to the next "in". It is joined as
            // it stands, so it needs its own slash: "ui/" and "click" give "ui/click".
            folder = recipe.kind;
            continue;
        }
        recipe.name = folder + recipe.name;
        // The list holds the recipes of all files read so far, so a name must be unique among them
        // all.
        const auto first = std::ranges::find(recipes, recipe.name, &Recipe::name);
        if (first != recipes.end()) throw std::runtime_error(recipe.place + recipe.name + " is described in " + first->place + "already");
        recipes.push_back(std::move(recipe));
    }
}

/// 0 if the word is empty.
double numberOf(const std::string& word)
{
    char* end = nullptr;
    const double number = std::strtod(word.c_str(), &end);
    // strtod() stops at the first character that doesn't belong to a number: "3x" is refused,
    // while an empty word is at its end at once.
    if (*end != '\0') throw std::runtime_error("no number: " + word);
    return number;
}

void writeEffect(tools::Output& output, const Recipe& recipe)
{
    // A change to any of the words gives another fingerprint, so the effect is made again.
    const auto source = tools::fingerprint(recipe.name + ' ' + recipe.kind + ' ' + recipe.halfTones + ' ' + recipe.decibels);
    if (output.isCurrent(recipe.name, source)) return;
    try {
        writeOgg(makeEffect(recipe.kind, numberOf(recipe.halfTones), numberOf(recipe.decibels)), output.place(recipe.name, source));
    } catch (const std::exception& error) {
        throw std::runtime_error(recipe.place + error.what());
    }
}

/// music/stage.tune becomes sound/music/stage.ogg.
void writeTune(tools::Output& output, const fs::path& folder, const fs::path& file)
{
    const std::string score = tools::readFile(file), name = "sound" / file.lexically_relative(folder).replace_extension(".ogg");
    const auto source = tools::fingerprint(score);
    if (output.isCurrent(name, source)) return;
    try {
        const Tune tune = readTune(score);
        auto sound = renderLoop(tune.notes, tune.length, tune.room);
        setLoudness(sound, level::kMusic);
        writeOgg(sound, output.place(name, source));
    } catch (const std::exception& error) {
        // readTune() begins its messages with the line's number, so this gives the file, a colon
        // and the line.
        throw std::runtime_error(file.string() + ":" + error.what());
    }
}

}  // namespace

int main(int count, char** arguments)
{
    return tools::run(count, "soundc SOURCES TARGET LIST", [&] {
        std::vector<Recipe> recipes;
        // All recipes are read before any sound is made, so a mistake in one stops the run early.
        for (const fs::path& file : tools::filesBelow(arguments[1], ".txt")) readRecipes(file, recipes);
        tools::Output output(arguments[2], arguments[3]);
        const std::set<fs::path> found = tools::filesBelow(arguments[1], ".tune");
        // A set has no access by index, which the tasks need.
        const std::vector<fs::path> tunes(found.begin(), found.end());
        tools::spread(tunes.size(), [&](std::size_t i) { writeTune(output, arguments[1], tunes[i]); });
        tools::spread(recipes.size(), [&](std::size_t i) { writeEffect(output, recipes[i]); });
        output.finish();
    });
}
