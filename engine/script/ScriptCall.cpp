/*
 * Carries calls and values between Lua and C++. pushOwned places a binding or a weak node
 * reference in a Lua userdata. runBinding wraps a call in a ScriptCall, runs the binding and
 * returns what it gave. The argument readers throw through refuse, and runBinding turns the
 * exception into a Lua error. A node's userdata holds the method table of its kind, which
 * findMethod searches.
 */
#include "engine/script/ScriptCall.h"

#include "engine/core/Format.h"
#include "engine/core/Numbers.h"

#include <cmath>
#include <lua.hpp>

namespace engine {
namespace {

constexpr const char* kNodeType = "node";
constexpr const char* kBindingType = "binding";

template <class T>
int destroy(lua_State* state)
{
    *static_cast<T*>(lua_touserdata(state, 1)) = nullptr;  // emptied but not destroyed, because a finalizer may still use it
    return 0;
}

/// Passes a C++ value to Lua. Its metatable, which scripts can't see, gets the functions when it is first created.
template <class T>
void pushOwned(lua_State* state, T value, const char* type, const luaL_Reg* functions)
{
    // Lua owns the memory. The one user value is where pushNode puts the methods.
    new (lua_newuserdatauv(state, sizeof(T), 1)) T(std::move(value));
    // True only for the first value of this type in a Lua state; later ones share the metatable.
    if (luaL_newmetatable(state, type)) {
        luaL_setfuncs(state, functions, 0);
        lua_pushboolean(state, false);
        lua_setfield(state, -2, "__metatable");
    }
    lua_setmetatable(state, -2);
}

// Null for other types of values and for a node that no longer exists.
Node* nodeAt(lua_State* state, int index)
{
    const auto* weak = static_cast<Weak<Node>*>(luaL_testudata(state, index, kNodeType));
    return weak ? weak->get() : nullptr;
}

int findMethod(lua_State* state)
{
    lua_getiuservalue(state, 1, 1);
    lua_pushvalue(state, 2);
    // An unknown name gives nil.
    lua_rawget(state, -2);
    return 1;
}

int areSameNode(lua_State* state)
{
    Node* node = nodeAt(state, 1);
    // Each pushNode makes a new userdata, so == has to compare the nodes behind them. Two separate
    // references to dead nodes are unequal.
    lua_pushboolean(state, node && node == nodeAt(state, 2));
    return 1;
}

int runBinding(lua_State* state)
{
    try {
        ScriptCall call(state);
        (*static_cast<ScriptCall::Binding*>(lua_touserdata(state, lua_upvalueindex(1))))(call);
        // Results lie above the arguments. node:position() has 1 argument and pushes 2 numbers, so
        // 3 - 1 = 2 are returned.
        return lua_gettop(state) - call.count();
    } catch (const std::exception& error) {
        // Level 1 is the caller, so the message begins with the script's file and line.
        luaL_where(state, 1);
        lua_pushstring(state, error.what());
        lua_concat(state, 2);
    }
    // Outside the handler, so that the caught exception is already destroyed.
    return lua_error(state);
}

}  // namespace

void pushBinding(lua_State* state, ScriptCall::Binding binding)
{
    static constexpr luaL_Reg kFunctions[] = {{"__gc", destroy<ScriptCall::Binding>}, {}};
    pushOwned(state, std::move(binding), kBindingType, kFunctions);
    lua_pushcclosure(state, runBinding, 1);
}

void pushNode(lua_State* state, Node* node)
{
    static constexpr luaL_Reg kFunctions[] = {{"__gc", destroy<Weak<Node>>}, {"__index", findMethod}, {"__eq", areSameNode}, {}};
    if (!node) return lua_pushnil(state);
    pushOwned(state, Weak<Node>(node), kNodeType, kFunctions);
    lua_getfield(state, LUA_REGISTRYINDEX, scriptKindOf(node));
    lua_setiuservalue(state, -2, 1);
}

ScriptCall::ScriptCall(lua_State* state) : state_(state), count_(lua_gettop(state)) {}

// Results take the indexes after the arguments, so without count_ a given value could pass for an
// argument. An explicit nil counts as absent.
bool ScriptCall::has(int index) const { return index <= count_ && !lua_isnil(state_, index); }

bool ScriptCall::isTable(int index) const { return has(index) && lua_istable(state_, index); }

float ScriptCall::number(int index) const
{
    // Lua also counts a text such as "12" as a number.
    if (!has(index) || !lua_isnumber(state_, index)) refuse(index, "a number");
    const auto value = static_cast<float>(lua_tonumber(state_, index));
    // Checked after narrowing, because 1e300 is finite in Lua but not as a float.
    if (!std::isfinite(value)) refuse(index, "a finite number");
    return value;
}

int ScriptCall::integer(int index) const
{
    if (!has(index) || !lua_isnumber(state_, index)) refuse(index, "a number");
    return clampTo<int>(lua_tonumber(state_, index));
}

// By Lua's rule, 0 is true; an absent argument is false.
bool ScriptCall::flag(int index) const { return has(index) && lua_toboolean(state_, index); }

std::string ScriptCall::text(int index) const
{
    if (!has(index) || !lua_isstring(state_, index)) refuse(index, "a text");
    std::size_t length = 0;
    // With the length, zero bytes inside the text survive.
    const char* characters = lua_tolstring(state_, index, &length);
    return {characters, length};
}

Node& ScriptCall::anyNode(int index) const
{
    Node* node = has(index) ? nodeAt(state_, index) : nullptr;
    if (!node) refuse(index, "a living node");
    return *node;
}

void ScriptCall::give(double number) { lua_pushnumber(state_, number); }
void ScriptCall::give(int number) { lua_pushinteger(state_, number); }
void ScriptCall::give(bool flag) { lua_pushboolean(state_, flag); }
void ScriptCall::give(const std::string& text) { lua_pushlstring(state_, text.data(), text.size()); }
void ScriptCall::give(Node* node) { pushNode(state_, node); }

void ScriptCall::give(Vec2 point)
{
    give(point.x);
    give(point.y);
}

void ScriptCall::give(Color color)
{
    // Three results; the opacity is not among them.
    for (int part : {color.r, color.g, color.b}) give(part);
}

void ScriptCall::refuse(int index, std::string_view wanted) const
{
    throw std::invalid_argument(format("argument %d must be %s", index, wanted));
}

}  // namespace engine
