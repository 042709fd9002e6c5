/*
 * These tests measure labels and check where their lines break, using real fonts. Most line breaks
 * are tested on Paragraph directly, through a helper that shapes a text, wraps and balances it,
 * and joins the lines with "|". Widths are compared with those of other texts, so few numbers
 * depend on the font. The last tests cover shrinking and aligning in an area, and the sizes in
 * which glyphs are drawn.
 */
#include "engine/text/Label.h"

#include "engine/text/Font.h"
#include "engine/text/GlyphPages.h"
#include "engine/text/Paragraph.h"
#include "tests/ContentTest.h"

#include <ft2build.h>
#include FT_FREETYPE_H

using namespace engine;

namespace {

using Labels = EngineTest;
using SampleFonts = ContentTest;

float widthOf(std::string_view text, float size = 20) { return Label::create(text, size)->getContentSize().width; }

/// The lines of a text that is wrapped to the width of another one, joined with "|".
std::string wrapped(std::string_view text, std::string_view widest, AlignX align = AlignX::Left)
{
    Paragraph paragraph;
    paragraph.shape(*Fonts::find(""), text);
    // Paragraph measures at size 1, so the limit does too. The small extra keeps rounding from
    // breaking a text that is exactly as wide as the limit.
    const float limit = widthOf(widest, 1) + 0.001f;
    paragraph.wrap(limit);
    paragraph.balance(limit, align == AlignX::Center);
    const auto& letters = paragraph.getLetters();
    // Lines count in letters, but the text is cut in bytes. The end of the last line is one past
    // the last letter, which has no start of its own.
    const auto byteOf = [&](std::size_t letter) { return letter < letters.size() ? letters[letter].start : text.size(); };
    std::string result;
    for (const Paragraph::Line& line : paragraph.getLines()) {
        result += line.begin > 0 ? "|" : "";
        result += text.substr(byteOf(line.begin), byteOf(line.end) - byteOf(line.begin));
    }
    return result;
}

}  // namespace

TEST_F(Labels, HaveTheSameLineHeightInEveryScript)
{
    // A "\r\n" is one break, and a break at the very end adds no line: "a\n" has one, "a\n\nb" has
    // three. The empty text still has the height of one line.
    const std::pair<const char*, int> cases[] = {{"", 1},   {"Gold", 1},   {"a金b", 1}, {"골드", 1}, {"ทองคำ", 1}, {"ذهب", 1},
                                                 {"💎", 1}, {"a\r\nb", 2}, {"a\n", 1},  {" \n ", 2}, {"a\n\nb", 3}};
    // A line is 1.2 times the font size, so 36 for size 30, whichever fallback font its letters
    // come from.
    for (const auto& [text, lines] : cases) EXPECT_FLOAT_EQ(Label::create(text, 30)->getContentSize().height, 36.f * lines) << text;
    EXPECT_EQ(widthOf(""), 0);
}

TEST_F(Labels, HaveLettersForEveryLanguageOfTheGame)
{
    for (const char32_t letter : std::u32string_view(U"aßğЖệก한あ简繁💎"))
        EXPECT_NE(Fonts::find("fonts/not downloaded yet.ttf")->getLetter(letter).glyph, 0u) << int(letter);
}

TEST_F(SampleFonts, UseFallbackLettersWithTheSameWeightAndForTheChosenLanguage)
{
    const std::pair<const char*, const char*> regions[] = {{"zh-cn", "SC"}, {"zh-tw", "TC"}, {"ja", "JP"}, {"ko", "KR"}};
    for (const auto& [language, region] : regions) {
        Fonts::setLanguage(language);
        for (const auto& [file, bold] : {std::pair{"", false}, {"fonts/NotoSansCJK.ttf", true}, {"fonts/MiSans-Bold.ttf", true}}) {
            Font* font = Fonts::find(file);
            // The same character is drawn differently in each region, so the chosen language
            // decides which family supplies it.
            EXPECT_EQ(font->getLetter(U'骨').face->getOutlines()->family_name, "Noto Sans CJK " + std::string(region)) << file;
            for (const char32_t letter : {U'a', U'骨', U'ก'}) EXPECT_EQ(font->getLetter(letter).face->isBold(), bold) << file;
        }
    }
    // The language is shared by all fonts, so it must not stay Korean for later tests.
    Fonts::setLanguage("en");
}

TEST_F(Labels, ShowAnEmojiOfSeveralCodesAsOnePicture)
{
    // A heart with a selector, a skin tone, a flag of two letters and a joined pair: each must
    // take the width of a single emoji.
    for (const char* emoji : {"😀", "❤️", "👍🏽", "🇰🇷", "👩‍🚀"}) EXPECT_FLOAT_EQ(widthOf(emoji), widthOf("💎")) << emoji;
}

