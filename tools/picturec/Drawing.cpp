/*
 * Runs Lua scripts that draw with cairo, and places the results on pictures. Every drawing starts
 * a fresh Lua state, whose "canvas" table leads back to the cairo context through a pointer kept
 * in the state. A drawing goes either straight onto a brush, or first onto a recording without
 * bounds, whose ink is then measured to fit it into a box or cut it out. The folder of the scripts
 * is shared by all functions here and must be set before the first of them needs a script.
 */
#include "tools/picturec/Drawing.h"

#include "tools/common/Output.h"

#include <lua.hpp>

#include <cmath>
#include <map>
#include <regex>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

fs::path drawings;

// What the functions in a script's "canvas" table work on. The joint is kept in device
// coordinates.
struct Canvas {
    cairo_t* cairo;
    double jointX = 0, jointY = 0;
};

// Works only after run() has stored the pointer in the state's extra space, which it does before a
// script is loaded.
Canvas& canvasOf(lua_State* lua) { return **static_cast<Canvas**>(lua_getextraspace(lua)); }

/// A function of the drawing library that takes only numbers, for scripts.
template <class... Numbers>
int callWithNumbers(lua_State* lua, void (*function)(cairo_t*, Numbers...))
{
    // The parameter list of the cairo function decides how many arguments are read: cairo_move_to
    // takes two doubles, so arguments 1 and 2 are checked and passed. A missing or unsuitable one
    // raises a Lua error.
    [&]<std::size_t... place>(std::index_sequence<place...>) {
        function(canvasOf(lua).cairo, luaL_checknumber(lua, place + 1)...);
    }(std::index_sequence_for<Numbers...>());
    return 0;
}

// Lua wants functions with its own signature. Each cairo function given as template argument gets
// a wrapper of that kind at compile time.
template <auto function>
int plain(lua_State* lua)
{
    return callWithNumbers(lua, function);
}

/// The numbers from `first` on are stops: position, red, green, blue, alpha.
int setGradient(lua_State* lua, cairo_pattern_t* pattern, int first)
{
    // Only complete groups of five count; leftover numbers are ignored. With `first` = 5, the
    // first stop is made of the arguments 5 to 9.
    for (int i = first; i + 4 <= lua_gettop(lua); i += 5) {
        // Unlike luaL_checknumber, this raises no error, which would leave the function before the
        // pattern is released.
        const auto number = [&](int n) { return lua_tonumber(lua, i + n); };
        cairo_pattern_add_color_stop_rgba(pattern, number(0), number(1), number(2), number(3), number(4));
    }
    cairo_set_source(canvasOf(lua).cairo, pattern);
    cairo_pattern_destroy(pattern);
    return 0;
}

int linear(lua_State* lua)
{
    const auto number = [&](int n) { return luaL_checknumber(lua, n); };
    return setGradient(lua, cairo_pattern_create_linear(number(1), number(2), number(3), number(4)), 5);
}

// Takes the middle, the radius and then the stops. The inner circle has radius 0, so the gradient
// starts at the middle.
int radial(lua_State* lua)
{
    const auto number = [&](int n) { return luaL_checknumber(lua, n); };
    return setGradient(lua, cairo_pattern_create_radial(number(1), number(2), 0, number(1), number(2), number(3)), 4);
}

int joint(lua_State* lua)
{
    Canvas& canvas = canvasOf(lua);
    canvas.jointX = luaL_checknumber(lua, 1);
    canvas.jointY = luaL_checknumber(lua, 2);
    // The point is converted with the transformations in force at this moment, so later changes by
    // the script don't move it.
    cairo_user_to_device(canvas.cairo, &canvas.jointX, &canvas.jointY);
    return 0;
}

constexpr luaL_Reg kCanvas[] = {
    {"moveTo", plain<cairo_move_to>},
    {"curveTo", plain<cairo_curve_to>},
    {"close", plain<cairo_close_path>},
    {"fill", plain<cairo_fill>},
    {"stroke", plain<cairo_stroke>},
    {"clip", plain<cairo_clip>},
    {"width", plain<cairo_set_line_width>},
    {"colour", plain<cairo_set_source_rgba>},
    {"linear", linear},
    {"radial", radial},
    {"save", plain<cairo_save>},
    {"restore", plain<cairo_restore>},
    {"translate", plain<cairo_translate>},
    {"scale", plain<cairo_scale>},
    {"rotate", plain<cairo_rotate>},
    {"joint", joint},
    {nullptr, nullptr},
};

