#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Geometry.h"

#include <string>
#include <string_view>

namespace engine {

/// The system's keyboard, for typing text. Text widgets register the callbacks.
class Keyboard {
public:
    struct Reader {
        Callback<void(std::string_view text)> typed;
        Callback<void(std::string_view text)> composing;  ///< not yet confirmed in the input method
        Callback<void()> deleted;
        Callback<void()> returned;
        Callback<void()> interrupted;  ///< the app goes to the background
    };
    static void setReader(Reader reader);

    static void open(Rect field);  ///< the edited field, in the view's points; the input method opens beside it
    static void close();
    static const Reader& getReader();

    static std::string getClipboard();
    static std::string_view pastedLine(std::string_view text);  ///< the part that a field accepts: the first line that isn't blank, trimmed
};

}  // namespace engine
