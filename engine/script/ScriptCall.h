#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Color.h"
#include "engine/core/Geometry.h"
#include "engine/scene/Node.h"

#include <stdexcept>
#include <string>
#include <string_view>

struct lua_State;

namespace engine {

/// A call from a script to C++: its arguments, counted from 1, and its results.
/// A wrong argument throws, and becomes a script error after all C++ functions have returned. Lua's own errors would skip destructors.
class ScriptCall {
public:
    using Binding = Callback<void(ScriptCall&)>;

    explicit ScriptCall(lua_State* state);

    int count() const { return count_; }
    bool has(int index) const;
    bool isTable(int index) const;
    float number(int index) const;
    float number(int index, float fallback) const { return has(index) ? number(index) : fallback; }
    int integer(int index) const;
    bool flag(int index) const;
    std::string text(int index) const;
    std::string text(int index, std::string_view fallback) const { return has(index) ? text(index) : std::string(fallback); }
    Vec2 point(int index) const { return {number(index), number(index + 1)}; }
    Size size(int index) const { return {number(index), number(index + 1)}; }
    Rect rect(int index) const { return {point(index), size(index + 2)}; }
    Color color(int index) const { return {integer(index), integer(index + 1), integer(index + 2)}; }
    template <class T = Node>
    T& node(int index = 1) const
    {
        auto* found = dynamic_cast<T*>(&anyNode(index));
        if (!found) refuse(index, "a node of another kind");
        return *found;
    }

    void give(double number);
    void give(int number);
    void give(bool flag);
    void give(const std::string& text);
    void give(Node* node);  ///< nil for null
    void give(Vec2 point);
    void give(Size size) { give(Vec2{size.width, size.height}); }
    void give(Color color);

    [[noreturn]] void refuse(int index, std::string_view wanted) const;

private:
    Node& anyNode(int index) const;

    lua_State* state_;
    int count_;
};

void pushBinding(lua_State* state, ScriptCall::Binding binding);  ///< as a Lua function
void pushNode(lua_State* state, Node* node);                      ///< as a weak reference
void openNodes(lua_State* state);                                 ///< the kinds of nodes and their methods

/// The registry has the methods of the node's most specific kind under this name.
const char* scriptKindOf(Node* node);

}  // namespace engine
