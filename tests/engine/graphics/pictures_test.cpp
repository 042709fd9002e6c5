/*
 * Checks how picture names lead to textures: from single files, from sheets with named frames, and
 * from what stays in memory after a sheet is removed. The fixture writes small PNG files and
 * property lists into the writable folder, and the tests look the names up through Pictures and
 * Sprite. Weak pointers show whether a texture is still alive without keeping it alive, and
 * frames() runs between a removal and that check.
 */
#include "engine/graphics/Pictures.h"

#include "engine/graphics/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"
#include "engine/storage/PropertyList.h"
#include "tests/ContentTest.h"

using namespace engine;

namespace {

struct PictureTable : ContentTest {
    static std::string image(const std::string& name, int width, int height)
    {
        const std::string path = Files::writablePath() + name;
        EXPECT_TRUE((Image{width, height, std::vector<std::uint8_t>(std::size_t(width * height * 4), 255)}.save(path)));
        return path;
    }

    static ValueMap cell(int x, int width) { return {{"x", x}, {"y", 0}, {"w", width}, {"h", 8}}; }

    /// A sheet with a texture of 32 × 8.
    static std::string sheet(const std::string& name, const ValueMap& frames)
    {
        image(name + ".png", 32, 8);
        // The list holds only frames and names no texture, so the PNG must lie beside it under the
        // same name.
        PropertyList::write(name + ".plist", {{"frames", frames}});
        return Files::writablePath() + name + ".plist";
    }
};

}  // namespace

TEST_F(PictureTable, AMissingPictureHasASizeOfOnePointAndIsLoggedOnce)
{
    const std::string late = Files::writablePath() + "late.png";
    EXPECT_EQ(Pictures::getSize(late), (Size{1, 1}));
    EXPECT_EQ(Sprite::create(late)->getContentSize(), (Size{1, 1}));
    EXPECT_EQ(Sprite::create()->getContentSize(), Size());
    EXPECT_EQ(warnings().size(), 1u);

    image("late.png", 6, 4);
    // Forgets the failed lookup, so that the file written since then is found.
    Pictures::clear();
    EXPECT_EQ(Pictures::getSize(late), (Size{6, 4}));
}

TEST_F(PictureTable, ANewPictureAlwaysSetsItsFullSizeInPoints)
{
    ValueMap trimmed = cell(0, 10);
    trimmed.insert({{"left", 3}, {"top", 1}, {"fullW", 20}, {"fullH", 12}});
    ASSERT_TRUE(Pictures::addSheet(sheet("a", {{"trimmed", trimmed}})));
    Sprite* sprite = Sprite::create();
    sprite->setContentSize({99, 99});
    View::setContentScale(2);
    sprite->setPicture("trimmed");
    // The size was worked out when the picture was set, with a scale of 2: the full 20 × 12 pixels
    // give 10 × 6 points. Neither the trimmed cell of 10 × 8 nor the earlier 99 × 99 counts.
    View::setContentScale(1);
    EXPECT_EQ(sprite->getContentSize(), (Size{10, 6}));
}

TEST_F(PictureTable, ARemovedSheetStaysInUseAndIsLoadedAgainWhenNeeded)
{
    const std::string file = sheet("a", {{"key", cell(0, 8)}, {"gem", cell(8, 8)}});
    Pictures::addSheet(file);
    Sprite* shown = Sprite::create("key");
    scene()->addChild(shown);
    const Weak<Texture> texture = shown->getPicture()->getTexture();

    Pictures::removeSheet(file);
    frames();
    EXPECT_FALSE(Pictures::isLoaded("gem"));
    ASSERT_TRUE(texture);
    // The sprite still holds the texture, so loading the sheet again must find that one instead of
    // making a second copy.
    EXPECT_EQ(Pictures::find("gem")->getTexture(), texture.get());

    shown->remove();
    Pictures::clear();
    frames();
    EXPECT_FALSE(texture);
    EXPECT_EQ(Pictures::getSize("key"), (Size{8, 8}));
}

TEST_F(PictureTable, AFileInTheFirstSearchPathOverridesTheSheetsPicture)
{
    Files::makeFolder("words");
    image("words/key.png", 6, 4);
    const std::string file = sheet("a", {{"key.png", cell(0, 8)}, {"gem.png", cell(8, 8)}});
    for (const auto& [paths, size] : {std::pair{std::vector{Files::writablePath() + "words"}, Size{6, 4}}, {{}, Size{8, 8}}}) {
        Files::setSearchPaths(paths);
        // Drops what the previous pass loaded, so that the lookups below depend on the new search
        // paths.
        Pictures::clear();
        Pictures::addSheet(file);
        EXPECT_EQ(Pictures::getSize("key.png"), size);
        EXPECT_EQ(Pictures::getSize("gem.png"), (Size{8, 8}));
    }
}

