/*
 * These tests turn property lists into ValueMaps and back, and read settings from one through
 * Config. The XML text below is parsed directly and also after libplist has converted it to the
 * binary format, and both must give the same map. Bad input gives an empty map instead of an
 * error. The paths of Files are static, so tests that set them also reset them.
 */
#include "engine/storage/Config.h"
#include "engine/storage/PropertyList.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "tests/TemporaryFolder.h"

#include <plist/plist.h>

using namespace engine;

namespace {

// One entry for each type. The data is "Hello" in Base64.
const char kText[] = R"(<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0"><dict>
    <key>int</key><integer>-5</integer>
    <key>large</key><integer>3000000000</integer>
    <key>real</key><real>0.75</real>
    <key>yes</key><true/>
    <key>text</key><string>a &lt; b</string>
    <key>date</key><date>2021-03-04T05:06:07Z</date>
    <key>data</key><data>SGVsbG8=</data>
    <key>list</key><array><integer>1</integer><dict><key>deep</key><string></string></dict></array>
</dict></plist>)";

TEST(PropertyList, KeepsTypesInBothFormats)
{
    const ValueMap map = PropertyList::parse(kText);
    // An integer becomes a double if it doesn't fit into 32 bits: 3000000000 is above 2147483647.
    // The date becomes text and loses its "Z".
    EXPECT_EQ(map, (ValueMap{{"int", -5},
                             {"large", 3000000000.0},
                             {"real", 0.75},
                             {"yes", true},
                             {"text", "a < b"},
                             {"date", "2021-03-04T05:06:07"},
                             {"data", "Hello"},
                             {"list", ValueList{1, ValueMap{{"deep", ""}}}}}));

    plist_t root = nullptr;
    // The length leaves out the zero that ends the literal.
    plist_from_xml(kText, sizeof kText - 1, &root);
    char* bytes = nullptr;
    std::uint32_t length = 0;
    plist_to_bin(root, &bytes, &length);
    EXPECT_EQ(PropertyList::parse({bytes, length}), map);
    // libplist hands both the bytes and the tree to the caller, so they are freed separately.
    free(bytes);
    plist_free(root);
}

TEST(PropertyList, GivesAnEmptyMapIfTheFileIsDamagedOrNotADictionary)
{
    std::string deep = "<plist version=\"1.0\"><dict><key>k</key>";
    // A parser that calls itself for each level would run out of stack here, so the depth needs a
    // limit.
    for (int i = 0; i < 200000; ++i) deep += "<array>";

    // The text cut at 300 characters ends after some complete entries. They must not be returned
    // as half a map.
    for (const std::string& content : {std::string(), std::string("no list"), std::string(kText).substr(0, 300), std::string("bplist00"),
                                       std::string("<plist version=\"1.0\"><array><integer>1</integer></array></plist>"), deep}) {
        EXPECT_TRUE(PropertyList::parse(content).empty()) << content.substr(0, 60);
    }
}

TEST(PropertyList, ManyEmptyListsDoNotCountAsNested)
{
    std::string content = "<plist version=\"1.0\"><dict><key>rows</key><array>";
    // Each list closes itself, so 300 of them are still only one level below "rows". A depth that
    // is counted up without being counted down would reject them.
    for (int i = 0; i < 300; ++i) content += "<array/>";
    EXPECT_EQ(PropertyList::parse(content + "</array></dict></plist>")["rows"].getList().size(), 300u);
}

TEST(PropertyList, ReadsWhatItHasWritten)
{
    TemporaryFolder folder;
    Files::setWritablePath(folder.path());
    // The name needs escaping for "<", "&" and ">", and has letters of two and four bytes. The
    // small number checks that an exponent survives.
    const ValueMap map{{"version", 12},   {"name", "<\xC3\xA9 & \xF0\x9F\x90\x89>"},         {"negative", -7}, {"real", 0.1},
                       {"small", 1.5e-7}, {"list", ValueList{true, "x", ValueMap{{"a", 1}}}}};
    EXPECT_TRUE(PropertyList::write("version.plist", map));
    // Writing takes a name below the writable path, while reading gets the full path.
    EXPECT_EQ(PropertyList::read(Files::writablePath() + "version.plist"), map);
    Files::setWritablePath("");
}

TEST(Config, ConvertsTypesAndHasFallbacks)
{
    TemporaryFolder root;
    root.write("config/config.plist",
               "<plist version=\"1.0\"><dict><key>content.scale.factor</key><string>1.5</string>"
               "<key>keep.screen.on</key><integer>1</integer></dict></plist>");
    Files::setAssetRoot(root.path());
    Config::load();
    EXPECT_EQ(Config::getFloat("content.scale.factor", 1), 1.5f);
    // The text "1.5" is cut to 1 when read as an integer, and the fallback isn't used because the
    // key exists.
    EXPECT_EQ(Config::getInt("content.scale.factor"), 1);
    EXPECT_TRUE(Config::getBool("keep.screen.on"));
    EXPECT_EQ(Config::getText("keep.screen.on"), "1");
    EXPECT_EQ(Config::getFloat("screenlog.timeout", 10), 10);
    EXPECT_FALSE(Config::has("screenlog.timeout"));

    log::capture([](log::Level, const std::string&) {});
    Config::load("config/missing.plist");
    // Loading replaces everything: the 1.5 from the first file is gone even though the second file
    // is missing.
    EXPECT_EQ(Config::getFloat("content.scale.factor", 1), 1);
    log::capture(nullptr);
    Files::setAssetRoot("");
}

}  // namespace
