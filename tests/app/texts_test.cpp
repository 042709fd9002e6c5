#include "app/Texts.h"
#include "app/FinderLocaleManager.h"
#include "app/PlayerPrefs.h"
#include "app/StringTable.h"
#include "engine/core/TextCodes.h"
#include "engine/storage/Config.h"
#include "engine/storage/Files.h"
#include "engine/text/Font.h"
#include "tests/GameTest.h"

using namespace engine;
using Languages = LanguageManager;

namespace {

class Texts : public GameTest {
protected:
    void download(const std::string& name, const std::string& content)
    {
        Files::write(Files::writablePath() + "Resources/" + name, content);
        frames();
    }

    FinderLocaleManager& finder = *FinderLocaleManager::getInstance();
    Languages& languages = *Languages::getInstance();
};

TEST_F(Texts, ExistInEveryTableOfEveryLanguage)
{
    for (int number = 0; number < Languages::LanguageCount; ++number) {
        const auto language = Languages::LanguageType(number);
        languages.setLanguage(language);
        for (const char* kind : {"direct", "db", "descript", "server_code", "system", "terms", "talkbox", "lock"})
            EXPECT_TRUE(finder.getFile(std::string("%s_") + kind + ".json").isRead()) << kind << number;
        EXPECT_EQ(languages.getStrName(language), languages.getStrNameCDN(language));
    }
    EXPECT_EQ(finder.getStringByLanguage("%s_direct.json", "ui_0094", Languages::Korean), "언어");
    EXPECT_EQ(finder.getStringByLanguage("%s_direct.json", "ui_0094", Languages::SimplifiedChinese), "语言");
}

TEST_F(Texts, HaveLettersInTheFontsOfTheirLanguage)
{
    const LanguageManager::LanguageType before = languages.getLanguage();
    for (int number = 0; number < Languages::LanguageCount; ++number) {
        languages.setLanguage(Languages::LanguageType(number));
        std::set<char32_t> letters;
        for (const char* kind : {"direct", "db", "descript", "server_code", "system", "terms", "talkbox", "noncdn"})
            for (const std::string& text : finder.getFile(std::string("%s_") + kind + ".json").getTexts())
                for (std::size_t at = 0; at < text.size();) letters.insert(readLetter(text, at));
        EXPECT_GT(letters.size(), 50u) << number;
        for (const char32_t letter : letters)
            if (letter >= ' ' && letter != 0x200B)
                EXPECT_NE(Fonts::find(languages.getFont())->getLetter(letter).glyph, 0u) << number << " U+" << std::hex << int(letter);
    }
    languages.setLanguage(before);
}

TEST_F(Texts, FollowTheLanguageAndANewDownload)
{
    EXPECT_EQ(text("data_0022_02", 7), "Zone 7");
    languages.setLanguage(Languages::Korean);
    EXPECT_EQ(text("data_0022_02", 7), "7지역");
    download("json/ko/ko_direct.json", R"({"k": "one", "k": "two"})");
    EXPECT_EQ(text("k"), "one");
    download("json/ko/ko_direct.json", R"({"k": "uno", "k": "due"})");
    EXPECT_EQ(text("k"), "uno");
}

TEST_F(Texts, LookAtTheDiskOncePerFrameExceptAfterAnInstallation)
{
    download("json/en/en_direct.json", R"({"k": "old"})");
    EXPECT_EQ(text("k"), "old");
    dataFolder().write("Resources/json/en/en_direct.json", R"({"k": "newer"})");
    EXPECT_EQ(text("k"), "old");
    finder.setIsJsonFile(true);
    EXPECT_EQ(text("k"), "newer");
}

TEST_F(Texts, FallBackWhereAKeyOrAWholeTableIsMissing)
{
    allowWarning("no text");
    EXPECT_EQ(finder.getServerCode("advertise", -5555), "advertise_-5555");
    EXPECT_EQ(finder.getStringByLanguage("%s_direct.json", "k", Languages::SimplifiedChinese), "key:k-lan:8");
    EXPECT_EQ(finder.getStringByLanguage("%s_none.json", "k", Languages::Korean), "");
    for (const char* damaged : {"", "{\"k\": \"cut", "{\"k\": \"v\"} more", "[\"k\"]", "{\"k\": 1}"}) {
        download("json/en/en_direct.json", damaged);
        EXPECT_EQ(text("k"), "k") << damaged;
        EXPECT_EQ(finder.getString("%s_direct.json", "k", "%d+"), "%d+") << damaged;
    }
}

TEST_F(Texts, FromADownloadCannotMisuseTheirArguments)
{
    download("json/en/en_direct.json", R"({"k": "%d of %n, %s"})");
    EXPECT_EQ(text("k", 3), "3 of %n, %s");
}

TEST_F(Texts, ComeFromTheShippedTableUntilTheOthersAreThere)
{
    allowWarning("no text");
    finder.setIsJsonFile(false);
    EXPECT_EQ(dbText("LANGUAGE_0003"), "Deutsch");
    EXPECT_EQ(finder.getString("%s_direct.json", "ui_0094_03", "fallback"), "ui_0094_03");
    download("default_json/en_noncdn.json", "{");
    EXPECT_EQ(finder.getStringCDN("LANGUAGE_0003"), "");
}

TEST_F(Texts, ForbidSomeNicknames)
{
    download("json/en/en_lock.json", R"({"1": "", "2": "rude"})");
    for (const char* name : {"a b", "a\"", "100%", "annulled", "prudent"}) EXPECT_TRUE(finder.findLockedString(name)) << name;
    for (const char* name : {"Mia", "Rude", "NULL"}) EXPECT_FALSE(finder.findLockedString(name)) << name;
    EXPECT_TRUE(finder.checkString("abc", "xAyBzC"));
    EXPECT_FALSE(finder.checkString("ab", "bxa"));
}

TEST_F(Texts, AreBackInTheEditionsOrTheConfiguredLanguageAfterEveryStart)
{
    allowWarning("language.start");
    const std::pair<ValueMap, Languages::LanguageType> cases[] = {
        {{}, Languages::SimplifiedChinese},
        {{{"language.start", "pt"}}, Languages::Portuguese},
        {{{"language.start", "pt-BR"}}, Languages::SimplifiedChinese},  // no code of a language in the game
    };
    for (const auto& [settings, language] : cases) {
        Config::setOverrides(settings);
        Config::load();
        PlayerPrefs::getInstance()->setForKey("language.initialize", false);
        EXPECT_FALSE(languages.initializeLanguage());
        EXPECT_EQ(languages.getLanguage(), language);
        languages.setLanguage(Languages::Korean);
        EXPECT_TRUE(languages.initializeLanguage());
        EXPECT_EQ(languages.getLanguage(), language);
        languages.setLanguage(Languages::Korean);
        languages.dailyReset();
        EXPECT_EQ(languages.getLanguage(), language);
    }
}

TEST_F(Texts, UseTheirLanguagesFontOnceItIsDownloaded)
{
    languages.setLanguage(Languages::Korean);
    languages.setIsFontFile(false);
    EXPECT_EQ(languages.getFont() + languages.getPriceFont(3991), "");
    languages.setIsFontFile(true);
    EXPECT_EQ(languages.getFont(), "fonts/MapleK.ttf");
    EXPECT_EQ(languages.getPriceFont(3991), "fonts/NotoSansCJK.ttf");
    EXPECT_EQ(languages.getPriceFont(3993), "res/back_font/MapleK.ttf");

    languages.setLanguage(Languages::LanguageType(14));
    EXPECT_EQ(languages.getFont(), "");
    EXPECT_EQ(languages.getLanguageSoundCode(), "cs");
    EXPECT_EQ(languages.getStrName(languages.getLanguage()), "English");
}

TEST_F(Texts, KnowDeviceCodesAndTheGermanComma)
{
    for (const auto& [code, number] : {std::pair{"zh-Hant-HK", 9}, {"zh", 8}, {"mx", 10}, {"in", 7}, {"pl", 0}, {"id in", 0}, {"", 0}})
        EXPECT_EQ(Languages::convertLanguageTypeCode(code), number) << code;
    EXPECT_THAT(Languages::splitString("a,,b", ","), testing::ElementsAre("a", "b"));
    EXPECT_THAT(Languages::splitString(",,", ","), testing::ElementsAre(",,"));
    EXPECT_EQ(languages.gLanguage("12.50", "."), "12.50");
    languages.setLanguage(Languages::German);
    EXPECT_EQ(languages.gLanguage("12.50", "."), "12,50");
}

}  // namespace
