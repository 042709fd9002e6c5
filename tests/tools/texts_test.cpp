#include "tools/common/Texts.h"
#include "tests/FullDisk.h"
#include "tests/TemporaryFolder.h"
#include "tests/tools/ToolRun.h"
#include "tools/common/Output.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class Translation : public testing::Test {
public:
    Translation()
    {
        folder.write("content/texts/direct/shop.csv",
                     "key,en,cn,kr\nbuy,Buy,买,구매\ncount,%d/%d,%d/%d,%d/%d\ngold,\"%s, %d gold\",%s，%d金币,%s 골드 %d\n");
    }

    ToolRun translate() const { return {"translate", {folder.path("content"), "de"}}; }
    std::string read(const std::string& name) const { return tools::readFile(folder.path(name)); }

    TemporaryFolder folder;
    const std::string sheet = "content/translations/de/direct/shop.csv";
};

}  // namespace

TEST_F(Translation, KeepsTheEnglishTextFromWhichItWasMade)
{
    EXPECT_THAT(translate().output, HasSubstr("de: 2 texts are missing"));
    EXPECT_EQ(read(sheet), "key,en,de\nbuy,Buy,\ngold,\"%s, %d gold\",\n");
    folder.write(sheet, "key,de\ngold,\"%2$d Gold, %1$s\"\nbuy,Kaufen\n");
    EXPECT_THAT(translate().output, HasSubstr("de: 0 texts are missing, 0 are older"));
    EXPECT_EQ(read(sheet), "key,en,de\nbuy,Buy,Kaufen\ngold,\"%s, %d gold\",\"%2$d Gold, %1$s\"\n");

    folder.write("content/texts/direct/shop.csv", "key,en\nbuy,Purchase\n");
    const ToolRun later = translate();
    EXPECT_THAT(later.output, HasSubstr("shop.csv:2: buy: the English is now \"Purchase\""));
    EXPECT_THAT(later.output, HasSubstr("no such English text: direct gold: %2$d Gold"));
    EXPECT_EQ(read(sheet), "key,en,de\nbuy,Buy,Kaufen\n");
}

TEST_F(Translation, SurvivesAFullDisk)
{
    folder.write(sheet, "key,en,de\nbuy,Buy,Kaufen\n");
    const FullDisk full;
    EXPECT_FALSE(translate().succeeded);
    EXPECT_EQ(read(sheet), "key,en,de\nbuy,Buy,Kaufen\n");
}

TEST_F(Translation, IsLoadedByTheGameWithEnglishWhereATextIsMissing)
{
    folder.write("content/translations/th/direct/shop.csv", "key,th\nbuy,เลื่อนเกรด\n");
    const ToolRun run("textc",
                      {folder.path("content/texts"), folder.path("assets"), folder.path("list"), folder.path("content/translations")});
    EXPECT_TRUE(run.succeeded) << run.output;
    EXPECT_EQ(read("assets/json/th/th_direct.json"), "{\"buy\":\"เลื่อน\u200Bเกรด\",\"count\":\"%d/%d\",\"gold\":\"%s, %d gold\"}");
    EXPECT_THAT(read("assets/json/ko/ko_direct.json"), HasSubstr("구매"));
}

TEST_F(Translation, MustMatchTheEnglishText)
{
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"%s owns %d", "%2$d: %1$s", true},
        {"%s owns %d", "%d: %s", false},
        {"%d heroes", "Helden", false},
        {"Up %d%%", "%d%% mehr", true},
        {"Up %d%%", "%d % mehr", false},
        {"A 20% share", "20%% davon", false},
        {"[#ffcc00]Gold[/]", "[#ffcc00]Gold", false},
        {"Points ", "Punkte", false},
        {"Attack\\nHealth", "Angriff Leben", false},
        {"It is late.\\nGo on?", "Es ist spät. Weiter?", true},
    };
    for (const auto& [english, translation, fits] : cases) EXPECT_EQ(!tools::faultOf(english, translation), fits) << translation;
}
