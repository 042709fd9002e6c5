/*
 * Checks how layout files become trees of nodes, including fields, defaults, files within files
 * and damaged input. The fixture turns a short text into a layout file in the writable folder, and
 * LayoutLoader reads it back from there. Warnings are counted or searched where something is left
 * out or refused.
 */
#include "engine/layout/LayoutLoader.h"

#include "engine/storage/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PageView.h"
#include "engine/ui/Text.h"
#include "tests/ContentTest.h"
#include "tests/LayoutSource.h"

using namespace engine;

namespace {

struct Layouts : ContentTest {
    static std::string write(const std::string& name, const std::string& root)
    {
        Files::write(name, layoutFile("{ root: " + root + " }"));
        return Files::writablePath() + name;
    }
    // Each call overwrites the same file, so a test can also refer to it by name from within
    // itself.
    static Node* load(const std::string& root) { return LayoutLoader::load(write("test.csb", root)); }
};

}  // namespace

TEST_F(Layouts, SetEachNodesFieldsAndKeepTheDefaultsOfItsClass)
{
    Node* root = load(R"({ kind: "Panel", w: 400, h: 200, children: [
        { name: "txt", fx: 0.25, y: 30 },
        { kind: "Sprite", custom: "TextButton", name: "ok", tag: 7, x: 100, y: 50, w: 120, h: 40, sy: 2, swallow: false, children: [
            { kind: "Label", name: "txt", fx: 0.5, fy: 0.25, w: 30, h: 24, text: { value: "Close", size: 20 } } ] } ] })");
    // fx is a fraction of the parent's width, 0.25 * 400 = 100, while y is given in points.
    EXPECT_EQ(root->getChild("txt")->getPosition(), (Vec2{100, 30}));
    auto* ok = find<Button>(root, "ok");
    ASSERT_TRUE(ok);
    // The position is the middle of the button, and sy doubles its height to 80: 100 - 60 = 40 and
    // 50 - 40 = 10.
    EXPECT_EQ(ok->getBoundingBox(), Rect(40, 10, 120, 80));
    EXPECT_EQ(ok->getTag(), 7);
    EXPECT_TRUE(ok->isTouchEnabled());
    EXPECT_FALSE(ok->isSwallowTouches());
    EXPECT_FALSE(ok->isFittingPicture());

    auto* text = find<Text>(root, "txt");
    ASSERT_TRUE(text);
    // "Close" does not fit into 30 × 24 at size 20, so the font gets smaller.
    EXPECT_LT(text->getFontSize(), 20);
    EXPECT_EQ(text->getPosition(), (Vec2{60, 10}));
    ok->setContentSize({200, 80});
    // The fractions stay in force after loading: half of 200 and a quarter of 80.
    EXPECT_EQ(text->getPosition(), (Vec2{100, 20}));
}

TEST_F(Layouts, LeaveOutNodesThatAreUnknownOrDoNotFitTheirParent)
{
    Node* root = load(R"({ children: [
        { kind: "Particles", children: [{ name: "lost" }] },
        { kind: "ListView", name: "list", children: [{ kind: "Sprite" }, { kind: "Button" }, { kind: "Layout" }] },
        { kind: "PageView", name: "pages", w: 50, h: 60, children: [{ kind: "Button" }, { kind: "Layout" }] } ] })");
    EXPECT_EQ(root->getChild("lost"), nullptr);
    EXPECT_THAT(warnings(), testing::Contains(testing::HasSubstr("Particles")));
    // A list takes the button and the layout but no sprite. The page view below takes only the
    // layout and gives it its own size.
    EXPECT_EQ(find<ListView>(root, "list")->getChildren().size(), 2u);
    EXPECT_EQ(find<PageView>(root, "pages")->getChildren().size(), 1u);
    EXPECT_EQ(find<PageView>(root, "pages")->getPage(0)->getContentSize(), (Size{50, 60}));
}

TEST_F(Layouts, IncludeOtherFilesButNotEndlessly)
{
    const std::string row = write("row.csb", R"({ kind: "Layout", name: "root", x: 1, y: 2, w: 30, h: 40 })");
    Node* root = load(format(R"({ children: [{ kind: "File", name: "row", x: 9, file: "%s" },
                                             { kind: "File", name: "gap", x: 5, file: "missing.csb" }] })",
                             row));
    // The including node replaces only what it states, here the name and x. The rest comes from
    // the file's root.
    EXPECT_EQ(find<Layout>(root, "row")->getBoundingBox(), Rect(9, 2, 30, 40));
    EXPECT_EQ(root->getChild("gap")->getPositionX(), 5);

    int depth = 0;
    // The file includes itself, so only a limit in the loader ends the nesting.
    Node* node = load(format(R"({ children: [{ kind: "File", name: "again", file: "%stest.csb" }] })", Files::writablePath()));
    while ((node = node->getDirectChild("again"))) ++depth;
    EXPECT_EQ(depth, 9);
}

TEST_F(Layouts, ThatAreDamagedAreRefusedWithOneLineUntilTheyAreRepaired)
{
    const std::string path = write("hurt.csb", "{}"), whole = Files::readText(path);
    // The damage is a cut, a file without a root, and plain text. Loading each twice must give one
    // warning, not two.
    for (const std::string& content : {whole.substr(0, 10), layoutFile("{}"), std::string("not a layout at all")}) {
        Files::write(path, content);
        const std::size_t before = warnings().size();
        EXPECT_EQ(LayoutLoader::load(path), nullptr);
        EXPECT_EQ(LayoutLoader::load(path), nullptr);
        EXPECT_EQ(warnings().size(), before + 1);
    }
    Files::write(path, whole);
    // The repaired file loads without any reset, so a failure must not be remembered beyond a
    // change of the file.
    EXPECT_NE(LayoutLoader::load(path), nullptr);
    // The content is valid, but the ending in capitals is not accepted.
    EXPECT_EQ(LayoutLoader::load(write("other.CSB", "{}")), nullptr);
}