TEST_F(Labels, AreAsWideAsTheirLettersWhateverTheyLookLike)
{
    // Neither kerning between "A" and "V" nor a ligature for "fi" may change the width.
    EXPECT_FLOAT_EQ(widthOf("AVfi"), widthOf("A") + widthOf("V") + widthOf("f") + widthOf("i"));
    EXPECT_FLOAT_EQ(widthOf("Gold 金", 70), 5 * widthOf("Gold 金", 14));
    // Broken UTF-8 takes no space. The literal is split because "b" is a hexadecimal digit and
    // would be read as part of the escape before it.
    EXPECT_FLOAT_EQ(widthOf("a\xE9\x87"
                            "b\xFF\xE9"),
                    widthOf("ab"));

    Label* label = Label::create();
    label->setOutline(Color::black, 4);
    label->setShadow();
    // The colour and the end mark are removed, but "[#oops]" is no colour and stays as text.
    // Outline and shadow add no width.
    label->setMarkedText("a[#ffcc00]b[/][#oops]");
    EXPECT_FLOAT_EQ(label->getContentSize().width, widthOf("ab[#oops]"));
    label->setString("a[#ffcc00]b[/][#oops]");
    // A plain string keeps its marks: 1 + 9 + 1 + 3 + 7 = 21 letters.
    EXPECT_EQ(label->getLetterCount(), 21);
}

TEST_F(Labels, WrapWhereTheirLanguageAllowsIt)
{
    // Spaces at a break belong to neither line, so the second one begins with its word.
    EXPECT_EQ(wrapped("one two   three", "one two"), "one two|three");
    EXPECT_EQ(wrapped("one      \ntwo", "one  "), "one  |two");
    EXPECT_EQ(wrapped("0000000", "000"), "000|000|0");
    // "00W" doesn't fit behind "i" and is too wide for a line of its own. It starts a new line and
    // is split there.
    EXPECT_EQ(wrapped("i 00W", "i 00"), "i|00|W");
    EXPECT_EQ(wrapped("一二三四五", "一二三"), "一二三|四五");
    // Three letters would fit, but "。" must not begin a line, so it takes the letter before it
    // along.
    EXPECT_EQ(wrapped("一二三。四", "一二三"), "一二|三。四");
    // An opening bracket must not end a line, so the first line stays shorter than it could be.
    EXPECT_EQ(wrapped("一二（三）", "一二三"), "一二|（三）");
    EXPECT_EQ(wrapped("一。」a", "一。」"), "一。」|a");
    // The long vowel mark can't begin a line, so the break moves one letter forward.
    EXPECT_EQ(wrapped("一スタート", "一スタ"), "一ス|タート");
    EXPECT_EQ(wrapped("كنز البطل ذهب", "كنز البطل"), "كنز البطل|ذهب");
    // Korean breaks at its spaces and not between syllables, although more of them would fit.
    EXPECT_EQ(wrapped("골드 골드골드", "골드골드골"), "골드|골드골드");
    EXPECT_EQ(wrapped("ที่ที่ที่", "ที่ที่"), "ที่ที่|ที่");
    // The zero-width space marks a place to break, which is preferred to filling the line.
    EXPECT_EQ(wrapped("ที่\u200Bที่ที่", "ที่ที่"), "ที่|ที่ที่");
}

TEST_F(Labels, HaveCentredLinesOfSimilarLengthThatBreakBetweenPhrases)
{
    // Filling the first line would leave a single "one" below. Centred, the break moves forward so
    // that the lines are more alike.
    EXPECT_EQ(wrapped("one two one two one", "one two one two", AlignX::Center), "one two one|two one");
    EXPECT_EQ(wrapped("one two. 1 one two 1", "one two one two", AlignX::Center), "one two.|1 one two 1");
    EXPECT_EQ(wrapped("00000 0000 a 00000 00000", "00000 0000 a 00", AlignX::Center), "00000 0000|a 00000 00000");
    // The digits are too wide for one line, so they are filled up to the limit instead of being
    // evened out.
    EXPECT_EQ(wrapped("one two 000000000", "one two", AlignX::Center), "one two|000000|000");
    EXPECT_EQ(wrapped("一二三四五六", "一二三四五", AlignX::Center), "一二三|四五六");
    EXPECT_EQ(wrapped("ダンジョンの鍵", "ダンジョンの", AlignX::Center), "ダンジョン|の鍵");
    EXPECT_EQ(wrapped("火のダンジョンの鍵", "火のダンジョン", AlignX::Center), "火のダンジョン|の鍵");
    // Line breaks in the text remain, and each part between them is balanced by itself.
    EXPECT_EQ(wrapped("一二，三四五六七。\n一二", "一二三四五六", AlignX::Center), "一二，|三四五六七。|一二");
    EXPECT_EQ(wrapped("一二三的四五六七八九", "一二三四五六七八", AlignX::Center), "一二三的|四五六七八九");
    EXPECT_EQ(wrapped("一二三四五 +7.8%", "一二三四五六", AlignX::Center), "一二三四五|+7.8%");
}

