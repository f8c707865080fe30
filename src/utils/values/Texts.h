#pragma once

#include "base/Enum.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace Utils
{

/// How a run is measured.
enum class Metric : int32_t
{
    Kills,
    Distance,
};
ENUM_NAMES(Metric, Kills, Distance)
/// The text-table key of its unit.
std::string_view GetMetrixString(Metric metric);

/// Appends a distance as "1,234". The run's display calls it all the time: nothing else is written or allocated.
void FormatDistance(std::string& builder, int distance);

/// Whether the text contains the other, whatever the case of its letters.
bool StringContainsIgnoreCase(std::string_view text, std::string_view searchText);
/// "Zombies/Walker.asset" → "Walker"
std::string_view GetResourceName(std::string_view path);
/// What stands between the first prefix and the next postfix; empty when either is missing.
std::string_view FindEntryInString(std::string_view value, std::string_view prefix, std::string_view postfix);
/// Base64 of plain ASCII text, where any other byte reads as "?". What is no Base64 is a FormatError.
std::string DecodeString(std::string_view base64);

} // namespace Utils
