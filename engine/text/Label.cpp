/*
 * Keeps a label's settings together with the results computed from them, which are worked out only
 * when needed. Setters store a value and clear shaped, placed or built, depending on how much has
 * to be redone. Measuring shapes the text once, then wraps it at smaller and smaller sizes until
 * it fits its area. Drawing measures first, makes new quads if the look, the scale or the glyph
 * pages have changed, and hands them to the renderer in batches of one page each.
 */
#include "engine/text/Label.h"

#include "engine/core/Format.h"
#include "engine/core/TextCodes.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Director.h"
#include "engine/text/GlyphPages.h"
#include "engine/text/Paragraph.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {

namespace {

constexpr float kLineHeight = 1.2f;   // relative to the font size
constexpr float kBaseline = 0.25f;    // above the line's lower edge
constexpr float kTolerance = 0.01f;   // a text must fit into an area that is exactly as large
constexpr float kLargestSize = 1000;  // a limit, because texts shrink point by point
// Four corners each make 32768 corners, so the highest index, 32767, fits into 16 bits.
constexpr std::size_t kQuadsPerCall = 8192;

/// From this position on, letters have this colour; without one, they have the label's.
struct Mark {
    std::size_t start = 0;
    std::optional<Color> color;
};

std::optional<Color> readMark(std::string_view text)
{
    constexpr std::string_view kShape = "[#ffcc00]";
    if (text.size() < kShape.size() || text[0] != '[' || text[8] != ']') return {};
    return readColor(text.substr(1, 7));
}

/// Removes the marks from a text. Anything that isn't a valid mark stays.
std::string readMarks(std::string_view text, std::vector<Mark>& marks)
{
    std::string plain;
    for (std::size_t at = 0; at < text.size();) {
        const std::string_view rest = text.substr(at);
        if (const auto color = readMark(rest)) {
            // The mark takes effect at the next byte that is kept: "a[#ffcc00]b[/]c" becomes
            // "abc", with a colour from 1 and none from 2.
            marks.push_back({plain.size(), color});
            at += 9;
        } else if (rest.starts_with("[/]") && !marks.empty() && marks.back().color) {
            // Colours don't nest: this leads back to the label's colour, and a second end mark in
            // a row stays as text.
            marks.push_back({plain.size(), {}});
            at += 3;
        } else {
            plain += text[at++];
        }
    }
    return plain;
}

/// 0 if there is no alignment in that direction; the anchor then refers to the text itself.
float shareOf(AlignX align) { return align == AlignX::Center ? 0.5f : align == AlignX::Right ? 1 : 0; }
float shareOf(AlignY align) { return align == AlignY::Center ? 0.5f : align == AlignY::Top ? 1 : 0; }

std::span<const std::uint16_t> quadTriangles(std::size_t quads)
{
    // Built on the first call and shared by all labels, because the pattern repeats for every
    // quad. The number asked for must not exceed kQuadsPerCall.
    static const std::vector<std::uint16_t> all = [] {
        std::vector<std::uint16_t> triangles;
        for (std::size_t quad = 0; quad < kQuadsPerCall; ++quad)
            for (const int corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(std::uint16_t(4 * quad + corner));
        return triangles;
    }();
    return std::span(all).first(6 * quads);
}

void addQuad(std::vector<Vertex>& corners, Rect place, Rect texture, Color color)
{
    // Places count upwards and textures downwards, so the lower corners take the texture's maxY.
    // The order, round from the lower left, is the one quadTriangles expects.
    corners.push_back({{place.x, place.y}, {texture.x, texture.maxY()}, color});
    corners.push_back({{place.maxX(), place.y}, {texture.maxX(), texture.maxY()}, color});
    corners.push_back({{place.maxX(), place.maxY()}, {texture.maxX(), texture.y}, color});
    corners.push_back({{place.x, place.maxY()}, {texture.x, texture.y}, color});
}

/// The director's statistics, in the lower left corner.
Node* statsLine()
{
    // Allocated and never deleted, so that no label is released while the program's statics are
    // destroyed.
    static auto& line = *new Hold<Label>;
    if (!Director::isShowingStats()) return line = nullptr;
    if (!line) {
        line = Label::create();
        line->setAnchorPoint({0, 0});
        line->setOutline(Color::black, 2);
    }
    const Director::Stats stats = Director::getStats();
    line->setString(format(" %.0f fps  %.1f ms  %d calls", stats.framesPerSecond, stats.frameMilliseconds, Renderer::getDrawCalls()));
    return line;
}

const bool kShowsStats = (Renderer::setStatsLine(&statsLine), true);

}  // namespace

struct Label::Text {
    // As set by the user.
    std::string string;
    std::string fontFile;
    bool marked = false;
    bool underlined = false;
    bool shadowed = false;
    float wantedSize = 20;
    Color color = Color::white;
    Size area;
    AlignX alignX = AlignX::None;
    AlignY alignY = AlignY::None;
    Color outlineColor;
    float outlineWidth = 0;
    Color shadowColor;
    Vec2 shadowOffset;

