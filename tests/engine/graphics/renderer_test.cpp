/*
 * Checks what the renderer shows and how many draw calls it needs for that. The tests build a
 * small tree with put() and read the frame back: as letters with seen(), as one colour with at(),
 * or as a number of pixels with count(). These helpers take a new picture when called, and
 * getDrawCalls() belongs to the latest frame, so it has to be read before another picture is
 * taken. Where leaving out covered nodes could change the result, the same scene is drawn with a
 * Fill and with a Sprite, and the pixels must be equal.
 */
#include "engine/graphics/Renderer.h"

#include "engine/graphics/Canvas.h"
#include "engine/graphics/Mask.h"
#include "engine/graphics/Shapes.h"
#include "engine/scene/Input.h"
#include "engine/scene/View.h"
#include "engine/text/GlyphPages.h"
#include "engine/ui/Button.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/ListView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Text.h"
#include "tests/ContentTest.h"

using namespace engine;

namespace {

constexpr int kSide = 100;

/// Draws into a small picture and reads it as letters, so that tests can show what they expect.
struct Drawing : ContentTest {
    Drawing()
    {
        View::close();
        // Output and design have the same size, so a point is a pixel and the tests can use one
        // for the other. Both are set while the view is closed.
        View::setOutput(View::Output::Picture, {kSide, kSide});
        View::setDesign({kSide, kSide}, View::Keep::Width);
        EXPECT_TRUE(View::open("test"));
    }

    /// A picture with a square of pixels for each letter: red, green, blue, white, or "." for transparent.
    static Picture* pattern(const std::vector<std::string>& rows, int pixelsPerLetter = 10)
    {
        // The first row gives the width for the whole picture, so no other row may be shorter.
        const int width = int(rows[0].size()) * pixelsPerLetter, height = int(rows.size()) * pixelsPerLetter;
        std::vector<std::uint8_t> pixels;
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                const char letter = rows[y / pixelsPerLetter][x / pixelsPerLetter];
                // A letter without a meaning here, such as "k", gives opaque black.
                for (const char channel : {'r', 'g', 'b'}) pixels.push_back(letter == channel || letter == 'w' ? 255 : 0);
                pixels.push_back(letter == '.' ? 0 : 255);
            }
        }
        return Picture::create(Texture::create(width, height, std::move(pixels)));
    }

    // Moves the anchor to the lower left, so that corner is where the node begins whatever its
    // class uses by default. Without a parent the node goes into the scene.
    template <class T>
    T* put(T* node, Vec2 corner = {}, Node* parent = nullptr)
    {
        node->setAnchorPoint({0, 0});
        node->setPosition(corner);
        (parent ? parent : scene())->addChild(node);
        return node;
    }

    // Here y counts from the bottom as in the scene, while the rows of an image count from the
    // top.
    Color at(int x, int y) { return picture().at(x, kSide - 1 - y); }

    /// The lower left part of the screen, with a letter for every ten points and rows from the top: "rg/b." ("." is black).
    std::string seen(int columns, int rows)
    {
        const Image image = picture();
        std::string letters;
        for (int row = rows - 1; row >= 0; --row) {
            for (int column = 0; column < columns; ++column) {
                // Takes the middle of each square, away from blended edges: column 2 in row 0 is
                // the pixel (25, 94).
                const Color color = image.at(column * 10 + 5, kSide - 1 - (row * 10 + 5));
                // The bright channels add up to an index: red 1, green 2, blue 4. Two of them
                // together give "?", so an unexpected mixture fails the comparison instead of
                // passing for a plain colour.
                letters += ".rg?b??w"[(color.r > 127) | (color.g > 127) << 1 | (color.b > 127) << 2];
            }
            if (row > 0) letters += '/';
        }
        return letters;
    }

    int count(Color color)
    {
        const Image image = picture();
        int pixels = 0;
        // Only exact matches count, so blended pixels at edges are left out.
        for (int i = 0; i < kSide * kSide; ++i) pixels += image.at(i % kSide, i / kSide) == color;
        return pixels;
    }
};

