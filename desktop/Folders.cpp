#include "desktop/Folders.h"

namespace desktop {

std::string sourceFolder() { return SOURCE_FOLDER; }

std::string buildFolder() { return BUILD_FOLDER; }

std::string contentFolder() { return buildFolder() + "/assets"; }

}  // namespace desktop