TEST_F(PictureTable, TheCardKeepsTheLatestRemovedSheetsWithinItsBudgetUntilAnUpdate)
{
    startDrawing();
    const auto visit = [](const std::string& file) {
        Pictures::addSheet(file);
        // Only a weak pointer leaves the lambda, so a texture that survives the frames is held by
        // the cache and not by the test.
        const Weak<Texture> texture = Pictures::find("key")->getTexture();
        Pictures::removeSheet(file);
        frames();
        return texture;
    };
    const std::string small = sheet("small", {{"key", cell(0, 8)}}), large = sheet("large", {{"key", cell(0, 8)}});
    // Replaces the small texture that sheet() has just written, so it must come after it. At 4
    // bytes a pixel it takes 32 MiB, which fits the budget but pushes the small texture out.
    image("large.png", 4096, 2048);

    const Weak<Texture> first = visit(small);
    ASSERT_TRUE(first);
    EXPECT_EQ(visit(small).get(), first.get());
    Textures::forgetFiles();
    const Weak<Texture> updated = visit(small);
    EXPECT_TRUE(updated && !first);
    EXPECT_TRUE(visit(large));
    EXPECT_FALSE(updated);
}

TEST_F(PictureTable, APngIsReadAsItWasSavedWithAllFiltersForRows)
{
    // The library chooses a filter for each row. Gradients, stripes and noise make it use all of them.
    Image saved{64, 96, {}};
    std::minstd_rand noise;
    for (int y = 0; y < saved.height; ++y) {
        for (int x = 0; x < saved.width; ++x) {
            const int bands[] = {x * 3 + y * y * 7,      x * x * 5, x * y, (x + y) * 2 + int(noise() % 8), 100 + int(noise() % 40),
                                 x / 8 * 37 + y / 4 * 90};
            // Each band has 16 rows, and its last row fades from alpha 0 to 252. Colours are
            // stored multiplied by alpha: at x = 32, y = 15 the value 135 becomes 135 * 128 / 255
            // = 67.
            const int value = bands[y / 16] % 256, alpha = y % 16 == 15 ? x * 4 : 255;
            for (const int channel : {value, value / 2, value / 3, 255}) saved.pixels.push_back(std::uint8_t(channel * alpha / 255));
        }
    }
    const std::string path = Files::writablePath() + "bands.png";
    ASSERT_TRUE(saved.save(path));
    auto file = Files::readBytes(path);
    EXPECT_EQ(Image::read(file).pixels, saved.pixels);

    file[file.size() / 2] ^= 1;
    EXPECT_EQ(Image::read(file).width, 0);
}

TEST_F(PictureTable, ALaterSheetOverridesANameAndKeepsItWhenTheEarlierOneIsRemoved)
{
    const std::string first = sheet("a", {{"icon", cell(0, 8)}});
    Pictures::addSheet(first);
    Pictures::addSheet(sheet("b", {{"icon", cell(0, 16)}}));
    // Takes away only names that still belong to this sheet, and "icon" has passed to the later
    // one.
    Pictures::removeSheet(first);
    EXPECT_TRUE(Pictures::isLoaded("icon"));
    EXPECT_EQ(Pictures::getSize("icon").width, 16);
}

TEST_F(PictureTable, DamagedFilesAreRefused)
{
    // The texture is 32 wide, so 24 + 8 just fits and 25 + 8 does not. Bad frames are left out one
    // by one while the sheet itself is accepted.
    EXPECT_TRUE(Pictures::addSheet(sheet("a", {{"fits", cell(24, 8)}, {"outside", cell(25, 8)}, {"before", cell(-1, 8)}})));
    EXPECT_TRUE(Pictures::find("fits"));
    EXPECT_FALSE(Pictures::find("outside"));
    EXPECT_FALSE(Pictures::find("before"));

    const std::string cut = sheet("b", {{"lost", cell(0, 8)}}), texture = Files::readText(Files::writablePath() + "b.png");
    // The cut falls into the closing chunk of the PNG, behind the pixel data, and the file is
    // refused nevertheless.
    Files::write("b.png", texture.substr(0, texture.size() - 5));
    EXPECT_FALSE(Pictures::addSheet(cut));
    EXPECT_FALSE(Pictures::addSheet("nowhere.plist"));
}
