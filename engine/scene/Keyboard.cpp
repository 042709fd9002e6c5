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
    const Size points = View::getVisible().size();
    int width = 0, height = 0;
    SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
    const float scale = float(width) / points.width;
    const SDL_Rect place{int(field.x * scale), int((points.height - field.maxY()) * scale), int(field.width * scale),
                         int(field.height * scale)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void Keyboard::close()
{
    if (View::getContext()) SDL_StopTextInput();
}

}  // namespace engine
