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

/// Hears how far the full preload has come.
class AtlasListener {
public:
    virtual ~AtlasListener() = default;
    virtual void onPreloadProgress(int percent) = 0;
};

/// Keeps sprite sheets and single pictures loaded for as long as they have users. Screens go through their AtlasComponent.
class AtlasManager : public Singleton<AtlasManager> {
public:
    void addAtlas(std::string_view sheet);
    void removeAtlas(std::string_view sheet);
    void addSpriteFrame(std::string_view path);
    void removeSpriteFrame(std::string_view path);

    void clearAtlas();        ///< unloads all sheets, whoever uses them
    void clearSpriteFrame();  ///< likewise all single pictures
    void clearResource();     ///< only forgets the counts: for a caller that empties the engine's table itself

    void loadCache(std::string_view sceneKey);  ///< what the resource list names for a play scene; one more user each time
    void preload(AtlasListener* listener);      ///< all sheets and pictures that the list names for everybody

    static std::string getLocalSpritePath(std::string_view path, int kind = 0);  ///< "res/dev/ui/x" becomes "res/local/sprite/x"
    static void setResource(engine::ImageView* view, std::string_view name);
    static void setResource(engine::Sprite* sprite, std::string_view name);

    // Icons; a blank picture for a value that has none.
    static std::string getCharELypeBG(int elementType);  ///< the plain disc, for a class's sign to lie on
    static std::string getElementIcon(int elementType);  ///< the disc with the element's own sign
    static std::string getCharClassType(int heroClass);
    static std::string getCharSpawnIcon(int position);

private:
    std::vector<std::string> listed(std::string_view key);

    engine::ValueMap resourceList_;
    std::map<std::string, int, std::less<>> sheetUsers_;
    std::map<std::string, int, std::less<>> pictureUsers_;
};
