/*
 * Turns a text into letters with glyphs and widths, all relative to the font size, and breaks them
 * into lines. shape comes first; it sends only words with joining or combining letters through
 * HarfBuzz, and the rest get their glyphs one by one. wrap then fills line after line and may be
 * repeated with other limits, since it only reads the letters. balance, called after it with the
 * same limit, moves the breaks without changing the number of lines. Letters stay in reading order
 * throughout, and fromLeft gives the order for drawing.
 */
#include "engine/text/Paragraph.h"

#include "engine/core/TextCodes.h"

#include <hb.h>

#include <algorithm>
#include <limits>
#include <numeric>

namespace engine {

namespace {

struct Range {
    char32_t first, last;
};

template <std::size_t N>
bool isIn(const Range (&ranges)[N], char32_t code)
{
    return std::any_of(std::begin(ranges), std::end(ranges), [code](Range range) { return code >= range.first && code <= range.last; });
}

/// Letters that need the shaper: marks, letters that change their neighbours, and scripts that join or reorder letters.
constexpr Range kShaped[] = {
    {0x300, 0x36F},   {0x590, 0x109F},    {0x1100, 0x11FF},   {0x1700, 0x1CFF},   {0x200C, 0x200F},   {0x20D0, 0x20FF},
    {0x302A, 0x302F}, {0x3099, 0x309A},   {0xA800, 0xABFF},   {0xFB1D, 0xFDFF},   {0xFE00, 0xFE0F},   {0xFE20, 0xFE2F},
    {0xFE70, 0xFEFE}, {0x10A00, 0x1107F}, {0x1F1E6, 0x1F1FF}, {0x1F3FB, 0x1F3FF}, {0xE0000, 0xE01EF},
};

constexpr Range kRightToLeft[] = {{0x590, 0x8FF}, {0xFB1D, 0xFDFF}, {0xFE70, 0xFEFE}};

/// Chinese and Japanese letters, after which lines may always end. Thai texts have zero-width spaces (U+200B) between words.
constexpr Range kLoose[] = {{0x2E80, 0x2FFF}, {0x3001, 0x30FF}, {0x31F0, 0x31FF}, {0x3400, 0x4DBF},
                            {0x4E00, 0x9FFF}, {0xF900, 0xFAFF}, {0xFF00, 0xFF9F}, {0x20000, 0x3FFFF}};

constexpr Range kKatakana[] = {{0x30A1, 0x30FA}, {0x30FC, 0x30FE}, {0xFF66, 0xFF9F}};

/// Lines can't begin with these, or with small Japanese letters and signs that lengthen or repeat the previous one.
constexpr std::u32string_view kClosing =
    U"!%),.:;?]}»’”…‰℃、。〉》」』】〕〗〙〟！％），．：；？］｝｡｣､・～〜ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ";
constexpr std::u32string_view kOpening = U"([{«‘“〈《「『【〔〖〘〝（［｛｢";

/// Signs where a reader pauses, and others that end a phrase in a script without spaces.
constexpr std::u32string_view kPauses = U"!,.:;?…。！，．：；？｡";
constexpr std::u32string_view kPhraseEnds = U"、､的を";
// What a break costs, on the scale of costOf: 0.1 is as bad as a centred line about 32% off the
// average width, 0.4 as one about 63% off.
constexpr float kTieOfWords = 0.1f, kTieOfPhrases = 0.2f, kTieOfLetters = 0.4f;
constexpr float kTieOfKatakana = 1;                          ///< they spell one word
constexpr float kShortWord = 1.8f, kTieOfShortWords = 0.2f;  ///< "a", "of", "the" and similar words belong to the next one

constexpr std::size_t kMostBalancedLines = 6;
constexpr float kShortestEnd = 4;  ///< for texts that aren't centred, relative to the font size

constexpr std::string_view kInColor = "\uFE0F";  // after a sign that is meant as an emoji

bool isBlank(char32_t code)
{
    // The figure space (U+2007) is left out and counts as a plain letter. The zero-width space
    // (U+200B) is blank, but gets no width in addPlain.
    return code == ' ' || code == '\t' || code == 0x3000 || (code >= 0x2000 && code <= 0x200B && code != 0x2007);
}

/// Letters without a shape or width.
bool isSilent(char32_t code) { return (code < 0x20 && code != '\n' && code != '\t') || (code >= 0x7F && code < 0xA0) || code == 0xFEFF; }

Paragraph::Kind kindOf(char32_t code)
{
    using Kind = Paragraph::Kind;
    if (code == '\n') return Kind::Break;
    if (isBlank(code)) return Kind::Blank;
    // Tested before the loose letters, because signs like 、 are in both lists and mustn't begin a
    // line.
    if (kClosing.find(code) != std::u32string_view::npos) return Kind::Closing;
    return code >= 0xE00 && isIn(kLoose, code) ? Kind::Loose : Kind::Plain;
}

float tieOf(char32_t code, Paragraph::Kind kind)
{
    // Pauses come first, as the cheapest places to end a line. Closing signs from the Japanese
    // ranges, such as small kana, tie like letters.
    if (kPauses.find(code) != std::u32string_view::npos) return 0;
    if (kPhraseEnds.find(code) != std::u32string_view::npos) return kTieOfPhrases;
    const bool isJapanese = kind == Paragraph::Kind::Closing && isIn(kLoose, code);
    return kind == Paragraph::Kind::Loose || isJapanese ? kTieOfLetters : kTieOfWords;
}

/// The text that the shaper gets at once. Spaces between right-to-left words are included, so that these keep their order.
struct Word {
    std::size_t end = 0;
    bool needsShaper = false;
};

Word wordAt(std::string_view text, std::size_t begin)
{
    Word word{begin, false};
    char32_t last = 0;
    for (std::size_t at = begin; at < text.size();) {
        const char32_t code = readLetter(text, at);
        if (code == '\n') break;
        if (isBlank(code)) {
            std::size_t next = at;
            // A blank stays in the word only between two right-to-left letters. Otherwise the word
            // ends before it, because word.end hasn't been moved yet.
            if (!isIn(kRightToLeft, last) || next >= text.size() || !isIn(kRightToLeft, readLetter(text, next))) break;
        }
        if (code >= 0x300 && isIn(kShaped, code)) word.needsShaper = true;
        last = code;
        word.end = at;
    }
    return word;
}

/// Gives the shaper the next part of a word that can be shown with a single font, and returns the font; null if there is nothing to show.
/// Marks and joiners stay with the letter before them if its font can show them.
Typeface* gatherRun(Font& font, std::string_view text, std::size_t& at, std::size_t end, hb_buffer_t* buffer)
{
    Typeface* face = nullptr;
    while (at < end) {
        const std::size_t start = at;
        const char32_t code = readLetter(text, at);
        if (code == 0 || isSilent(code)) continue;
        // Joiners and variation selectors need no glyph of their own to stay with the letter
        // before them.
        const bool follows = face && (face->getGlyph(code) || code == 0x200D || (code >= 0xFE00 && code <= 0xFE0F));
        Typeface* own = follows && (isIn(kShaped, code) || isBlank(code)) ? face : font.getLetter(code).face;
        if (text.substr(at).starts_with(kInColor))
            if (Typeface* emoji = Fonts::findEmoji(code)) own = emoji;
        if (!own) {
            at = end;
            return nullptr;
        }
        if (face && own != face) {
            // Gives this letter back, so that the next call begins with it.
            at = start;
            return face;
        }
        face = own;
        // The byte offset serves as the cluster, by which addShaped finds the letter again.
        hb_buffer_add(buffer, code, unsigned(start));
    }
    return face;
}

}  // namespace

void Paragraph::shape(Font& font, std::string_view text)
{
    letters_.clear();
    glyphs_.clear();
    for (std::size_t at = 0; at < text.size();) {
        const Word word = wordAt(text, at);
        if (word.needsShaper) {
            shapeWord(font, text, at, word.end);
            at = word.end;
            continue;
        }
        // A space or line break is an empty word; then this takes only that letter.
        do {
            const std::size_t start = at;
            const char32_t code = readLetter(text, at);
            if (code == 0 || isSilent(code)) continue;
            if (code == '\n')
                letters_.push_back({std::uint32_t(start), std::uint32_t(glyphs_.size()), 0, Kind::Break});
            else
                addPlain(font.getLetter(code == '\t' ? U' ' : code), start, code);
        } while (at < word.end);
    }
}

void Paragraph::addPlain(const Font::Letter& letter, std::size_t start, char32_t code)
{
    const Kind kind = kindOf(code);
    letters_.push_back({std::uint32_t(start), std::uint32_t(glyphs_.size()), std::uint16_t(kind != Kind::Blank), kind,
                        kOpening.find(code) != std::u32string_view::npos, tieOf(code, kind), code == 0x200B ? 0 : letter.advance, false,
                        isIn(kKatakana, code)});
    if (kind != Kind::Blank) glyphs_.push_back({letter.face, letter.glyph, 0, 0});
}

void Paragraph::shapeWord(Font& font, std::string_view text, std::size_t begin, std::size_t end)
{
    // Reused for every run of every paragraph, so it has to be cleared each time and can't serve
    // two threads at once.
    static hb_buffer_t* buffer = hb_buffer_create();
    // Kerning and ligatures are off, so that shaped words are spaced like those that addPlain puts
    // together letter by letter.
    constexpr hb_feature_t kPlainWidths[] = {{HB_TAG('k', 'e', 'r', 'n'), 0, 0, HB_FEATURE_GLOBAL_END},
                                             {HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END}};

    for (std::size_t at = begin; at < end;) {
        hb_buffer_clear_contents(buffer);
        Typeface* face = gatherRun(font, text, at, end, buffer);
        if (!face) continue;
        // Clearing the buffer also resets its content type, which must be set before script and
        // direction can be guessed.
        hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(face->getShaper(), buffer, kPlainWidths, 2);
        addShaped(*face, text, buffer);
    }
}

void Paragraph::addShaped(Typeface& face, std::string_view text, hb_buffer_t* buffer)
{
    // Letters stay in reading order, in which lines are broken.
    const bool leftwards = HB_DIRECTION_IS_BACKWARD(hb_buffer_get_direction(buffer));
    // HarfBuzz returns right-to-left glyphs from left to right. This turns the clusters round, but
    // keeps the order of the glyphs within each.
    if (leftwards) hb_buffer_reverse_clusters(buffer);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const float unit = face.getUnit();
    for (unsigned i = 0; i < count; ++i) {
        // Glyphs of the same cluster form one letter: an e and a combining accent become a single
        // letter, with one glyph or two.
        if (i == 0 || infos[i].cluster != infos[i - 1].cluster) {
            std::size_t start = infos[i].cluster;
            const char32_t code = readLetter(text, start);
            letters_.push_back({infos[i].cluster, std::uint32_t(glyphs_.size()), 0, kindOf(code),
                                kOpening.find(code) != std::u32string_view::npos, tieOf(code, kindOf(code)), 0, leftwards,
                                isIn(kKatakana, code)});
        }
        Letter& letter = letters_.back();
        // After shaping, codepoint holds the glyph's index. The advance so far is where the pen
        // stands within the letter.
        glyphs_.push_back({&face, infos[i].codepoint, letter.advance + float(places[i].x_offset) * unit, float(places[i].y_offset) * unit});
        letter.advance += float(places[i].x_advance) * unit;
        ++letter.glyphs;
    }
}

bool Paragraph::mayBreakBefore(std::size_t letter) const
{
    // There must be a letter before this one, so letter has to be above 0.
    const Letter& before = letters_[letter - 1];
    const Letter& here = letters_[letter];
    // Blanks stay at the end of their line, and opening signs go with what follows them.
    if (here.kind == Kind::Blank || here.kind == Kind::Closing || before.opens) return false;
    if (before.kind == Kind::Blank || before.kind == Kind::Loose || here.kind == Kind::Loose) return true;
    // After closing signs, the letter before them decides: a line may end after the 。 in 日。本, but
    // not after the point in a.b.
    std::size_t closed = letter - 1;
    while (closed > 0 && letters_[closed].kind == Kind::Closing) --closed;
    return closed < letter - 1 && letters_[closed].kind == Kind::Loose;
}

float Paragraph::tieBefore(std::size_t letter) const
{
    std::size_t before = letter - 1;
    while (before > 0 && letters_[before].kind == Kind::Blank) --before;
    const bool joinsScripts = letters_[before].kind == Kind::Plain && letters_[letter].kind == Kind::Loose;  // as in "30秒"
    const float tie = joinsScripts ? kTieOfLetters : letters_[before].tie;
    if (before == letter - 1) return letters_[before].isKatakana && letters_[letter].isKatakana ? kTieOfKatakana : tie;
    // A short word such as "of" is better carried to the next line, unless it ends with a pause or
    // only a zero-width space follows it.
    const bool leadsOn = tie > 0 && letters_[before].kind == Kind::Plain && letters_[letter - 1].advance > 0;
    // A blank also lowers a high tie: the 0.4 after a Japanese letter becomes 0.1 if a space
    // follows.
    return leadsOn && widthOfWord(before) < kShortWord ? kTieOfShortWords : std::min(tie, kTieOfWords);
}

float Paragraph::widthOfWord(std::size_t last) const
{
    float width = 0;
    for (std::size_t i = last + 1; i-- > 0 && letters_[i].kind != Kind::Blank && letters_[i].kind != Kind::Break;)
        width += letters_[i].advance;
    return width;
}

Paragraph::Line Paragraph::lineOf(std::size_t begin, std::size_t end) const
{
    double width = 0;
    for (std::size_t i = begin; i < end; ++i) width += letters_[i].advance;
    return {begin, end, float(width)};
}

void Paragraph::addLine(std::size_t begin, std::size_t end)
{
    lines_.push_back(lineOf(begin, end));
    width_ = std::max(width_, lines_.back().width);
}

std::size_t Paragraph::takeLine(std::size_t begin, float limit)
{
    std::size_t lastBreak = begin, lastFitting = begin;
    double width = 0;
    for (std::size_t i = begin; i < letters_.size(); ++i) {
        const Letter& letter = letters_[i];
        if (letter.kind == Kind::Break) {
            // The line break itself belongs to no line, nor do blanks that went beyond the limit.
            addLine(begin, lastFitting);
            return i + 1;
        }
        if (i > begin && mayBreakBefore(i)) lastBreak = i;
        width += letter.advance;
        // The first letter is taken even if it is too wide; otherwise wrap would never get on.
        if (limit <= 0 || width <= limit || i == begin) {
            lastFitting = i + 1;
        } else if (letter.kind != Kind::Blank) {
            // A word that is too wide for a line is broken where the line ends.
            const std::size_t next = lastBreak > begin ? lastBreak : i;
            // With letters 1 wide and a limit of 5, "abc def" overflows at the e. The next line
            // then begins at the d, and end goes back over the space, which leaves "abc".
            std::size_t end = next;
            while (end > begin && letters_[end - 1].kind == Kind::Blank) --end;
            addLine(begin, end);
            return next;
        }
    }
    addLine(begin, lastFitting);
    return letters_.size();
}

void Paragraph::wrap(float limit)
{
    lines_.clear();
    width_ = 0;
    // A line break at the end doesn't add another line. An empty text has one line.
    std::size_t next = 0;
    do next = takeLine(next, limit);
    while (next < letters_.size());
}

void Paragraph::balance(float limit, bool isCentred)
{
    const auto isLoose = [](const Letter& letter) { return letter.kind == Kind::Loose; };
    if (limit <= 0 || (!isCentred && std::none_of(letters_.begin(), letters_.end(), isLoose))) return;
    const auto follows = [this](const Line& line) { return line.begin > 0 && letters_[line.begin - 1].kind != Kind::Break; };
    for (auto begin = lines_.begin(); begin != lines_.end();) {
        // Each group reaches up to the next line break in the text, which must stay where it is.
        const auto end = std::find_if_not(begin + 1, lines_.end(), follows);
        balanceLines({begin, end}, limit, isCentred);
        begin = end;
    }
    width_ = 0;
    for (const Line& line : lines_) width_ = std::max(width_, line.width);
}

/// Finds the best way to break the text into the same number of lines, by the lowest cost.
void Paragraph::balanceLines(std::span<Line> lines, float limit, bool isCentred) const
{
    if (lines.size() < 2 || lines.size() > kMostBalancedLines) return;
    const std::size_t begin = lines.front().begin, end = lines.back().end;
    const float alike = lineOf(begin, end).width / float(lines.size());
    // Centred lines are compared with the average width: 8 instead of 10 costs 0.04. Others are
    // compared with the limit: 8 of 10 costs 0.02. Their last line costs something only if it is
    // shorter than 4 or half the limit: with a limit of 10, a width of 1 costs 0.75 * 0.75 / 2,
    // about 0.28.
    const auto costOf = [&](float width, bool isLast) {
        if (isCentred) return (width / alike - 1) * (width / alike - 1);
        const float gap = isLast ? std::max(0.f, 1 - width / std::min(kShortestEnd, limit / 2)) : 1 - width / limit;
        return gap * gap / 2;
    };
    std::vector<std::size_t> cuts{begin};
    for (std::size_t i = begin + 1; i < end; ++i)
        if (mayBreakBefore(i)) cuts.push_back(i);
    cuts.push_back(end);

    struct Way {
        float cost = std::numeric_limits<float>::infinity();
        std::size_t from = 0;  ///< the break where its last line begins
        Line last;
    };
    // ways[count][to] is the cheapest way to put the text up to cuts[to] into exactly count lines;
    // an infinite cost means that none has been found.
    std::vector ways(lines.size() + 1, std::vector<Way>(cuts.size()));
    ways[0][0].cost = 0;
    for (std::size_t to = 1; to < cuts.size(); ++to) {
        std::size_t lineEnd = cuts[to];
        while (lineEnd > begin && letters_[lineEnd - 1].kind == Kind::Blank) --lineEnd;
        // The end of the group isn't a chosen break, so it costs nothing extra.
        const float tie = cuts[to] < end ? tieBefore(cuts[to]) : 0;
        // Going backwards makes the line longer each time, so the first one over the limit ends
        // the search.
        for (std::size_t from = to; from-- > 0;) {
            const Line line = lineOf(cuts[from], lineEnd);
            if (line.width > limit) break;
            const float cost = costOf(line.width, cuts[to] == end) + tie;
            for (std::size_t count = 1; count <= lines.size(); ++count) {
                const float whole = ways[count - 1][from].cost + cost;
                if (whole < ways[count][to].cost) ways[count][to] = {whole, from, line};
            }
        }
    }
    std::size_t cut = cuts.size() - 1;
    if (ways.back()[cut].cost == std::numeric_limits<float>::infinity()) return;  // a word is wider than a line
    // The best way is known only from its end, so the lines are filled in from last to first; from
    // tells where the one before ends.
    for (std::size_t count = lines.size(); count > 0; --count) {
        lines[count - 1] = ways[count][cut].last;
        cut = ways[count][cut].from;
    }
}

std::vector<std::size_t> Paragraph::fromLeft(const Line& line) const
{
    std::vector<std::size_t> order(line.end - line.begin);
    std::iota(order.begin(), order.end(), line.begin);
    const auto leftwards = [this](std::size_t letter) { return letters_[letter].leftwards; };
    // Each run of right-to-left letters is turned round and the others stay: if 2, 3 and 4 are
    // leftwards, 0 to 5 become 0 1 4 3 2 5.
    for (auto run = order.begin(); (run = std::find_if(run, order.end(), leftwards)) != order.end();) {
        const auto end = std::find_if_not(run, order.end(), leftwards);
        std::reverse(run, end);
        run = end;
    }
    return order;
}

bool Paragraph::hasWordWider(float limit) const
{
    double width = 0;
    for (std::size_t i = 0; i < letters_.size(); ++i) {
        const bool ends = letters_[i].kind == Kind::Blank || letters_[i].kind == Kind::Break;
        // Starts again before the letter is added, so that a letter after a possible break counts
        // for the new piece.
        if (ends || (i > 0 && mayBreakBefore(i))) width = 0;
        if (!ends) width += letters_[i].advance;
        // Unlike in wrap, a limit of 0 doesn't mean "no limit" here; the label asks only if its
        // area has a width.
        if (width > limit) return true;
    }
    return false;
}

}  // namespace engine
