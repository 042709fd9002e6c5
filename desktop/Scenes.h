#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace desktop {

// --until and walks name scenes like "stage" or "boss-dungeon", or give the number of their SceneType.
std::optional<int> sceneCalled(std::string_view name);
std::string nameOfScene(int type);
std::string namesOfScenes();  ///< all, with commas

int runningScene();
bool isSceneOpen(int type);  ///< it runs, and its curtain is up

}  // namespace desktop
