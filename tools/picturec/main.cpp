// picturec SOURCES TARGET LIST: draws the pictures that the recipe files describe, and packs them into sheets.
#include "tools/common/Main.h"
#include "tools/common/Output.h"
#include "tools/picturec/Image.h"
#include "tools/picturec/Kinds.h"
#include "tools/picturec/Sheet.h"

#include <atomic>
#include <map>
#include <set>
#include <stdexcept>
#include <thread>

namespace fs = std::filesystem;

namespace {

/// Runs the work for every place of a list, on all processors. The first fault ends it.
template <class F> void spread(std::size_t count, F work)
{
    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    std::string fault;
    const auto run = [&] {
        for (std::size_t i; (i = next++) < count;) {
            try {
                work(i);
            } catch (const std::exception& error) {
                const std::lock_guard lock(mutex);
                fault = error.what();
                next = count;
            }
        }
    };
    {
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) threads.emplace_back(run);
    }
    if (!fault.empty()) throw std::runtime_error(fault);
}

std::vector<Recipe> readAll(const fs::path& folder)
{
    std::set<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() == ".txt") files.insert(entry.path());
    }
    std::vector<Recipe> recipes;
    std::map<std::string, fs::path> known;
    for (const fs::path& file : files) {
        for (Recipe& recipe : readRecipes(file)) {
            const auto [first, added] = known.emplace(recipe.name, file);
            if (!added) throw std::runtime_error(file.string() + ": " + recipe.name + " is described in " + first->second.string() + " already");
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

int main(int, char** arguments)
{
    return tools::run([&] {
        const std::vector<Recipe> recipes = readAll(arguments[1]);
        tools::Output output(arguments[2], arguments[3]);
        spread(recipes.size(), [&](std::size_t i) { draw(output, recipes[i]); });

        std::map<std::string, std::vector<const Recipe*>> sheets;
        for (const Recipe& recipe : recipes) {
            if (!recipe.sheet.empty()) sheets[recipe.sheet].push_back(&recipe);
        }
        const std::vector<std::pair<std::string, std::vector<const Recipe*>>> list(sheets.begin(), sheets.end());
        spread(list.size(), [&](std::size_t i) { writeSheet(output, arguments[2], list[i].first, list[i].second); });
        output.finish();
    });
}
