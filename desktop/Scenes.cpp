/*
 * Translates between scene types and their names on the command line, and tells which scene runs
 * and whether it has finished loading. Both directions use one table, in which a type's name
 * stands at index type - 1.
 */
#include "desktop/Scenes.h"

#include "app/GameController.h"
#include "engine/core/Format.h"
#include "scenes/KorvoSceneController.h"

#include <algorithm>

using namespace engine;

namespace desktop {
namespace {

using Scenes = KorvoSceneController;

constexpr std::string_view kNames[] = {
    "restart",          "loading",       "state-check",   "language-choice", "download",   "logo",         "splash",
    "maintenance",      "initialise",    "prologue",      "tutorial",        "stage",      "boss-dungeon", "relic-dungeon",
    "treasure-dungeon", "daily-dungeon", "battle-league", "tower",           "world-boss", "test",
};
// Catches a scene that was added or removed, but not two swapped names, unless "stage" is one of
// them.
static_assert(std::size(kNames) == Scenes::Test && kNames[Scenes::Stage - 1] == "stage");

}  // namespace

std::optional<int> sceneCalled(std::string_view name)
{
    // Both "stage" and "12" give 12. Numbers are compared as text, so "012" matches nothing.
    for (int type = Scenes::Restart; type <= Scenes::Test; ++type)
        if (name == kNames[type - 1] || name == toText(type)) return type;
    return {};
}

// Other types become their number, which also keeps the index within the table.
std::string nameOfScene(int type) { return type >= Scenes::Restart && type <= Scenes::Test ? std::string(kNames[type - 1]) : toText(type); }

std::string namesOfScenes()
{
    std::string all;
    for (const std::string_view name : kNames) all += (all.empty() ? "" : ", ") + std::string(name);
    return all;
}

int runningScene() { return Scenes::getInstance()->getPlaySceneType(); }

bool isSceneOpen(int type)
{
    // The GameController is only asked in play scenes; other scenes count as open as soon as they
    // run.
    return runningScene() == type && !(Scenes::getInstance()->IsPlayScene() && GameController::getInstance()->IsLoading());
}

}  // namespace desktop
