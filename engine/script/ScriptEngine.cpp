/*
 * Runs scripts in one Lua state with a reduced library and lets the game call into them. state()
 * creates Lua on first use and open fills it. run reads a file through sourceOf, which also
 * decrypts it. Script files and calls from C++ pass through callProtected, which limits their
 * instructions and logs failures. addFunction works in the other direction and puts C++ callbacks
 * into global tables. The settings and the instruction budget are shared in one static Scripts
 * object.
 */
#include "engine/script/ScriptEngine.h"

#include "engine/core/Log.h"
#include "engine/script/Cipher.h"
#include "engine/script/ScriptCall.h"
#include "engine/storage/Files.h"

#include <cmath>
#include <lua.hpp>

namespace engine {
namespace {

// For one outermost call, including the calls nested in it.
constexpr int kInstructionLimit = 10'000'000;
// At one check per 1000 instructions, the limit is reached after 10,000 checks.
constexpr int kInstructionsPerCheck = 1000;

// Blocks access to files, the process and compiled chunks, and gives scripts `require` and `arguments`.
constexpr std::string_view kPrelude = R"(
local loadAny, source = load, readSource
readSource, dofile, loadfile, string.dump = nil
os = { time = os.time, date = os.date, clock = os.clock }
package = { loaded = {} }

function load(chunk, name, _, ...) return loadAny(chunk, name, "t", ...) end

function require(name)
    if package.loaded[name] == nil then
        local file = "lua/" .. name:gsub("%.", "/") .. ".lua"
        local result = assert(loadAny(source(file), "@" .. file, "t"))(name)
        package.loaded[name] = result == nil or result
    end
    return package.loaded[name]
end

function arguments(text)
    if text == nil or text == "" then return {} end
    return assert(loadAny("return " .. text, "=arguments", "t", {}))()
end

function reach(path)
    local place = _G
    for name in path:gmatch("[^.]+") do
        if place[name] == nil then place[name] = {} end
        place = place[name]
    end
    place.getInstance = place.getInstance or function() return place end
    return place
end
)";

struct Scripts {
    std::unique_ptr<lua_State, decltype(&lua_close)> state{nullptr, lua_close};
    ScriptEngine::Source source = ScriptEngine::Source::Newest;
    std::string signature;
    std::string key;
    int depth = 0;  // a script can cause the game to call another
    int instructionsLeft = 0;
};

Scripts& scripts()
{
    static Scripts scripts;
    return scripts;
}

std::optional<std::string> sourceOf(std::string_view file)
{
    const bool onlyShipped = scripts().source == ScriptEngine::Source::Shipped;
    std::string bytes = onlyShipped ? Files::readAsset(file) : Files::readText(file);
    // Empty bytes can mean an empty file or none. With the search paths, an existing empty file is
    // a valid script; among shipped files it counts as missing.
    if (bytes.empty() && (onlyShipped || !Files::exists(file))) return std::nullopt;
    const std::string& signature = scripts().signature;
    // A file without the signature is taken as plain source, so both sorts can be mixed.
    if (signature.empty() || !bytes.starts_with(signature)) return bytes;
    return decryptScript(std::string_view(bytes).substr(signature.size()), scripts().key);
}

void countInstructions(lua_State* state, lua_Debug*)
{
    int& left = scripts().instructionsLeft;
    // The hook count is 1000 at first and 1 after the limit is reached. Stopping at 0 keeps the
    // later calls failing.
    left = std::max(0, left - lua_gethookcount(state));
    if (left > 0) return;
    // From now on, every instruction fails, so that a script can't catch the error and continue.
    lua_sethook(state, countInstructions, LUA_MASKCOUNT, 1);
    luaL_error(state, "runs too long");
}

// Expects the error on top of the stack and removes it. The result is false so that callers can
// return it directly. A script may raise a table or nil, hence the test for a text.
bool complain(lua_State* state, std::string_view what)
{
    log::warn("script %s: %s", what, lua_isstring(state, -1) ? lua_tostring(state, -1) : "failed");
    lua_pop(state, 1);
    return false;
}

/// Calls the function that is below its arguments on the stack.
bool callProtected(lua_State* state, std::string_view what, int arguments, int results = 0)
{
    // Only the outermost call refills the budget and restores the slower check. A script that
    // reaches another one through C++ shares its count, so nesting gains no time.
    if (scripts().depth++ == 0) {
        scripts().instructionsLeft = kInstructionLimit;
        lua_sethook(state, countInstructions, LUA_MASKCOUNT, kInstructionsPerCheck);
    }
    // Removes the function and its arguments. The results stay on the stack after success; after a
    // failure nothing does, because complain removes the error.
    const int status = lua_pcall(state, arguments, results, 0);
    --scripts().depth;
    return status == LUA_OK || complain(state, what);
}

bool runSource(lua_State* state, std::string_view source, std::string_view name)
{
    const std::string chunk = "@" + std::string(name);
    // The "@" marks the name as a file name for Lua's messages, and "t" refuses compiled chunks.
    if (luaL_loadbufferx(state, source.data(), source.size(), chunk.c_str(), "t") != LUA_OK) return complain(state, name);
    return callProtected(state, name, 0);
}

void open(lua_State* state)
{
    constexpr luaL_Reg kLibraries[] = {{LUA_GNAME, luaopen_base},       {LUA_TABLIBNAME, luaopen_table}, {LUA_STRLIBNAME, luaopen_string},
                                       {LUA_MATHLIBNAME, luaopen_math}, {LUA_UTF8LIBNAME, luaopen_utf8}, {LUA_COLIBNAME, luaopen_coroutine},
                                       {LUA_OSLIBNAME, luaopen_os}};
    // Neither io, debug nor package is among them; the prelude makes a small package table of its
    // own.
    for (const luaL_Reg& library : kLibraries) {
        luaL_requiref(state, library.name, library.func, true);
        lua_pop(state, 1);
    }
    // Must be set before the prelude runs, which keeps the function in a local for require and
    // removes the global. An exception here reaches the script as an error.
    pushBinding(state, [](ScriptCall& call) {
        const auto source = sourceOf(call.text(1));
        if (!source) throw std::runtime_error(call.text(1) + " is missing or damaged");
        call.give(*source);
    });
    lua_setglobal(state, "readSource");
    openNodes(state);
    runSource(state, kPrelude, "prelude");

    // Moves reach from the globals to the registry, where addFunction finds it.
    lua_getglobal(state, "reach");
    lua_setfield(state, LUA_REGISTRYINDEX, "reach");
    lua_pushnil(state);
    lua_setglobal(state, "reach");
}

lua_State* state()
{
    auto& state = scripts().state;
    if (!state) {
        state.reset(luaL_newstate());
        open(state.get());
    }
    return state.get();
}

/// Leaves the function on the stack, or nothing if there is none.
bool pushGlobalFunction(lua_State* state, std::string_view name)
{
    // Raw access runs no metamethods, whose errors would arise outside a protected call. The name
    // is one key, so "a.b" is not split at the dot.
    lua_pushglobaltable(state);
    lua_pushlstring(state, name.data(), name.size());
    const bool found = lua_rawget(state, -2) == LUA_TFUNCTION;
    lua_remove(state, -2);
    if (!found) lua_pop(state, 1);
    return found;
}

std::string literal(bool flag) { return flag ? "true" : "false"; }

// Lua has no literal for infinity or NaN; inf would be read as the name of a variable.
std::string literal(double number) { return std::isfinite(number) ? toText(number) : "0"; }

std::string literal(const std::string& text)
{
    std::string quoted = "\"";
    // Unsigned, so that bytes above 127, as in UTF-8, don't count as control characters.
    for (const unsigned char character : text) {
        // The code always has three digits, because a digit may follow. A newline before "1"
        // becomes \0101, whereas \101 would be the letter e.
        if (character < ' ' || character == '"' || character == '\\')
            quoted += format("\\%03d", character);
        else
            quoted += static_cast<char>(character);
    }
    return quoted + '"';
}

}  // namespace

