#pragma once

#include "base/Enum.h"

#include <cstdint>
#include <string>

namespace Brenzo::Core
{

/// Marks content that only some platforms show.
class PlatformUtility
{
public:
    enum class Platform : int32_t
    {
        Unknown = 0,
        Android = 1,
        iOS = 2,
        XBoxOne = 4,
        PS4 = 8,
        PC = 16,
        Switch = 32,
        tvOS = 64,
        Everything = -1,
    };
    ENUM_NAMES_IN_CLASS(Platform, Unknown, Android, iOS, XBoxOne, PS4, PC, Switch, tvOS, Everything)

    static constexpr int32_t TotalPlatformCount = 7;

    /// What content is made for, and the desktop shows: there is one edition of the game.
    static constexpr Platform GetActivePlatform() { return Platform::Android; }
    static constexpr bool IsValidForActivePlatform(Platform target) { return Contains(target, GetActivePlatform()); }
    static constexpr bool IsAllPlatform(Platform target)
    {
        return Contains(target, static_cast<Platform>((1 << TotalPlatformCount) - 1));
    }
    /// "Android, PC"; empty when the flags name no platform.
    static std::string ToString(Platform target);

private:
    static constexpr bool Contains(Platform target, Platform flags)
    {
        return (static_cast<int32_t>(target) & static_cast<int32_t>(flags)) == static_cast<int32_t>(flags);
    }
};

} // namespace Brenzo::Core