Shader* gray() { return Shader::load("shader/gray.vsh", "shader/gray.fsh"); }

}  // namespace

TEST_F(Drawing, PicturesAreUprightAndInTheOrderOfTheTree)
{
    Sprite* sprite = put(Sprite::create(pattern({"rg", "b."})));
    // The order -1 puts the child behind its parent, where it shows through the transparent corner
    // and to the right of the picture.
    put(Fill::create({30, 10}, Color::white), {}, sprite)->setOrder(-1);
    EXPECT_EQ(seen(3, 2), "rg./bww");
    // The flip turns the picture within its own area, but the white child stays where it is.
    sprite->setFlipped(true, true);
    EXPECT_EQ(seen(3, 2), ".b./grw");
}

TEST_F(Drawing, NineSlicesKeepTheirCornersUntilTheyMeet)
{
    Sprite* box = put(Sprite::create(pattern({"rgr", "gbg", "rgw"})));
    // With an empty rectangle the corners are a third of the picture, here 10 of 30 points, and
    // the parts between them stretch.
    box->setSlices({});
    box->setContentSize({50, 40});
    EXPECT_EQ(seen(5, 4), "rgggr/gbbbg/gbbbg/rgggw");
    // Now the corners are 30 points each and cannot fit into 20. They shrink to 10 each and the
    // middle disappears.
    box->setPicture(pattern({"rgr", "gbg", "rgw"}, 30));
    box->setContentSize({20, 20});
    EXPECT_EQ(seen(3, 2), "rr./rw.");
}

TEST_F(Drawing, ABarIsCutNotSqueezed)
{
    Pictures::add("bar", pattern({"rgbw"}));
    LoadingBar* bar = put(LoadingBar::create("bar", 50));
    EXPECT_EQ(seen(4, 1), "rg..");
    bar->setFromRight(true);
    EXPECT_EQ(seen(4, 1), "..bw");
    // At the bar's own size slices change nothing, so the cut has to look as it did without them.
    bar->setSlices({10, 0, 20, 10});
    EXPECT_EQ(seen(4, 1), "..bw");
}

TEST_F(Drawing, ARingOpensClockwiseFromTheTop)
{
    Pictures::add("ring", pattern({"rg", "bw"}));
    Ring* ring = put(Ring::create("ring"));
    // Each quarter adds a corner: upper right, lower right, lower left, upper left. NAN counts as
    // empty and 400 as full.
    const std::pair<float, const char*> steps[] = {{NAN, "../.."}, {25, ".g/.."}, {50, ".g/.w"}, {75, ".g/bw"}, {400, "rg/bw"}};
    for (const auto& [percent, expected] : steps) {
        ring->setPercent(percent);
        EXPECT_EQ(seen(2, 2), expected) << percent;
    }
}

TEST_F(Drawing, MasksCanBeNestedAndIgnoreTheLookOfTheirShape)
{
    Sprite* shape = put(Sprite::create(pattern({"ww.", "www"})));
    // The mask goes by the picture's alpha and not by the node's opacity, so an invisible shape
    // still lets its white letters through.
    shape->setOpacity(0);
    Mask* outer = put(Mask::create(shape));
    put(Fill::create({50, 50}, Color::red), {}, outer);
    Sprite* innerShape = Sprite::create(pattern({".ww", "..w"}));
    innerShape->setAnchorPoint({0, 0});
    // Green needs both shapes: the inner one allows columns 1 and 2 above and column 2 below, and
    // the outer one takes away column 2 above.
    put(Fill::create({50, 50}, Color::green), {}, put(Mask::create(innerShape, 0.1f), {}, outer));
    // Lies outside both masks and is drawn after them, so it would vanish if their clipping stayed
    // on.
    put(Fill::create({10, 20}, Color::blue), {30, 0});
    EXPECT_EQ(seen(4, 2), "rg.b/rrgb");

    // With a missing picture the mask lets everything through. With a transparent one, as below,
    // it lets nothing through.
    shape->setPicture("missing.png");
    EXPECT_EQ(seen(4, 2), "rggb/rrgb");
    shape->setPicture(pattern({"..."}));
    EXPECT_EQ(seen(4, 2), "...b/...b");
}