void ScriptEngine::setCipher(std::string_view signature, std::string_view key)
{
    // Applies to files read from now on.
    scripts().signature = signature;
    scripts().key = key;
}

bool ScriptEngine::run(std::string_view file)
{
    const auto source = sourceOf(file);
    if (!source) log::warn("script %s is missing or damaged", file);
    return source && runSource(state(), *source, file);
}

void ScriptEngine::call(std::string_view function)
{
    if (pushGlobalFunction(state(), function)) callProtected(state(), function, 0);
}

void ScriptEngine::call(std::string_view function, Node* node, std::string_view arguments)
{
    // A null node arrives as nil. The other argument stays a text, which the script can turn into
    // values with arguments().
    if (!pushGlobalFunction(state(), function)) return;
    pushNode(state(), node);
    lua_pushlstring(state(), arguments.data(), arguments.size());
    callProtected(state(), function, 2);
}

void ScriptEngine::reset(Source source)
{
    // The functions from addFunction go with the state and must be added again. The next use opens
    // a new one.
    scripts().state.reset();
    scripts().source = source;
}

std::string ScriptEngine::table(const std::vector<Argument>& values)
{
    std::string source = "{";
    for (const Argument& value : values) {
        // The size is 1 while there is only the brace, so the first value gets no comma:
        // {"a",true}.
        if (source.size() > 1) source += ',';
        source += std::visit([](const auto& plain) { return literal(plain); }, value);
    }
    return source + '}';
}

void ScriptEngine::addFunction(std::string_view object, std::string_view method, Function function)
{
    lua_State* lua = state();
    // reach creates the missing tables of a dotted path. For "Game.Shop" it leaves the table Shop
    // inside the global Game on the stack.
    lua_getfield(lua, LUA_REGISTRYINDEX, "reach");
    lua_pushlstring(lua, object.data(), object.size());
    if (!callProtected(lua, object, 1, 1)) return;

    lua_pushlstring(lua, method.data(), method.size());
    pushBinding(lua, [function = std::move(function)](ScriptCall& call) {
        std::vector<std::string> texts;
        // Shop:buy("x") passes the table first and Shop.buy("x") doesn't; both hand over just "x".
        for (int i = call.isTable(1) ? 2 : 1; i <= call.count(); ++i) texts.push_back(call.text(i));
        call.give(function(texts));
    });
    lua_rawset(lua, -3);
    lua_pop(lua, 1);
}

}  // namespace engine
