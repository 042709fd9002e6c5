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

    /// On a texture of 32 × 8.
    static std::string sheet(const std::string& name, const ValueMap& frames)
    {
        image(name + ".png", 32, 8);
        PropertyList::write(name + ".plist", {{"frames", frames}});
        return Files::writablePath() + name + ".plist";
    }
};

}  // namespace

TEST_F(PictureTable, AMissingPictureIsAPointLargeAndLoggedOnce)
{
    const std::string late = Files::writablePath() + "late.png";
    EXPECT_EQ(Pictures::getSize(late), (Size{1, 1}));
    EXPECT_EQ(Sprite::create(late)->getContentSize(), (Size{1, 1}));
    EXPECT_EQ(Sprite::create()->getContentSize(), Size());
    EXPECT_EQ(warnings().size(), 1u);

    image("late.png", 6, 4);
    Pictures::clear();
    EXPECT_EQ(Pictures::getSize(late), (Size{6, 4}));
}

TEST_F(PictureTable, ANewPictureAlwaysBringsItsFullSizeInPoints)
{
    ValueMap trimmed = cell(0, 10);
    trimmed.insert({{"left", 3}, {"top", 1}, {"fullW", 20}, {"fullH", 12}});
    ASSERT_TRUE(Pictures::addSheet(sheet("a", {{"trimmed", trimmed}})));
    Sprite* sprite = Sprite::create();
    sprite->setContentSize({99, 99});
    View::setContentScale(2);
    sprite->setPicture("trimmed");
    View::setContentScale(1);
    EXPECT_EQ(sprite->getContentSize(), (Size{10, 6}));
}

TEST_F(PictureTable, ARemovedSheetStaysWithItsUsersAndComesBackWhenAskedFor)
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
    EXPECT_EQ(Pictures::find("gem")->getTexture(), texture.get());

    shown->remove();
    Pictures::clear();
    frames();
    EXPECT_FALSE(texture);
    EXPECT_EQ(Pictures::getSize("key"), (Size{8, 8}));
}

TEST_F(PictureTable, TheLaterSheetWinsANameAndKeepsItWhenTheEarlierGoes)
{
    const std::string first = sheet("a", {{"icon", cell(0, 8)}});
    Pictures::addSheet(first);
    Pictures::addSheet(sheet("b", {{"icon", cell(0, 16)}}));
    Pictures::removeSheet(first);
    EXPECT_TRUE(Pictures::isLoaded("icon"));
    EXPECT_EQ(Pictures::getSize("icon").width, 16);
}

TEST_F(PictureTable, WhatIsDamagedIsRefused)
{
    EXPECT_TRUE(Pictures::addSheet(sheet("a", {{"fits", cell(24, 8)}, {"outside", cell(25, 8)}, {"before", cell(-1, 8)}})));
    EXPECT_TRUE(Pictures::find("fits"));
    EXPECT_FALSE(Pictures::find("outside"));
    EXPECT_FALSE(Pictures::find("before"));

    const std::string cut = sheet("b", {{"lost", cell(0, 8)}}), texture = Files::readText(Files::writablePath() + "b.png");
    Files::write("b.png", texture.substr(0, texture.size() - 5));
    EXPECT_FALSE(Pictures::addSheet(cut));
    EXPECT_FALSE(Pictures::addSheet("nowhere.plist"));
}
