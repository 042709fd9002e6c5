#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>

namespace engine {

class Node;

/// The interface between a field and the keyboard.
class TextInputClient {
public:
    virtual ~TextInputClient();
    virtual void inputText(std::string_view text) = 0;
    virtual void inputComposing(std::string_view text) = 0;  ///< not yet confirmed, and not part of the text
    virtual void inputDelete() = 0;
    virtual void inputReturn() = 0;
    virtual void inputEnded() = 0;
    virtual Node* inputNode() = 0;  ///< a touch outside it ends the editing
};

/// Knows which field is being edited with the keyboard.
class TextInput {
public:
    enum class Key { Delete, Return };

    static void begin(TextInputClient* client);  ///< ends the editing of any other
    static bool end(TextInputClient* client);    ///< returns whether it was being edited
    static void drop(TextInputClient* client);   ///< closes the keyboard without a report
    static TextInputClient* current();

    static void type(std::string_view text);  ///< like the keyboard
    static void compose(std::string_view text);
    static void press(Key key);

    static void touched(Vec2 worldPoint);  ///< called for a new touch, before anything else gets it
};

}  // namespace engine
