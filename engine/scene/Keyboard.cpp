/*
 * Registers the callbacks for typed text and drives SDL's text input, which is started and stopped
 * only while the view has a context.
 */
#include "engine/scene/Keyboard.h"

#include "engine/scene/View.h"

#include <SDL.h>

namespace engine {

namespace {

Keyboard::Reader& reader()
{
    static auto& one = *new Keyboard::Reader;
    return one;
}

}  // namespace

void Keyboard::setReader(Reader newReader) { reader() = std::move(newReader); }
const Keyboard::Reader& Keyboard::getReader() { return reader(); }

void Keyboard::open(Rect field)
{
    if (!View::getContext()) return;
    const Rect box = View::toWindow(field);
    const SDL_Rect place{int(box.x), int(box.y), int(box.width), int(box.height)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

std::string Keyboard::getClipboard()
{
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

std::string_view Keyboard::pastedLine(std::string_view text)
{
    // For a blank text, both searches find nothing and the result is empty, as npos + 1 is 0. "\n
    // ab c \r\nd" gives "ab c". The result points into the argument.
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
    text = text.substr(0, text.find_first_of("\r\n"));
    return text.substr(0, text.find_last_not_of(" \t") + 1);
}

void Keyboard::close()
{
    if (View::getContext()) SDL_StopTextInput();
}

}  // namespace engine
