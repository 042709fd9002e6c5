/*
 * Publishes the scene's node classes to Lua as tables of C++ functions. openNodes walks kKinds and
 * stores, for each kind, a method table in the registry and a global table that starts with only
 * create. scriptKindOf picks the kind of a node by testing kKinds from the top, and pushNode uses
 * that name to find the method table. A method reads its node from argument 1 and its values from
 * argument 2 on. create has no node, so its values start at 1. Whatever a binding gives becomes
 * its Lua results.
 */
#include "engine/graphics/Sprite.h"
#include "engine/script/ScriptCall.h"
#include "engine/ui/Button.h"
#include "engine/ui/ImageView.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <lua.hpp>
#include <span>

namespace engine {
namespace {

using Call = ScriptCall;

// One row of a method table. The function is a plain pointer, so that the tables can be constexpr;
// lambdas in them must therefore capture nothing.
struct Method {
    const char* name;
    void (*run)(Call&);
};

/// An argument that must be one of a few words. Returns the value with the word's index.
template <class Enum>
Enum choice(const Call& call, int index, std::initializer_list<std::pair<std::string_view, Enum>> choices)
{
    // The comparison is exact, so "Left" doesn't match "left". A missing argument is already
    // refused by text().
    const std::string word = call.text(index);
    for (const auto& [name, value] : choices)
        if (name == word) return value;
    // refuse never returns, which is why no value is needed here.
    call.refuse(index, "a known word");
}

void addChild(Call& call)
{
    // Both nodes are found and checked before anything changes, so a refused call leaves the tree
    // as it was.
    Node& parent = call.node();
    Node& child = call.node(2);
    if (child.getParent()) call.refuse(2, "a node without a parent");
    // This would close a ring. If A is the root above B, B:add(A) passes the check for a parent
    // and is stopped only here.
    if (parent.isWithin(&child)) call.refuse(2, "a node that is not above this one");
    // Without a third argument, the child keeps the order it already has, for example from an
    // earlier setOrder.
    parent.addChild(&child, call.has(3) ? call.integer(3) : child.getOrder());
    call.give(&child);
}

void setAlignment(Call& call)
{
    const auto x = choice<AlignX>(call, 2, {{"left", AlignX::Left}, {"center", AlignX::Center}, {"right", AlignX::Right}});
    // Stays None if the script gives only the horizontal word.
    auto y = AlignY::None;
    if (call.has(3)) y = choice<AlignY>(call, 3, {{"top", AlignY::Top}, {"center", AlignY::Center}, {"bottom", AlignY::Bottom}});
    call.node<Text>().setAlignment(x, y);
}

void setDirection(Call& call)
{
    using enum ScrollView::Direction;
    // Read before the node is touched, so an unknown word leaves the direction unchanged.
    const auto direction = choice<ScrollView::Direction>(call, 2, {{"vertical", Vertical}, {"horizontal", Horizontal}, {"both", Both}});
    call.node<ScrollView>().setDirection(direction);
}

void createRichText(Call& call)
{
    // The arguments are the marked text, the size (20 if absent) and the font. The text is created
    // empty, because its content has to go in through setMarkedText.
    Text* text = Text::create({}, call.number(2, 20), call.text(3, ""));
    text->setMarkedText(call.text(1, ""));
    call.give(text);
}

void setText(Call& call)
{
    Text& text = call.node<Text>();
    // Text and RichText share one method table, so the label itself decides how the new content is
    // read.
    if (text.getLabel()->isMarked())
        text.setMarkedText(call.text(2));
    else
        text.setString(call.text(2));
}

/// Without numbers, the middle third stretches.
Rect slices(const Call& call) { return call.has(2) ? call.rect(2) : Rect(); }

// Every kind gets these. Points and sizes travel as two numbers in both directions, so
// a:setPosition(b:position()) works. setScale(2) scales both axes by 2, because the missing third
// argument falls back to the second. child and parent give nil if there is no such node.
constexpr Method kNode[] = {
    {"name", [](Call& c) { c.give(c.node().getName()); }},
    {"setName", [](Call& c) { c.node().setName(c.text(2)); }},
    {"position", [](Call& c) { c.give(c.node().getPosition()); }},
    {"setPosition", [](Call& c) { c.node().setPosition(c.point(2)); }},
    {"size", [](Call& c) { c.give(c.node().getContentSize()); }},
    {"setSize", [](Call& c) { c.node().setContentSize(c.size(2)); }},
    {"anchor", [](Call& c) { c.give(c.node().getAnchorPoint()); }},
    {"setAnchor", [](Call& c) { c.node().setAnchorPoint(c.point(2)); }},
    {"scale", [](Call& c) { c.give(Vec2{c.node().getScaleX(), c.node().getScaleY()}); }},
    {"setScale", [](Call& c) { c.node().setScale(c.number(2), c.number(3, c.number(2))); }},
    {"visible", [](Call& c) { c.give(c.node().isVisible()); }},
    {"setVisible", [](Call& c) { c.node().setVisible(c.flag(2)); }},
    {"opacity", [](Call& c) { c.give(c.node().getOpacity()); }},
    {"setOpacity", [](Call& c) { c.node().setOpacity(c.integer(2)); }},
    {"color", [](Call& c) { c.give(c.node().getColor()); }},
    {"setColor", [](Call& c) { c.node().setColor(c.color(2)); }},
    {"order", [](Call& c) { c.give(c.node().getOrder()); }},
    {"setOrder", [](Call& c) { c.node().setOrder(c.integer(2)); }},
    {"child", [](Call& c) { c.give(c.node().getChild(c.text(2))); }},
    {"parent", [](Call& c) { c.give(c.node().getParent()); }},
    {"add", addChild},
    {"remove", [](Call& c) { c.node().remove(); }},
};

// setSlices takes x, y, width and height as arguments 2 to 5.
constexpr Method kSprite[] = {
    {"setPicture", [](Call& c) { c.node<Sprite>().setPicture(c.text(2)); }},
    {"setSlices", [](Call& c) { c.node<Sprite>().setSlices(slices(c)); }},
};

// The casts go to Layout, so that the same functions also serve ScrollView, which inherits this
// table. The colour takes arguments 2 to 4; an absent fifth one, the opacity, becomes 255.
constexpr Method kPanel[] = {
    {"setPicture", [](Call& c) { c.node<Layout>().setBackgroundPicture(c.text(2)); }},
    {"setSlices", [](Call& c) { c.node<Layout>().setBackgroundSlices(slices(c)); }},
    {"setBackground", [](Call& c) { c.node<Layout>().setBackground(c.color(2), c.has(5) ? c.integer(5) : 255); }},
    {"setClipping", [](Call& c) { c.node<Layout>().setClipping(c.flag(2)); }},
};

// Only what a ScrollView has beyond a panel.
constexpr Method kScrollView[] = {
    {"setDirection", setDirection},
    {"innerSize", [](Call& c) { c.give(c.node<ScrollView>().getInnerSize()); }},
    {"setInnerSize", [](Call& c) { c.node<ScrollView>().setInnerSize(c.size(2)); }},
    {"setBounce", [](Call& c) { c.node<ScrollView>().setBounce(c.flag(2)); }},
};

// Inherited by Image, Button, Slider and LoadingBar, hence the cast to PictureWidget instead of
// one of them.
constexpr Method kSliced[] = {
    {"setSlices", [](Call& c) { c.node<PictureWidget>().setSlices(slices(c)); }},
};

constexpr Method kImage[] = {
    {"setPicture", [](Call& c) { c.node<ImageView>().setPicture(c.text(2)); }},
};

// setOutline reads the colour from arguments 2 to 4 and the width from argument 5, which is 2 if
// absent.
constexpr Method kText[] = {
    {"text", [](Call& c) { c.give(c.node<Text>().getString()); }},
    {"setText", setText},
    {"setFont", [](Call& c) { c.node<Text>().setFont(c.text(2)); }},
    {"setFontSize", [](Call& c) { c.node<Text>().setFontSize(c.number(2)); }},
    {"setTextColor", [](Call& c) { c.node<Text>().setTextColor(c.color(2)); }},
    {"setOutline", [](Call& c) { c.node<Text>().setOutline(c.color(2), c.number(5, 2)); }},
    {"setAlignment", setAlignment},
};

// Only the first picture is required; the other two are passed on as empty texts. Font, size and
// outline are set on the title, not on the button.
constexpr Method kButton[] = {
    {"setPictures", [](Call& c) { c.node<Button>().loadTextures(c.text(2), c.text(3, ""), c.text(4, "")); }},
    {"setText", [](Call& c) { c.node<Button>().setTitle(c.text(2)); }},
    {"setFont", [](Call& c) { c.node<Button>().getTitle()->setFont(c.text(2)); }},
    {"setFontSize", [](Call& c) { c.node<Button>().getTitle()->setFontSize(c.number(2)); }},
    {"setOutline", [](Call& c) { c.node<Button>().getTitle()->setOutline(c.color(2), c.number(5, 2)); }},
};

// setPercent goes through integer() here, while a LoadingBar also takes fractions.
constexpr Method kSlider[] = {
    {"setPictures", [](Call& c) { c.node<Slider>().setPictures(c.text(2), c.text(3, ""), c.text(4, "")); }},
    {"percent", [](Call& c) { c.give(c.node<Slider>().getValue()); }},
    {"setPercent", [](Call& c) { c.node<Slider>().setValue(c.integer(2)); }},
};

constexpr Method kLoadingBar[] = {
    {"setPicture", [](Call& c) { c.node<LoadingBar>().setPicture(c.text(2)); }},
    {"percent", [](Call& c) { c.give(c.node<LoadingBar>().getPercent()); }},
    {"setPercent", [](Call& c) { c.node<LoadingBar>().setPercent(c.number(2)); }},
};

template <class T>
bool is(Node* node)
{
    // Subclasses pass too, so kKinds must list a subclass before its base. With Panel above
    // ScrollView, a scroll view would lose its own methods.
    return dynamic_cast<T*>(node) != nullptr;
}

// A kind of node as scripts see it. The name is both the registry key of the method table and the
// global that holds create, so it must be unique.
struct Kind {
    const char* name;
    bool (*includes)(Node*);
    // Scripts call it with a dot, as in Text.create("Hi", 30), so there is no node before the
    // values.
    void (*create)(Call&);
    std::span<const Method> methods;  ///< in addition to those of every node
    std::span<const Method> inherited;
};

// A node has the first kind that fits.
constexpr Kind kKinds[] = {
    {"ScrollView", is<ScrollView>, [](Call& c) { c.give(ScrollView::create()); }, kScrollView, kPanel},
    {"Panel", is<Layout>, [](Call& c) { c.give(Layout::create({c.number(1, 0), c.number(2, 0)})); }, kPanel, {}},
    {"Image", is<ImageView>, [](Call& c) { c.give(ImageView::create(c.text(1, ""))); }, kImage, kSliced},
    {"Button", is<Button>, [](Call& c) { c.give(Button::create(c.text(1, ""), c.text(2, ""), c.text(3, ""))); }, kButton, kSliced},
    {"Slider", is<Slider>, [](Call& c) { c.give(Slider::create()); }, kSlider, kSliced},
    {"LoadingBar", is<LoadingBar>, [](Call& c) { c.give(LoadingBar::create(c.text(1, ""), c.number(2, 100))); }, kLoadingBar, kSliced},
    {"Text", is<Text>, [](Call& c) { c.give(Text::create(c.text(1, ""), c.number(2, 20), c.text(3, ""))); }, kText, {}},
    {"RichText", is<Text>, createRichText, kText, {}},
    {"Sprite", is<Sprite>, [](Call& c) { c.give(c.has(1) ? Sprite::create(c.text(1)) : Sprite::create()); }, kSprite, {}},
    {"Node", is<Node>, [](Call& c) { c.give(Node::create()); }, {}, {}},
};

// Expects the table on top of the stack and leaves it there.
void addMethods(lua_State* state, std::span<const Method> methods)
{
    for (const Method& method : methods) {
        pushBinding(state, method.run);
        lua_setfield(state, -2, method.name);
    }
}

}  // namespace

const char* scriptKindOf(Node* node)
{
    // The last row fits every node, so the search succeeds for anything but null, which callers
    // must rule out first. A rich text is reported as "Text", because that row has the same test
    // and comes earlier; both rows use kText, so it misses no method.
    return std::ranges::find_if(kKinds, [node](const Kind& kind) { return kind.includes(node); })->name;
}

void openNodes(lua_State* state)
{
    for (const Kind& kind : kKinds) {
        lua_newtable(state);
        // A later entry replaces an earlier one of the same name, so the order runs from general
        // to specific.
        addMethods(state, kNode);
        addMethods(state, kind.inherited);
        addMethods(state, kind.methods);
        lua_setfield(state, LUA_REGISTRYINDEX, kind.name);

        // A separate table, so that a script that changes the global Text can't change the methods
        // of text nodes.
        lua_newtable(state);
        pushBinding(state, kind.create);
        lua_setfield(state, -2, "create");
        lua_setglobal(state, kind.name);
    }
}

}  // namespace engine
