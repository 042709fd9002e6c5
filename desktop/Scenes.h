#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace desktop {

// --until and walks use names like "stage" or "boss-dungeon", or the number of the SceneType.
std::optional<int> sceneCalled(std::string_view name);
std::string nameOfScene(int type);
std::string namesOfScenes();  ///< all of them, separated by commas

int runningScene();
bool isSceneOpen(int type);  ///< it is running, and its curtain is open

}  // namespace desktop
