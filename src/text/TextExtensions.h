#pragma once

#include "base/DateTime.h"

#include <string>
#include <string_view>

namespace ExtensionMethods
{

/// How many characters must be put in, left out or replaced to make one text of the other.
int ComputeLevenshteinDistanceTo(std::string_view source, std::string_view target);
/// 1 for equal texts, 0 for those that have nothing in common or are empty.
double CalculateSimilarity(std::string_view source, std::string_view target);

/// What players wrote, for labels that would take "<" for markup.
std::string AsPlainText(std::string text);

/// A countdown in the player's language, by its two largest units: "2d 3h".
std::string GetTimeRemaining(base::TimeSpan span);
/// Until then by the clock of the device, whatever the server says; "expired" when it is past.
std::string GetTimeRemaining(base::DateTime dateTime);

} // namespace ExtensionMethods
