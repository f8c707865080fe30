#pragma once

#include "content/challenges/ChallengeDefinition.h"

#include <string>

class Prize;

/// How the daily mode speaks of its goals, and of what they bring.
namespace DailyTexts
{

/// Kills or metres; 0 for a goal of any other kind, which no day should have.
int Target(const ChallengeDefinition& goal);
/// "40", "1,600".
std::string TargetText(const ChallengeDefinition& goal);
/// The same with its unit: "1,600 m".
std::string TargetWithUnit(const ChallengeDefinition& goal);
/// Weapon parts bear their weapon's name.
std::string PrizeName(const Prize& prize);
/// The text under that key.
std::string InCapitals(const std::string& key);

} // namespace DailyTexts
