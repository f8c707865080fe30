#pragma once

#include <string_view>

/// Features that the backend can switch off for all players.
namespace NUFKillSwitches
{

inline constexpr std::string_view ContextualPrefix = "NUFContextualEnabled_"; // and the number of the hint
inline constexpr std::string_view AdaptiveDifficulty = "NUFAdaptiveDifficultyEnabled";
inline constexpr std::string_view Stage3Force = "NUFStage3KillEnabled"; // served, but nothing asks for it

/// Unless it was switched off.
bool IsFeatureEnabled(std::string_view key);

} // namespace NUFKillSwitches
