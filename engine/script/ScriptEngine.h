#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Node;

/// The Lua state and its bindings.
class ScriptEngine {
public:
    static void setCipher(std::string_view signature, std::string_view key);  ///< files that begin with the signature are decrypted
    static bool run(std::string_view file);                                   ///< false, with a log line, if it is missing or fails
    static void call(std::string_view function);                              ///< does nothing if the function is missing
    static void call(std::string_view function, Node* node, std::string_view arguments = {});

    enum class Source { Newest, Shipped };              ///< using the search paths, or only files that came with the app
    static void reset(Source source = Source::Newest);  ///< forgets all scripts

    using Argument = std::variant<double, std::string, bool>;
    static std::string table(const std::vector<Argument>& values);  ///< Lua source, in which all texts are safely quoted

    /// The game's own objects for scripts. Each is a global table of functions that take texts and return one.
    using Function = Callback<std::string(const std::vector<std::string>&)>;
    static void addFunction(std::string_view object, std::string_view method, Function function);
};

}  // namespace engine