// Runs the function words[1] of the script words[0], so the recipe needs at least these two
// arguments. The flipped y axis and the line settings remain in the context afterwards; callers
// that go on drawing must save it or use another one.
void run(Canvas& canvas, const Recipe& recipe)
{
    const std::vector<std::string>& words = recipe.arguments;
    // Closes the state on the exceptions below as well. Their texts have been copied out of it by
    // then.
    const std::unique_ptr<lua_State, void (*)(lua_State*)> owner(luaL_newstate(), lua_close);
    lua_State* lua = owner.get();
    const auto check = [&](int fault) {
        if (fault) throw std::runtime_error(luaL_tolstring(lua, -1, nullptr));
    };
    *static_cast<Canvas**>(lua_getextraspace(lua)) = &canvas;
    luaL_openlibs(lua);
    lua_getglobal(lua, "package");
    // Lets "require" find the scripts in the drawings folder, so this must come before any script
    // runs.
    lua_pushstring(lua, (drawings / "?.lua").c_str());
    lua_setfield(lua, -2, "path");
    lua_newtable(lua);
    luaL_setfuncs(lua, kCanvas, 0);
    lua_setglobal(lua, "canvas");
    for (const auto& [name, size] : {std::pair{"width", recipe.width}, {"height", recipe.height}}) {
        lua_pushinteger(lua, size);
        lua_setglobal(lua, name);
    }

    // Scripts count y upwards, cairo downwards.
    cairo_scale(canvas.cairo, 1, -1);
    cairo_set_line_join(canvas.cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(canvas.cairo, CAIRO_LINE_CAP_ROUND);
    // The shared scripts come first, so what they define globally is there when the drawing's own
    // script is loaded.
    for (const fs::path& file : tools::filesBelow(drawings / "lib", ".lua")) check(luaL_dofile(lua, file.c_str()));
    check(luaL_dofile(lua, (drawings / (words[0] + ".lua")).c_str()));
    // The script must return a table of functions. The one that is wanted then lies on top of the
    // stack, ready for the call.
    if (!lua_istable(lua, -1) || lua_getfield(lua, -1, words[1].c_str()) != LUA_TFUNCTION)
        throw std::runtime_error(words[0] + " doesn't draw " + words[1]);
    // The remaining words are passed as strings: five words make three arguments. Lua converts
    // those that look like numbers where a number is needed.
    for (std::size_t i = 2; i < words.size(); ++i) lua_pushstring(lua, words[i].c_str());
    check(lua_pcall(lua, int(words.size()) - 2, 0, 0));
    // Cairo keeps its first error and ignores later calls, so one check at the end covers the
    // whole drawing.
    if (const auto fault = cairo_status(canvas.cairo)) throw std::runtime_error(cairo_status_to_string(fault));
}

/// A drawing that has no size yet, and the area that it covers.
struct Recorded {
    Surface surface;
    Box ink{};
    double jointX = 0, jointY = 0;
};

Recorded record(const Recipe& recipe)
{
    Recorded recorded{Surface(cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr))};
    Brush pen(recorded.surface.get());
    Canvas canvas{pen};
    run(canvas, recipe);
    Box& ink = recorded.ink;
    // The extents are in device coordinates, where y points down.
    cairo_recording_surface_ink_extents(recorded.surface.get(), &ink.x, &ink.y, &ink.width, &ink.height);
    recorded.jointX = canvas.jointX;
    recorded.jointY = canvas.jointY;
    return recorded;
}

}  // namespace

void useDrawings(const fs::path& folder) { drawings = folder; }

// Covers the script, all shared ones, since run() loads them for every drawing, and those named by
// "require". Results are kept for the life of the program. Scripts must not require each other in
// a circle, because a result is stored only at the end.
std::uint64_t fingerprintOfScript(const std::string& script)
{
    static std::map<std::string, std::uint64_t> known;
    if (known.contains(script)) return known[script];
    const std::string source = tools::readFile(drawings / (script + ".lua"));
    std::uint64_t all = tools::fingerprint(source);
    for (const fs::path& file : tools::filesBelow(drawings / "lib", ".lua")) all = tools::fingerprint(tools::readFile(file), all);
    // Finds only the form with one space and double quotes. A script required in another way
    // wouldn't change the value.
    static const std::regex required("require \"([^\"]+)\"");
    for (std::sregex_iterator it(source.begin(), source.end(), required), end; it != end; ++it)
        all = all * 31 + fingerprintOfScript((*it)[1]);
    return known[script] = all;
}

void drawing(Brush& brush, const Recipe& recipe, const Box& box)
{
    cairo_translate(brush, box.centerX(), box.centerY());
    Canvas canvas{brush};
    run(canvas, recipe);
}

void drawSign(Brush& brush, const std::string& emoji, const Box& box)
{
    Recipe recipe;
    recipe.width = int(box.width);
    recipe.height = int(box.height);
    recipe.arguments = {"signs", emoji};
    const Recorded sign = record(recipe);
    // Ink of 200 by 100 in a box of 50 by 50 gets min(0.25, 0.5) = 0.25, so it fits both ways and
    // keeps its proportions.
    const double scale = std::min(box.width / sign.ink.width, box.height / sign.ink.height);
    cairo_save(brush);
    cairo_translate(brush, box.centerX(), box.centerY());
    cairo_scale(brush, scale, scale);
    // Moves the middle of the ink, wherever the script drew it, to the middle of the box.
    cairo_set_source_surface(brush, sign.surface.get(), -sign.ink.centerX(), -sign.ink.centerY());
    cairo_paint(brush);
    cairo_restore(brush);
}

Cutout cutOut(const Recipe& recipe)
{
    const Recorded drawn = record(recipe);
    const Box ink = drawn.ink.inset(-1);  // a transparent edge, so that a rotated picture looks smooth
    // The recording counts y downwards and the script upwards, hence the minus signs for both y
    // values.
    Cutout cutout{makeSurface(int(ink.width), int(ink.height)), ink.centerX(), -ink.centerY(), drawn.jointX, -drawn.jointY};
    Brush brush(cutout.picture.get());
    // Shifts the recording so that the corner of the enlarged ink area falls on the corner of the
    // new picture.
    cairo_set_source_surface(brush, drawn.surface.get(), -ink.x, -ink.y);
    cairo_paint(brush);
    return cutout;
}
