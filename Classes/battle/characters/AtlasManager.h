#pragma once

#include "engine/core/Value.h"
#include "foundation/Singleton.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class ImageView;
class Sprite;
}  // namespace engine

/// Receives the progress of the full preload.
class AtlasListener {
public:
    virtual ~AtlasListener() = default;
    virtual void onPreloadProgress(int percent) = 0;
};

/// Keeps sprite sheets and single pictures loaded while they have users. Screens go through their AtlasComponent.
class AtlasManager : public Singleton<AtlasManager> {
public:
    void addAtlas(std::string_view sheet);
    void removeAtlas(std::string_view sheet);
    void addSpriteFrame(std::string_view path);
    void removeSpriteFrame(std::string_view path);

    void clearAtlas();        ///< unloads all sheets, even if they are in use
    void clearSpriteFrame();  ///< likewise all single pictures
    void clearResource();     ///< only resets the counts, for a caller that clears the engine's table itself

    void loadCache(std::string_view sceneKey);  ///< the files listed for a play scene; counts as another user each time
    void preload(AtlasListener* listener);      ///< all sheets and pictures listed for every scene

    static std::string getLocalSpritePath(std::string_view path, int kind = 0);  ///< "res/dev/ui/x" becomes "res/local/sprite/x"
    static void setResource(engine::ImageView* view, std::string_view name);
    static void setResource(engine::Sprite* sprite, std::string_view name);

    // Icons; a blank picture for a value without one.
    static std::string getCharELypeBG(int elementType);  ///< the plain disc below a class's sign
    static std::string getElementIcon(int elementType);  ///< the disc with the element's own sign
    static std::string getCharClassType(int heroClass);
    static std::string getCharSpawnIcon(int position);

private:
    std::vector<std::string> listed(std::string_view key);

    engine::ValueMap resourceList_;
    std::map<std::string, int, std::less<>> sheetUsers_;
    std::map<std::string, int, std::less<>> pictureUsers_;
};
