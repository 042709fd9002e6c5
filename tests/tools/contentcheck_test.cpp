#include "tests/TemporaryFolder.h"
#include "tests/tools/ToolRun.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class ContentCheck : public testing::Test {
public:
    ContentCheck()
    {
        for (const char* file : {"res/ui/slot_01.png", "res/csb/shop.csb", "res/spine/glow/skeleton.skel", "json/en/en_db.json"})
            folder.write(std::string("assets/") + file, "");
        folder.write("assets/sound/sound.plist", "<key>BGM.Stage</key>");
        folder.write("content/texts/direct/shop.csv", "key,en\nui_0001_01,Buy\nhello,Hello\n");
        folder.write("content/texts/db/heroes.csv", "key,en\nhero_0001,Knight\n");
        folder.write("content/tables/tb_type_sound.csv", "Id,Icon\n1001,res/ui/slot_01.png\n");
        folder.write("content/not_content.txt", "version.plist  the game writes it\n");
    }

    ToolRun check(const std::string& code) const
    {
        folder.write("code/Shop.cpp", "// first line\n" + code + "\n");
        return {"contentcheck", {folder.path("code"), folder.path("content"), folder.path("assets")}};
    }

    TemporaryFolder folder;
};

}  // namespace

TEST_F(ContentCheck, AcceptsExistingContentAndIgnoresOtherTexts)
{
    const ToolRun run = check(R"code(
        #include "res/missing.json"
        show("res/ui/" "slot_01.png", format("res/ui/slot_%02d.png", 1), folder + "slot_01.png", "res/ui/", name + ".png");
        load("res/csb/shop.csb", "res/spine/glow/", "version.plist", "BGM.Stage");  // "res/ui/commented.png"
        say(text("ui_0001_01"), text(format("ui_0001_%02d", 1)), text("ui_0001_" + number), text("hello", "no key"), dbText("hero_0001"));
        say(getString("%s_db.json", "hero_0001"), Host::text("getName"), row.text("Name"), '"', 1'000, "can't read x.png");
        std::string text("plain"); /* text("ui_0009") */
        query("SELECT * FROM tb_type_sound");
        enum class Sound { None = 0, Tap = 1001 };
        enum class Table { Sound = 23 };
        playSound(1001);)code");
    EXPECT_TRUE(run.succeeded) << run.output;
}

TEST_F(ContentCheck, NamesEachMissingPieceWithItsLine)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"(load("res/csb/bank.csb");)", "layout res/csb/bank.csb"},
        {R"(show('"', "res/ui/" "slot_02.png");)", "picture res/ui/slot_02.png"},
        {R"(show("res/ui/card_%d.png");)", "picture res/ui/card_%d.png"},
        {R"(show(folder + "lot_01.png");)", "picture lot_01.png"},
        {R"(load("res/spine/burst/");)", "skeleton res/spine/burst/"},
        {R"(say(text(has(a, b) ? "hello" : "bye"));)", "text bye in direct"},
        {R"(say(text("hero_0001"));)", "text hero_0001 in direct"},
        {R"(get("%s_db.json", "hello");)", "text hello in db"},
        {R"(Row rows[] = {{1, "ui_0001_02"}};)", "text ui_0001_02"},
        {R"x(query(R"(SELECT "Id" FROM vw_item)");)x", "table vw_item"},
        {"playSound(1002);", "sound 1002"},
        {"constexpr ui::Sound kForge{1301};", "sound 1301"},
        {"constexpr int kTapSound = 7;", "sound 7"},
        {"enum class Sound : int { Tap = 1001, Buy = 1207 };", "sound 1207"},
        {R"(setFont("fonts/Title.ttf");)", "font fonts/Title.ttf"},
        {R"(playBGM("BGM.Boss", true);)", "music BGM.Boss"},
    };
    for (const auto& [code, missing] : cases) {
        const ToolRun run = check(code);
        EXPECT_FALSE(run.succeeded) << code;
        EXPECT_THAT(run.output, HasSubstr(std::string("Shop.cpp:2: no ") + missing + "\nthe content lacks 1 "));
    }
}