TEST_F(Drawing, AMasksShapeMayBePaintedOrClippedItself)
{
    Pictures::add("bar", pattern({"ww"}));
    Sprite* half = Sprite::create(pattern({"w."}));
    half->setAnchorPoint({0, 0});
    Canvas* painted = Canvas::create(20, 10);
    painted->setAnchorPoint({0, 0});
    painted->paint({half});
    LoadingBar* cut = LoadingBar::create("bar", 50);
    cut->setSlices({});
    // The bar now stands upright in the left column. The left half, which remains at 50 percent,
    // points up.
    cut->setRotation(90);
    cut->setPosition(5, 10);
    for (const auto& [shape, expected] : {std::pair<Hold<Node>, const char*>{painted, "../g."}, {cut, "g./.."}}) {
        Mask* mask = put(Mask::create(shape));
        put(Fill::create({50, 50}, Color::green), {}, mask);
        EXPECT_EQ(seen(2, 2), expected);
        // The second look is at a later frame, which must not depend on anything that was prepared
        // only for the first.
        EXPECT_EQ(seen(2, 2), expected);
        mask->remove();
    }
}

TEST_F(Drawing, NestedClipsLeaveTheirIntersectionEvenWhenRotated)
{
    Layout* outer = put(Layout::create({30, 30}), {10, 0});
    // Covers x from 20 to 70 in the scene, but the outer layout ends at 40. That leaves 20 × 10
    // points.
    Layout* inner = put(Layout::create({50, 10}), {10, 10}, outer);
    outer->setClipping(true);
    inner->setClipping(true);
    put(Fill::create({500, 500}, Color::red), {-200, -200}, inner);
    EXPECT_EQ(seen(5, 3), "...../..rr./.....");

    outer->setPosition(40, 40);
    outer->setRotation(45);
    // The clip no longer runs along the rows of pixels. Its area stays 200, and the tolerance is
    // for pixels cut by the slanting edges.
    EXPECT_NEAR(count(Color::red), 20 * 10, 20);
}

TEST_F(Drawing, HiddenNodesNeedNoCallAndNeighboursShareOne)
{
    ListView* list = put(ListView::create());
    list->setContentSize({10, 30});
    // Only three rows fit into the list. Each sprite has a texture of its own, so few calls are
    // possible only if the other 47 rows are skipped.
    for (int i = 0; i < 50; ++i) {
        Layout* row = Layout::create({10, 10});
        put(Sprite::create(pattern({i % 2 ? "g" : "r"})), {}, row);
        list->addChild(row);
    }
    EXPECT_EQ(seen(1, 4), "./r/g/r");
    EXPECT_LE(Renderer::getDrawCalls(), 4);

    list->setPosition(9999, 9999);
    Picture* shared = pattern({"b"});
    // The parent is off the screen but its children are not: -500 + 500 is 0. A node must
    // therefore be judged by its own place and not by its parent's.
    Node* parked = put(Node::create(), {-500, 0});
    for (int i = 0; i < 3; ++i) put(Sprite::create(shared), {500.f + 10 * i, 0}, parked);
    EXPECT_EQ(seen(4, 1), "bbb.");
    EXPECT_EQ(Renderer::getDrawCalls(), 1);
}

