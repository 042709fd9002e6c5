// picturec SOURCES TARGET LIST: draws the pictures that the recipe files describe, and packs them into sheets.
#include "tools/common/Main.h"
#include "tools/common/Output.h"
#include "tools/common/Spread.h"
#include "tools/picturec/Drawing.h"
#include "tools/picturec/Image.h"
#include "tools/picturec/Kinds.h"
#include "tools/picturec/Sheet.h"

#include <map>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

std::vector<Recipe> readAll(const fs::path& folder)
{
    std::vector<Recipe> recipes;
    std::map<std::string, fs::path> known;
    for (const fs::path& file : tools::filesBelow(folder, ".txt")) {
        for (Recipe& recipe : readRecipes(file)) {
            const auto [first, added] = known.emplace(recipe.name, file);
            if (!added)
                throw std::runtime_error(file.string() + ": " + recipe.name + " is described in " + first->second.string() + " already");
            recipes.push_back(std::move(recipe));
        }
    }
    return recipes;
}

void draw(tools::Output& output, const Recipe& recipe)
{
    if (output.isCurrent(recipe.name, recipe.fingerprint)) return;
    const Surface surface = makeSurface(recipe.width, recipe.height);
    try {
        Brush brush(surface.get());
        drawKind(brush, recipe);
    } catch (const std::exception& error) {
        throw std::runtime_error(recipe.name + ": " + error.what());
    }
    writePng(surface.get(), output.place(recipe.name, recipe.fingerprint));
}

}  // namespace

int main(int count, char** arguments)
{
    return tools::run(count, "picturec SOURCES TARGET LIST", [&] {
        useDrawings(fs::path(arguments[1]) / "../drawings");
        const std::vector<Recipe> recipes = readAll(arguments[1]);
        tools::Output output(arguments[2], arguments[3]);
        tools::spread(recipes.size(), [&](std::size_t i) { draw(output, recipes[i]); });

        std::map<std::string, std::vector<const Recipe*>> sheets;
        for (const Recipe& recipe : recipes) {
            if (!recipe.sheet.empty()) sheets[recipe.sheet].push_back(&recipe);
        }
        const std::vector<std::pair<std::string, std::vector<const Recipe*>>> list(sheets.begin(), sheets.end());
        tools::spread(list.size(), [&](std::size_t i) { writeSheet(output, arguments[2], list[i].first, list[i].second); });
        output.finish();
    });
}