    // As measured.
    Hold<Font> font;
    std::string plain;  ///< without marks
    std::vector<Mark> marks;
    Paragraph paragraph;
    float size = 20;
    Size extent;
    // If placed is set, shaped is too, because textChanged clears both and areaChanged only
    // placed.
    bool shaped = false;
    bool placed = false;

    // As drawn.
    struct Batch {
        Texture* page = nullptr;  ///< null for the underline
        bool tinted = false;
        std::vector<Vertex> corners;
    };
    std::vector<Batch> batches;
    int pixels = 0;
    float pixelsPerPoint = 0;
    // The batches hold plain pointers to pages, so draw compares this with GlyphPages each time
    // and builds again if it differs.
    int generation = 0;
    bool built = false;

    /// Called by everything that shows or measures the text.
    const Paragraph& measure()
    {
        if (placed) return paragraph;
        if (!shaped) {
            if (!font) font = Fonts::find(fontFile);
            marks.clear();
            if (marked) plain = readMarks(string, marks);
            paragraph.shape(*font, getPlain());
            shaped = true;
        }
        // Paragraph works in multiples of the font size, so shrinking only changes the limit and
        // needs no new shaping: an area 100 wide allows 5 at size 20 and about 5.26 at 19. The
        // loop also ends, fitting or not, when the next size would be below 1.
        for (size = wantedSize;; size -= 1) {
            paragraph.wrap(widthLimit());
            if (size - 1 < 1 || fits()) break;
        }
        // Balancing keeps the number of lines, so the height that was just tested stays right. It
        // may change the widths, so extent is computed after it.
        paragraph.balance(widthLimit(), alignX == AlignX::Center);
        extent = {paragraph.getWidth() * size, float(paragraph.getLines().size()) * kLineHeight * size};
        placed = true;
        built = false;
        return paragraph;
    }

    std::string_view getPlain() const { return marked ? plain : string; }
    float widthLimit() const { return area.width > 0 ? (area.width + kTolerance) / size : 0; }

    bool fits() const
    {
        if (area.height <= 0) return true;
        const float height = float(paragraph.getLines().size()) * kLineHeight * size;
        // Two lines at size 20 need 48, which fits a height of 50; three need 72. A word wider
        // than the area counts as not fitting, so the text shrinks before the word is broken.
        return height <= area.height + kTolerance && (area.width <= 0 || !paragraph.hasWordWider(widthLimit()));
    }

    Vec2 startOf(std::size_t line) const
    {
        const float free = extent.width - paragraph.getLines()[line].width * size;
        // The baseline: a single line at size 20 is 24 high, and 24 - (1.2 - 0.25) * 20 leaves 5
        // above the lower edge.
        return {free * shareOf(alignX), extent.height - (float(line + 1) * kLineHeight - kBaseline) * size};
    }

    Color colorAt(std::size_t start) const
    {
        // Marks are in ascending order, so the last one at or before the letter counts, even if
        // several begin at the same place.
        const auto next =
            std::upper_bound(marks.begin(), marks.end(), start, [](std::size_t at, const Mark& mark) { return at < mark.start; });
        if (next == marks.begin()) return color;
        return std::prev(next)->color.value_or(color);
    }

    std::vector<Vertex>& cornersFor(Texture* page, bool tinted, std::size_t firstBatch)
    {
        // Letters of one page share a batch, but only within their layer; in a batch of an earlier
        // layer they would be painted below things they should cover. The returned reference holds
        // only until the next call, which may move the batches.
        for (std::size_t i = firstBatch; i < batches.size(); ++i)
            if (batches[i].page == page && batches[i].corners.size() < 4 * kQuadsPerCall) return batches[i].corners;
        return batches.emplace_back(Batch{page, tinted, {}}).corners;
    }

