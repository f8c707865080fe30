/*
 * Exchanges text with SDL's clipboard while its video part runs, and with a string of the process
 * otherwise.
 */
#include "engine/device/Clipboard.h"

#include <SDL.h>

namespace engine
{

namespace
{

std::string& OwnText()
{
    static std::string text;
    return text;
}

} // namespace

void Clipboard::SetText(const std::string& text)
{
    OwnText() = text;
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_SetClipboardText(text.c_str());
}

std::string Clipboard::GetText()
{
    if (!SDL_WasInit(SDL_INIT_VIDEO))
        return OwnText();
    char* const text = SDL_GetClipboardText();
    const std::string copy = text ? text : "";
    // SDL allocated the text, so SDL frees it, after the copy.
    SDL_free(text);
    return copy;
}

} // namespace engine
