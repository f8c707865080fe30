/*
 * Turns platform flags into readable text.
 */
#include "core/application/PlatformUtility.h"

namespace Brenzo::Core
{

std::string PlatformUtility::ToString(Platform target)
{
    // Zero has no bits for the loop to find, so it is named here. A value of 17, 1 + 16, gives
    // "Android, PC".
    if (target == Platform::Unknown)
        return base::EnumToText(target);
    std::string names;
    for (int32_t bit = 0; bit < TotalPlatformCount; ++bit)
        if (const auto platform = static_cast<Platform>(1 << bit); Contains(target, platform))
            names += (names.empty() ? "" : ", ") + base::EnumToText(platform);
    return names;
}

} // namespace Brenzo::Core