TEST_F(Labels, FillTheirLinesButKeepChineseAndJapanesePhrasesTogether)
{
    EXPECT_EQ(wrapped("one two one two one", "one two one two"), "one two one two|one");
    // Eleven letters would fit, but the line ends after the comma in sixth place.
    EXPECT_EQ(wrapped("一二三四五，六七八九一二三四五。", "一二三四五六七八九一二"), "一二三四五，|六七八九一二三四五。");
    // Thirteen of the fourteen letters would fit and leave one alone. The break comes after ten,
    // so that the last line has four.
    EXPECT_EQ(wrapped("一二三四五六七八九一二三四五", "一二三四五六七八九一二三四"), "一二三四五六七八九一|二三四五");
}

TEST_F(Labels, ShrinkToFitTheirAreaAndGrowAgainForAShortText)
{
    Label* label = Label::create("Legendary sword of the north wind", 30);
    label->setArea({200, 36});
    EXPECT_LT(label->getFontSize(), 30);
    EXPECT_LE(label->getContentSize().width, 200.01f);
    EXPECT_LE(label->getContentSize().height, 36.01f);
    label->setString("Sword");
    // The size is worked out from the requested 30 for each text, not from the last shrunken size.
    EXPECT_EQ(label->getFontSize(), 30);

    label->setString("Unbreakable");
    label->setArea({100, 500});
    // A word isn't split as long as a smaller size makes it fit. The result is the largest whole
    // size at which it is at most 100 wide.
    EXPECT_EQ(label->getFontSize(), std::floor(100 / widthOf("Unbreakable", 1)));
    label->setArea({100, 0});
    EXPECT_EQ(label->getFontSize(), 30);
    // A height of 0 sets no limit, so nothing has to shrink. The word is split over two lines of
    // 36 instead.
    EXPECT_FLOAT_EQ(label->getContentSize().height, 72);
    label->setArea({0.1f, 0.1f});
    // The size never falls below 1, even if the text is still too large.
    EXPECT_EQ(label->getFontSize(), 1);
}

TEST_F(Labels, DoNotChangeInAnAreaOfTheirOwnSize)
{
    for (int size = 14; size <= 100; ++size) {
        Label* label = Label::create("Level 37 勇者\nทองคำ 1,234.5K", float(size));
        const Size own = label->getContentSize();
        label->setArea(own);
        // The area is exactly as large as the text, so a rounding error in either direction could
        // shrink or wrap it. Many sizes are tried because such errors depend on the size.
        ASSERT_EQ(label->getContentSize(), own) << size;
    }
}

TEST_F(Labels, AreAlignedInTheirArea)
{
    Label* count = Label::create("12");
    // With this anchor, an area of 100 at x = 50 reaches from 0 to 100.
    count->setAnchorPoint({0.5f, 0});
    count->setPosition(50, 0);
    count->setArea({100, 100});
    EXPECT_FLOAT_EQ(count->getBoundingBox().center().x, 50);
    count->setAlignment(AlignX::Right, AlignY::Top);
    count->setString("12345");
    // The box surrounds the text and not the area, so its right edge is at 100 only if the text is
    // aligned there.
    EXPECT_FLOAT_EQ(count->getBoundingBox().maxX(), 100);
    EXPECT_FLOAT_EQ(count->getBoundingBox().maxY(), 100);
    EXPECT_EQ(count->getPosition(), (Vec2{50, 0}));
}

TEST(Glyphs, AreDrawnInFewSizesForANumberThatShrinks)
{
    std::set<int> sizes;
    int present = 0;
    for (float scale = 2.5f; scale >= 1; scale -= 0.1f) {
        // The size in use is passed back in, so the choice can depend on it. The needed size falls
        // from 75 to about 30, and only 96 and 48 may be drawn on the way, neither smaller than
        // needed.
        present = GlyphPages::chooseSize(30 * scale, present);
        EXPECT_GE(present, 30 * scale);
        sizes.insert(present);
    }
    EXPECT_EQ(sizes, (std::set{96, 48}));
}