TEST_F(Drawing, PicturesShareACallUnlessAnotherIsBetweenThem)
{
    Picture* red = pattern({"rr"});
    Picture* green = pattern({"g"});
    // Each green covers the right half of its red. The second red touches neither picture of the
    // first pair, so it can join the first red's call, and the greens share the other.
    for (const float x : {0.f, 30.f}) {
        put(Sprite::create(red), {x, 0});
        put(Sprite::create(green), {x + 10, 0});
    }
    EXPECT_EQ(seen(6, 1), "rg.rg.");
    EXPECT_EQ(Renderer::getDrawCalls(), 2);

    // Covers the second green, so it must be drawn after the greens and cannot join the earlier
    // reds.
    put(Sprite::create(red), {40, 0});
    EXPECT_EQ(seen(6, 1), "rg.rrr");
    EXPECT_EQ(Renderer::getDrawCalls(), 3);
}

TEST_F(Drawing, NodesUnderAnOpaqueRectangleNeedNoCallAndNoPixelChanges)
{
    const Size whole{kSide, kSide};
    // Moves the cover from the scene into a holder. It has to leave its old parent before it is
    // added to the new one.
    const auto within = [&](Node* holder, Node* cover) {
        put(holder);
        cover->remove();
        put(cover, {}, holder);
    };
    const struct {
        const char* how;
        Callback<void(Drawable*)> change;
        // If true, the cover's own call must be the only one left in the frame.
        bool hides;
    } kCovers[] = {
        {"as it is", {}, true},
        {"upside down", [](Drawable* cover) { cover->setPosition(kSide, kSide), cover->setScale(-1); }, true},
        {"not quite opaque", [](Drawable* cover) { cover->setOpacity(254); }, false},
        {"not quite as large", [](Drawable* cover) { cover->setPosition(0, 1); }, false},
        {"slanting", [](Drawable* cover) { cover->setRotation(1); }, false},
        {"shining", [](Drawable* cover) { cover->setBlend(1, 1); }, false},
        {"with a shader", [](Drawable* cover) { cover->setShader(gray()); }, false},
        {"under a mask", [&](Drawable* cover) { within(Mask::create(Sprite::create(pattern({"w."}))), cover); }, false},
        {"cut",
         [&](Drawable* cover) {
             Layout* box = Layout::create({kSide, 50});
             box->setClipping(true);
             within(box, cover);
         },
         false},
    };
    for (const auto& [how, change, hides] : kCovers) {
        const auto draw = [&](Drawable* cover) {
            scene()->removeAll();
            put(Sprite::create(pattern({"r"})));
            put(Sprite::create(pattern({"g"})), {90, 90});
            // A masked square below the cover, so that masks are also among the things that have
            // to be skipped.
            put(Fill::create({20, 20}, Color::blue), {40, 40}, put(Mask::create(Sprite::create(pattern({"ww", "ww"}))), {40, 40}));
            change(put(cover));
            return picture();
        };
        const Image plain = draw(Fill::create(whole, Color::black));
        // Must come before the next draw(), which replaces the number of calls.
        EXPECT_EQ(Renderer::getDrawCalls() == 1, hides) << how;
        // One letter with 100 pixels makes an opaque black picture as large as the Fill. It is
        // drawn over the other nodes without hiding them, so it shows the right pixels.
        EXPECT_TRUE(plain.pixels == draw(Sprite::create(pattern({"k"}, kSide))).pixels) << how << ": a picture hides nothing";
    }
}