TEST_F(ContentCheck, ChecksLayoutsAndTables)
{
    folder.write("content/layouts/shop.layout", R"({picture: "res/ui/frame.png"})");
    folder.write("content/tables/tb_hero.csv",
                 "Id,Motion,Name,DetailsText,Code,EventName\n1,res/spine/knight/,hero_0001,knight_info,no_key,hero_met\n");
    folder.write("content/tables/tb_item_skin.csv", "Id,DetailsText\n1,hero_0001\n");
    const ToolRun run = check("");
    EXPECT_THAT(run.output, HasSubstr("tb_item_skin.csv:2: no text hero_0001_01\nthe content lacks 4 "));
    EXPECT_THAT(run.output, HasSubstr("shop.layout:1: no picture res/ui/frame.png"));
    EXPECT_THAT(run.output, HasSubstr("tb_hero.csv:2: no skeleton res/spine/knight/"));
    EXPECT_THAT(run.output, HasSubstr("tb_hero.csv:2: no text knight_info\n"));
}

TEST_F(ContentCheck, ListsOwnFilesAndColumnsThatNothingUses)
{
    for (const char* file : {"card_Pip.png", "card_pip.png", "slot_01.png", "words_ko/res/ui/slot_01.png", "words_kr/res/ui/slot_01.png",
                             "tower.png", "sound/march.ogg"})
        folder.write(std::string("content/files/") + file, "");
    folder.write("content/files/sound/sound.plist", "<string>sound/march.ogg</string>");
    folder.write("lists/files.list", "1 card_Pip.png\n");
    folder.write("lists/pictures.list", "0 card_pip.png\n");
    folder.write("code/Shop.cpp",
                 R"(show("res/ui/", "slot_%02d.png", "res/ui/slot_01.png", "tower.png", "sound.plist", "Id", "Icon", "Hero");)");
    folder.write("content/tables/heroes.lua", "row('tb_hero', {Id = 1, Hero2 = 5, Icom = 'tower.png'})");
    const ToolRun run("contentcheck", {"--unused", folder.path("code"), folder.path("content"), folder.path("lists")});
    EXPECT_TRUE(run.succeeded);
    const std::string advice = " replaces no sample, and nothing names it. Is its name misspelt?\n";
    EXPECT_EQ(run.output, folder.path("content/tables/heroes.lua") + ": nothing reads the column Icom of tb_hero. Is its name misspelt?\n" +
                              folder.path("content/files/card_Pip.png") + advice +
                              folder.path("content/files/words_kr/res/ui/slot_01.png") + advice);
}

TEST_F(ContentCheck, RefusesFaultyTextsAndGapsInCompleteLanguages)
{
    folder.write("content/translations/de/direct/shop.csv", "key,en,de\nhello,Hello,Hallo %d\n");
    EXPECT_THAT(check("").output, HasSubstr("shop.csv:2: hello: other placeholders"));
    folder.write("content/translations/de/direct/shop.csv", "key,en,de\nhello,Hi,Hallo\n");
    folder.write("content/translations/fr/direct/shop.csv", "key,fr\nhello,Salut\n");
    const std::string code = "say(text(\"hello\"));";
    EXPECT_TRUE(check(code).succeeded);
    EXPECT_THAT(check(code).output, HasSubstr("de: 2 texts are missing, 1 are older"));
    folder.write("content/translations/complete.txt", "fr\n");
    EXPECT_THAT(check(code).output, HasSubstr("shop.csv:2: ui_0001_01: missing from"));
    EXPECT_FALSE(check(code).succeeded);
    folder.write("content/texts/direct/shop.csv", "key,en,cn,kr\nhello,Hello,你好,\n");
    EXPECT_THAT(check(code).output, HasSubstr("shop.csv:2: hello: kr is empty"));
}