    /// Adds all letters of a layer. Without a colour, they have their own.
    void addLayer(float outline, std::optional<Color> flat, Vec2 offset)
    {
        const std::size_t firstBatch = batches.size();
        const auto& letters = paragraph.getLetters();
        for (std::size_t line = 0; line < paragraph.getLines().size(); ++line) {
            Vec2 pen = startOf(line) + offset;
            for (const std::size_t i : paragraph.fromLeft(paragraph.getLines()[line])) {
                const Color own = flat ? *flat : colorAt(letters[i].start);
                for (unsigned g = letters[i].firstGlyph; g < letters[i].firstGlyph + letters[i].glyphs; ++g) {
                    const Paragraph::Glyph& glyph = paragraph.getGlyphs()[g];
                    if (!glyph.face) continue;
                    const GlyphPages::Image& image = GlyphPages::getInstance().get(*glyph.face, glyph.id, pixels, outline / size);
                    if (!image.page) continue;
                    const Rect place{pen.x + (glyph.x + image.place.x) * size, pen.y + (glyph.y + image.place.y) * size,
                                     image.place.width * size, image.place.height * size};
                    // Emojis are multiplied by white and take only the transparency of the text
                    // colour; in a shadow or outline they get its colour like other letters.
                    addQuad(cornersFor(image.page, !flat, firstBatch), place, image.texture,
                            image.colored && !flat ? Color(255, 255, 255, own.a) : own);
                }
                // Moved only after all of the letter's glyphs, because their x counts from the
                // letter's start.
                pen.x += letters[i].advance * size;
            }
        }
    }

    /// The underline has a whole number of pixels. A thinner one could fall between pixels and disappear in some places.
    void addUnderline()
    {
        const float pixel = 1 / std::max(pixelsPerPoint, 0.01f);
        // At size 20 with 2 pixels per point, 1.2 points are 2.4 pixels, rounded to 2, which is 1
        // point.
        const float thickness = std::max(std::round(0.06f * size / pixel), 1.f) * pixel;
        const std::size_t firstBatch = batches.size();
        for (std::size_t line = 0; line < paragraph.getLines().size(); ++line) {
            const Vec2 start = startOf(line);
            const Rect place{start.x, start.y - 0.13f * size, paragraph.getLines()[line].width * size, thickness};
            addQuad(cornersFor(nullptr, true, firstBatch), place, {}, color);
        }
    }

    bool hasOutline() const { return outlineWidth > 0 && outlineColor.a > 0; }