TEST_F(Drawing, BandsTogetherHideWhatIsBehindThemAndNothingElse)
{
    const auto band = [](float bottom) {
        Fill* fill = Fill::create({kSide, 50}, Color::white);
        fill->setAnchorPoint({0, 0});
        fill->setPosition(0, bottom);
        return fill;
    };
    const auto nodes = [&] {
        std::vector<Node*> all;
        // The squares reach from 60 to 70, 30 to 40 and 48 to 58. The lower band hides only the
        // second, and the third lies across the border between the bands.
        for (const auto& [letter, bottom] : {std::pair("r", 60.f), {"g", 30.f}, {"b", 48.f}}) {
            all.push_back(Sprite::create(pattern({letter})));
            all.back()->setAnchorPoint({0, 0});
            all.back()->setPosition(0, bottom);
        }
        return all;
    };
    const auto expect = [&](int calls, const char* letters) {
        EXPECT_EQ(seen(1, 8), letters);
        EXPECT_EQ(Renderer::getDrawCalls(), calls);
    };
    for (Node* node : nodes()) scene()->addChild(node);
    scene()->addChild(band(0));
    expect(3, "./r/b/w/w/w/w/w");
    scene()->addChild(band(50));
    // Neither band covers the blue square alone, so the single call shows that their areas are
    // taken together.
    expect(1, "w/w/w/w/w/w/w/w");

    scene()->removeAll();
    auto painted = nodes();
    painted.push_back(band(0));
    put(Canvas::create(kSide, kSide))->paint(painted);
    // Three calls paint the canvas, without the hidden green square, and one shows it. The next
    // frame needs only the last, because the painting is kept.
    expect(4, "./r/b/w/w/w/w/w");
    expect(1, "./r/b/w/w/w/w/w");
}

TEST_F(Drawing, ARectangleHidesOnlyWhatItFillsEvenInAWindowThatStretchesThePicture)
{
    View::setOutput(View::Output::Picture, {720, 1280});
    View::keepShape(true);  // 57 pixels wide instead of 56.25
    // Steps of one point put the band's edges at many different fractions of a pixel. If a square
    // behind it were skipped too early, a row of white pixels would be missing beside the band.
    for (float bottom = -50; bottom < 150; ++bottom) {
        const auto draw = [&](Drawable* band) {
            scene()->removeAll();
            for (const float y : {0.f, 100.f}) put(Sprite::create(pattern({"w"}, kSide)), {0, y});
            put(band, {0, bottom});
            return picture();
        };
        EXPECT_TRUE(draw(Fill::create({kSide, kSide}, Color::red)).pixels == draw(Sprite::create(pattern({"r"}, kSide))).pixels) << bottom;
    }
    // The fixture sets output and design again for each test but not this, so it is put back here.
    View::keepShape(false);
}

TEST_F(Drawing, AWidgetFadesWithACascadingParentButItsChildrenDoNot)
{
    Pictures::add("white", pattern({"w"}));
    Node* popup = put(Node::create());
    ImageView* view = put(ImageView::create("white"), {}, popup);
    put(Sprite::create("white"), {10, 0}, view);
    popup->setOpacity(100);
    popup->setColor(Color::red);
    EXPECT_EQ(at(5, 5), Color::white);
    popup->setCascadeOpacity(true);
    popup->setCascadeColor(true);
    // The white widget takes the red and the opacity of its parent: 255 * 100 / 255 = 100. Its
    // child stays white because the widget does not cascade.
    EXPECT_EQ(at(5, 5), Color(100, 0, 0));
    EXPECT_EQ(at(15, 5), Color::white);
    view->setCascadeOpacity(true);
    view->setOpacity(51);
    // 51 is a fifth of 255, so the parent's 100 becomes 20. The child now gets this opacity too,
    // but not the red, as only opacity cascades from the widget.
    EXPECT_EQ(at(5, 5), Color(20, 0, 0));
    EXPECT_EQ(at(15, 5), Color(20, 20, 20));
}

TEST_F(Drawing, APressedButtonGetsDarkerWithItsChildrenUnlessItHasAPictureForThat)
{
    Pictures::add("white", pattern({"ww"}));
    Pictures::add("blue", pattern({"bb"}));
    Button* button = put(Button::create("white"));
    put(Fill::create({10, 10}, Color::red), {}, button);
    const auto look = [&] { return std::pair(at(5, 5).r, at(15, 5)); };
    const auto press = [&] {
        Input::touchBegan(0, {5, 5});
        // The touch needs frames to show its effect, both here and after the release.
        frames();
        const auto pressed = look();
        Input::touchEnded(0, {5, 5});
        frames();
        EXPECT_EQ(look(), std::pair(Color::red.r, Color::white));
        return pressed;
    };
    const auto [label, face] = press();
    EXPECT_LT(label, 230);
    // Red on the label and white on the face both start at 255 in the red channel, so equal values
    // mean that both got darker by the same factor.
    EXPECT_EQ(face, (Color{label, label, label}));
    button->loadTexturePressed("blue");
    // With a picture of its own for the pressed state, neither the face nor the label gets darker.
    EXPECT_EQ(press(), std::pair(Color::red.r, Color::blue));
}

