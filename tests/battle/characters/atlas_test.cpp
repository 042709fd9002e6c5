#include "battle/characters/AtlasComponent.h"
#include "battle/characters/AtlasManager.h"
#include "engine/graphics/Pictures.h"
#include "engine/storage/Files.h"
#include "foundation/FindComponent.h"
#include "tests/GameTest.h"

using namespace engine;

namespace {

constexpr const char* kSheet = "res/dev/ui/common/sheet_common_base.plist";
constexpr const char* kPicture = "res/dev/ui/menu/party/img/icon_formation_top.png";
constexpr const char* kOtherPicture = "res/dev/ui/menu/party/img/icon_formation_rear.png";

class Atlases : public GameTest {
public:
    Atlases() { Pictures::clear(); }

    static AtlasComponent* newScreen() { return FindComponent::find<AtlasComponent>(add(Node::create()), "AtlasComponent"); }

    /// A separate manager, which finds this resource list first.
    AtlasManager managerWithList() const
    {
        const auto entry = [](const std::string& key, const std::string& file) {
            return "<key>" + key + "</key><dict><key>any</key><string>" + file + "</string></dict>";
        };
        dataFolder().write("list/cache_resource/resource.plist", "<plist><dict>" + entry("atlas", kSheet) + entry("sprite", kPicture) +
                                                                     entry("cache_sprite_stage", kOtherPicture) + "</dict></plist>");
        Files::setSearchPaths({dataFolder().path("list")});
        return {};
    }
};

struct Progress : AtlasListener {
    void onPreloadProgress(int percent) override { steps.push_back(percent); }
    std::vector<int> steps;
};

}  // namespace

TEST_F(Atlases, ASheetOrPictureStaysLoadedUntilItsLastScreenIsDestroyed)
{
    AtlasComponent* screens[] = {newScreen(), newScreen()};
    for (AtlasComponent* screen : {screens[0], screens[1], screens[1]}) {
        screen->addAtlas(kSheet);
        EXPECT_EQ(screen->addSpriteCache(kPicture), kPicture);
    }
    screens[0]->removeSpriteCache(kPicture);
    screens[0]->removeSpriteCache(kPicture);
    screens[0]->getOwner()->remove();
    EXPECT_TRUE(Pictures::isLoaded(kSheet));
    EXPECT_TRUE(Pictures::isLoaded(kPicture));

    screens[1]->getOwner()->remove();
    EXPECT_FALSE(Pictures::isLoaded(kSheet));
    EXPECT_FALSE(Pictures::isLoaded(kPicture));
}

TEST_F(Atlases, EachScenePreloadAddsOneUser)
{
    AtlasManager manager = managerWithList();
    manager.loadCache("stage");
    manager.loadCache("stage");
    EXPECT_FALSE(Pictures::isLoaded(kSheet));
    for (const char* picture : {kPicture, kOtherPicture}) {
        manager.removeSpriteFrame(picture);
        EXPECT_TRUE(Pictures::isLoaded(picture));
        manager.removeSpriteFrame(picture);
        EXPECT_FALSE(Pictures::isLoaded(picture));
    }
}

TEST_F(Atlases, TheFullPreloadReportsItsProgressAndCanBeForgottenOrUnloaded)
{
    AtlasManager manager = managerWithList();
    Progress progress;
    manager.preload(&progress);
    EXPECT_EQ(progress.steps, (std::vector{50, 100}));

    manager.clearResource();
    manager.removeAtlas(kSheet);
    EXPECT_TRUE(Pictures::isLoaded(kSheet));

    manager.preload(nullptr);
    manager.preload(nullptr);
    manager.clearAtlas();
    manager.clearSpriteFrame();
    EXPECT_FALSE(Pictures::isLoaded(kSheet));
    EXPECT_FALSE(Pictures::isLoaded(kPicture));
}

TEST_F(Atlases, LocalPathsLoseTheirFirstThreeFolders)
{
    EXPECT_EQ(newScreen()->addSpriteCache("common/icon/img/a.png", AtlasComponent::kLocal), "res/local/sprite/common/icon/img/a.png");
    EXPECT_EQ(AtlasManager::getLocalSpritePath("/a//b/c/d//e/"), "res/local/sprite/d/e");
    EXPECT_EQ(AtlasManager::getLocalSpritePath("a/b/c"), "res/local/sprite");
    EXPECT_EQ(AtlasManager::getLocalSpritePath("//"), "");
}

TEST(AtlasIcons, ValuesWithoutAnIconHaveABlankPicture)
{
    EXPECT_TRUE(AtlasManager::getCharELypeBG(0x10000 + 99).ends_with("/icon_type_unknown.png"));
    EXPECT_TRUE(AtlasManager::getCharELypeBG(-0x10000 + 1).ends_with("/img_blank.png"));
    EXPECT_TRUE(AtlasManager::getCharClassType(-0x10000 + 1).ends_with("/icon_type_tanker.png"));
    EXPECT_TRUE(AtlasManager::getCharSpawnIcon(5).ends_with("/img_blank_100.png"));
}
