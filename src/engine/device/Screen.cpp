/*
 * Keeps two sizes apart: the device's, as SetDevice was last told it, and the picture's, which
 * SetResolution changes alone. SetDevice also resets the picture, so a resolution of the game's
 * own has to be set again after it.
 */
#include "engine/device/Screen.h"

#include <SDL.h>

#include <algorithm>

namespace engine
{

namespace
{

Screen::Facts g_device;
// Set up after g_device, in the order written here, so both start from its defaults.
int g_width = g_device.width;
int g_height = g_device.height;
bool g_keepsAwake = false;

} // namespace

int Screen::Width()
{
    return g_width;
}

int Screen::Height()
{
    return g_height;
}

void Screen::SetResolution(int width, int height)
{
    // Zero or less becomes 1, so dividing by the picture's size stays possible.
    g_width = std::max(width, 1);
    g_height = std::max(height, 1);
}

Rect Screen::SafeArea()
{
    return g_device.safeArea;
}

float Screen::DotsPerInch()
{
    return g_device.dotsPerInch;
}

int Screen::DeviceWidth()
{
    return g_device.width;
}

int Screen::DeviceHeight()
{
    return g_device.height;
}

void Screen::SetKeepsAwake(bool keepsAwake)
{
    g_keepsAwake = keepsAwake;
    if (SDL_WasInit(SDL_INIT_VIDEO))
        keepsAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Screen::SetDevice(const Facts& facts)
{
    g_device = facts;
    // Some screens do not know.
    if (facts.dotsPerInch <= 0.0f)
        g_device.dotsPerInch = Facts().dotsPerInch;
    // An area without width or height becomes the whole device.
    if (facts.safeArea.width <= 0.0f || facts.safeArea.height <= 0.0f)
        g_device.safeArea = {0, 0, static_cast<float>(facts.width), static_cast<float>(facts.height)};
    SetResolution(facts.width, facts.height);
}

} // namespace engine