TEST_F(Drawing, AGreyNodeStaysGreyWithANewPictureAndDoesNotAffectItsChildren)
{
    Pictures::add("red", pattern({"r"}));
    Pictures::add("green", pattern({"g"}));
    ImageView* view = put(ImageView::create("red"));
    put(Sprite::create("red"), {10, 0}, view);
    setShader(view, gray());
    // The shader belongs to the node and not to its picture, so it has to survive this change.
    view->setPicture("green");
    EXPECT_EQ(at(5, 5), Color(150, 150, 150));
    EXPECT_EQ(at(15, 5), Color::red);
    // A shader that cannot be loaded leaves the node with its normal look instead of making it
    // disappear.
    setShader(view, Shader::load("shader/gray.vsh", "shader/missing.fsh"));
    EXPECT_EQ(at(5, 5), Color::green);
}

TEST_F(Drawing, GreyAppliesToSolidColoursAndToPartsThatAreAddedLater)
{
    Pictures::add("green", pattern({"g"}));
    Layout* solid = put(Layout::create({10, 10}));
    solid->setBackground(Color::green);
    Layout* pictured = put(Layout::create({10, 10}), {10, 0});
    setShader(solid, gray());
    setShader(pictured, gray());
    // This part is made after the shader was set, so the layout has to pass the shader on to it.
    pictured->setBackgroundPicture("green");
    // The copy must take the shader along, which the third position below checks.
    put(solid->clone(), {20, 0});
    for (const int x : {5, 15, 25}) EXPECT_EQ(at(x, 5), Color(150, 150, 150)) << x;
    setShader(solid, nullptr);
    setShader(pictured, nullptr);
    EXPECT_EQ(seen(2, 1), "gg");
}

TEST_F(Drawing, AListThatIsFilledOnAHiddenTabIsArrangedWhenTheTabIsShown)
{
    Node* tab = put(Node::create());
    ListView* list = put(ListView::create(), {}, tab);
    list->setContentSize({10, 30});
    frames();
    // The rows are added while the tab is hidden and frames go by. The first picture after it is
    // shown must already have them below each other.
    tab->setVisible(false);
    for (const Color color : {Color::red, Color::green}) {
        Layout* row = Layout::create({10, 10});
        row->setBackground(color);
        list->addChild(row);
    }
    frames();
    tab->setVisible(true);
    EXPECT_EQ(seen(1, 3), "r/g/.");
}

TEST_F(Drawing, ACanvasIsUprightAndItsHolesAreTransparent)
{
    put(Fill::create({kSide, kSide}, Color::white));
    Fill* dark = Fill::create({30, 20}, Color::black, 200);
    Sprite* hole = Sprite::create(pattern({"w."}));
    hole->setColor(Color::black);
    hole->setOpacity(133);
    hole->setBlend(770, 770);
    dark->setPosition(15, 10);
    hole->setPosition(10, 5);
    put(Canvas::create(30, 20))->paint({dark, hole});
    // The left letter and the dark fill behind it are both weighted by the letter's opacity: (133
    // + 200) * 133 / 255 = 174. The transparent right letter has a weight of 0 and clears the
    // fill.
    EXPECT_NEAR(at(5, 5).r, 255 - 174, 1);
    EXPECT_EQ(at(15, 5), Color::white);
    EXPECT_EQ(at(15, 15).r, 255 - 200);
}