    void build()
    {
        batches.clear();
        const float outline = hasOutline() ? outlineWidth : 0;
        // Later layers cover earlier ones. The shadow is widened by the outline too, so that it
        // has the shape of the outlined letters.
        if (shadowed) addLayer(outline, shadowColor, shadowOffset);
        if (outline > 0) addLayer(outline, outlineColor, {});
        addLayer(0, {}, {});
        if (underlined) addUnderline();
        built = true;
    }
};

Label::Label() : text_(std::make_unique<Text>()) {}
Label::~Label() = default;

Label* Label::create(std::string_view text, float fontSize, std::string_view font)
{
    auto* label = make<Label>();
    label->setFont(font);
    label->setFontSize(fontSize);
    label->setString(text);
    return label;
}

bool Label::init()
{
    setAnchorPoint({0.5f, 0.5f});
    return true;
}

void Label::textChanged()
{
    text_->shaped = false;
    areaChanged();
}

void Label::areaChanged()
{
    // The letters stay shaped, because their widths are relative to the font size. measure clears
    // built when it places them again.
    text_->placed = false;
    markChanged();
}

void Label::lookChanged()
{
    text_->built = false;
    markChanged();
}

void Label::setString(std::string_view text)
{
    // An equal string that was marked must still be shaped again, since its marks now count as
    // letters.
    if (!text_->marked && text_->string == text) return;
    text_->string = text;
    text_->marked = false;
    textChanged();
}

void Label::setMarkedText(std::string_view text)
{
    text_->string = text;
    text_->marked = true;
    textChanged();
}

const std::string& Label::getString() const { return text_->string; }
bool Label::isMarked() const { return text_->marked; }

void Label::setFont(std::string_view file)
{
    text_->fontFile = file;
    text_->font = nullptr;
    textChanged();
}

const std::string& Label::getFont() const { return text_->fontFile; }

void Label::setFontSize(float size)
{
    // Zero and negative sizes become 1. Fractions below 1 are kept and never shrink.
    text_->wantedSize = size > 0 ? std::min(size, kLargestSize) : 1;
    areaChanged();
}

float Label::getFontSize() const
{
    text_->measure();
    return text_->size;
}

void Label::setTextColor(Color color)
{
    text_->color = color;
    lookChanged();
}

void Label::setArea(Size area)
{
    text_->area = area;
    areaChanged();
}

Size Label::getArea() const { return text_->area; }

void Label::setAlignment(AlignX x, AlignY y)
{
    text_->alignX = x;
    text_->alignY = y;
    areaChanged();
}

void Label::setOutline(Color color, float width)
{
    text_->outlineColor = color;
    text_->outlineWidth = width;
    lookChanged();
}

void Label::setShadow(Color color, Vec2 offset)
{
    text_->shadowColor = color;
    text_->shadowOffset = offset;
    text_->shadowed = true;
    lookChanged();
}

void Label::setUnderline(bool on)
{
    text_->underlined = on;
    lookChanged();
}

void Label::copy(const Label& other)
{
    *text_ = *other.text_;
    markChanged();
}

int Label::getLetterCount() const { return int(text_->measure().getLetters().size()); }

int Label::getLetterAt(float x) const
{
    const Paragraph& paragraph = text_->measure();
    // wrap leaves at least one line, even for an empty text, so there is a front. Only this first
    // line is searched.
    const auto& [begin, end, width] = paragraph.getLines().front();
    float start = text_->startOf(0).x;
    std::size_t letter = begin;
    for (; letter < end; ++letter) {
        const float advance = paragraph.getLetters()[letter].advance * text_->size;
        // The middle of a letter decides: with two letters 10 wide from 0, x = 14 gives 1 and x =
        // 16 gives 2, the place behind the last.
        if (x < start + advance / 2) break;
        start += advance;
    }
    return int(letter);
}

std::size_t Label::getLetterStart(int index) const
{
    // Offsets count in the text without marks. An index from the count upwards gives that text's
    // length, where a cursor behind the last letter stands.
    const auto& letters = text_->measure().getLetters();
    return index < int(letters.size()) ? letters[std::size_t(std::max(index, 0))].start : text_->getPlain().size();
}

Size Label::getContentSize() const
{
    text_->measure();
    return text_->extent;
}

Vec2 Label::getShift() const
{
    const Text& text = *text_;
    const bool hasX = text.alignX != AlignX::None && text.area.width > 0, hasY = text.alignY != AlignY::None && text.area.height > 0;
    if (!hasX && !hasY) return {};
    const Size extent = getContentSize();
    const Vec2 anchor = getAnchorPoint();
    // Moves the text from its place at the anchor to its place in the area: 60 wide in an area of
    // 100, aligned right with the anchor at 0.5, it shifts by 40 * 0.5 = 20.
    return {hasX ? (text.area.width - extent.width) * (shareOf(text.alignX) - anchor.x) : 0,
            hasY ? (text.area.height - extent.height) * (shareOf(text.alignY) - anchor.y) : 0};
}

Rect Label::drawnBox() const
{
    const Size extent = getContentSize();
    // Letters may extend beyond their places.
    const Vec2 shadow = text_->shadowed ? text_->shadowOffset : Vec2();
    // At size 20 with an outline of 2 and a shadow at 2, -2 this adds 10 + 2 + 2 = 14 on each
    // side.
    const float more = text_->size / 2 + text_->outlineWidth + std::max(std::abs(shadow.x), std::abs(shadow.y));
    return {-more, -more, extent.width + 2 * more, extent.height + 2 * more};
}

void Label::draw(Renderer& renderer)
{
    Text& text = *text_;
    text.measure();
    const float pixelsPerPoint = renderer.getPixelsPerPoint();
    const int pixels = GlyphPages::chooseSize(pixelsPerPoint * text.size, text.pixels);
    // Letters need new quads only when chooseSize picks other pixels, but the underline is rounded
    // to pixels of the exact scale.
    const bool isLineOff = text.underlined && pixelsPerPoint != text.pixelsPerPoint;
    if (!text.built || isLineOff || pixels != text.pixels || text.generation != GlyphPages::getInstance().getGeneration()) {
        text.pixels = pixels;
        text.pixelsPerPoint = pixelsPerPoint;
        // Read before building, because that may begin new pages, and then the next frame must build again.
        text.generation = GlyphPages::getInstance().getGeneration();
        text.build();
    }
    for (const Text::Batch& batch : text.batches) {
        Paint paint = paintWith(batch.page);
        paint.tinted = batch.tinted;
        renderer.add(paint, batch.corners, quadTriangles(batch.corners.size() / 4));
    }
}

}  // namespace engine
