#pragma once

#include <optional>
#include <string>
#include <string_view>

/// What the backend switches on and off for all players, or for some.
namespace Utils
{

/// None for a key that the backend does not set; empty before there is any configuration.
std::optional<std::string> GetConfigValue(std::string_view key);
/// Whether the value is 1.
bool GetConfigValueEnabled(std::string_view key);

/// Whether the player belongs to a share of all players. The key holds its size in percent; it is counted from the top
/// or the bottom of their numbers. Players without a number are always at the bottom.
bool GetABTestSegment(std::string_view percentKey, bool useTopPercentage);

} // namespace Utils
