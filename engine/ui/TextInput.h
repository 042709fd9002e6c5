#pragma once

#include "engine/core/Geometry.h"

#include <string>
#include <string_view>

namespace engine {

class Node;

/// What a field answers to the keyboard.
class TextInputClient {
public:
    virtual ~TextInputClient();
    virtual void inputText(std::string_view text) = 0;
    virtual void inputComposing(std::string_view text) = 0;  ///< still in the input method, not part of the text
    virtual void inputDelete() = 0;
    virtual void inputReturn() = 0;
    virtual void inputEnded() = 0;
    virtual Node* inputNode() = 0;  ///< a touch outside it ends the editing
};

/// The one keyboard: which field is being edited.
class TextInput {
public:
    enum class Key { Delete, Return };

    static void begin(TextInputClient* client);  ///< ends the editing of any other
    static bool end(TextInputClient* client);    ///< whether that one was being edited
    static void drop(TextInputClient* client);   ///< closes the keyboard and reports nothing
    static TextInputClient* current();

    static void type(std::string_view text);  ///< as the keyboard does
    static void compose(std::string_view text);
    static void press(Key key);

    static void touched(Vec2 worldPoint);  ///< a new touch, before anybody else gets it
};

}  // namespace engine
