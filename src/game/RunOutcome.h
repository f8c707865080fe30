#pragma once

/// How a run ended, as the profile keeps it.
namespace RunOutcome
{

inline constexpr int Won = 0;
inline constexpr int Lost = 1;
inline constexpr int Left = 2; // the player quit

} // namespace RunOutcome