TEST_F(Drawing, ANodesColourAppliesToLettersButNotToTheirOutline)
{
    Label* label = put(Label::create("II", 60), {20, 10});
    label->setTextColor(Color::yellow);
    // Yellow times green is green, so the letters can be counted by that colour. Blue or red times
    // green would be black, so the counts below fail if the outline or shadow is tinted.
    label->setColor(Color::green);
    const int letters = count(Color::green);
    EXPECT_GT(letters, 300);
    label->setOutline(Color::blue, 8);
    label->setShadow(Color::red, {4, -4});
    // The outline and the shadow lie behind the letters and must not cost them a single pixel.
    EXPECT_EQ(count(Color::green), letters);
    EXPECT_GT(count(Color::blue), 1000);
    EXPECT_GT(count(Color::red), 100);
}

TEST_F(Drawing, AnEmojiKeepsItsColoursInAColouredText)
{
    Label* label = put(Label::create("😀", 60), {10, 10});
    const Image white = picture();
    label->setTextColor(Color::blue);
    EXPECT_TRUE(picture().pixels == white.pixels);
}

TEST_F(Drawing, AnOutlineHasTheRightWidthAtEveryFontSize)
{
    for (const float size : {20.f, 33.f, 50.f}) {
        Label* label = put(Label::create("l", size), {40, 10});
        const auto width = [&] {
            const Image image = picture();
            float columns = 0;
            // Adds up one row through the stem of the "l". Partly covered pixels count as
            // fractions, which makes the width finer than a pixel.
            for (int x = 0; x < kSide; ++x) columns += float(image.at(x, kSide - 1 - int(10 + size * 0.7f)).b) / 255;
            return columns;
        };
        const float letter = width();
        label->setOutline(Color::white, 4);
        // The outline adds 4 points on each side.
        EXPECT_NEAR(width() - letter, 8, 0.5f) << size;
        label->remove();
    }
}

TEST_F(Drawing, ATextStaysVisibleWhenItsGlyphPagesAreReplaced)
{
    put(Label::create("金", 40));
    const Image first = picture();
    Label* mail = put(Label::create("", 192));
    // The mail is invisible, so every picture must equal the first, yet its large glyphs still
    // take room in the pages.
    mail->setOpacity(0);
    const int generation = GlyphPages::getInstance().getGeneration();
    for (int page = 0; page < 16; ++page) {
        std::string letters;
        // The three bytes are one character in UTF-8, from U+5000 on. Each round uses 24 new ones,
        // so no round can reuse the glyphs of another.
        for (int i = 0; i < 24; ++i) letters += {'\xE5', char(0x80 + page), char(0x80 + i)};
        mail->setString(letters);
        ASSERT_TRUE(picture().pixels == first.pixels) << page;
    }
    // At least two replacements are needed to show that the first label gets its glyph back more
    // than once.
    EXPECT_GT(GlyphPages::getInstance().getGeneration(), generation + 1);
}

TEST_F(Drawing, EverythingComesBackAfterALostContext)
{
    Sprite* painted = Sprite::create(pattern({"rg"}));
    painted->setAnchorPoint({0, 0});
    put(Canvas::create(20, 10))->paint({painted});
    setShader(put(Sprite::create("res/dev/ui/common/icon/img/icon_key.png"), {30, 30}), gray());
    put(Label::create("Key"), {0, 20});
    const Image before = picture();
    View::close();
    ASSERT_TRUE(View::open("again"));
    EXPECT_TRUE(picture().pixels == before.pixels);
    // Two empty pictures would also be equal, so this makes sure that something was drawn.
    EXPECT_EQ(seen(2, 1), "rg");
}

TEST_F(Drawing, TheDirectorsStatisticsAreShownOnlyOnRequest)
{
    Director::showStats(true);
    EXPECT_LT(count(Color::black), kSide * kSide - 100);
    Director::showStats(false);
    EXPECT_EQ(count(Color::black), kSide * kSide);
}
