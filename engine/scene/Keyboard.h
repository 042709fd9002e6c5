#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <string>
#include <string_view>

namespace engine {

/// The system's keyboard, as far as it types text. The text widgets register what it reports to.
class Keyboard {
public:
    struct Reader {
        Callback<void(std::string_view text)> typed;
        Callback<void(std::string_view text)> composing;  ///< still in the input method
        Callback<void()> deleted;
        Callback<void()> returned;
        Callback<void()> interrupted;  ///< the application leaves the screen
    };
    static void setReader(Reader reader);

    static void open(Rect field);  ///< what is edited, in the view's points: the input method opens beside it
    static void close();
    static const Reader& getReader();

    static std::string getClipboard();
    static std::string_view pastedLine(std::string_view text);  ///< what a field takes of it: the first line with words, trimmed
};

}  // namespace engine
