/*
 * Keeps the one current platform, made on first use and again after it was set to none.
 */
#include "core/platform/Platform.h"

namespace platform
{

namespace
{

std::unique_ptr<Platform> g_current;

} // namespace

Platform& Platform::Current()
{
    if (!g_current)
        g_current = MakeNative();
    return *g_current;
}

void Platform::SetCurrent(std::unique_ptr<Platform> platform)
{
    g_current = std::move(platform);
}

} // namespace platform
