#pragma once

#include <string_view>

/// Versions are texts of two to four numbers: "1.4", "1.4.2". A lone "2" reads as "2.0"; any other text is a
/// FormatError.
namespace Utils
{

/// −1, 0 or 1, as the first is lower, equal or higher. A number that is missing is lower than 0: "1.2" < "1.2.0".
int VersionCompare(std::string_view version, std::string_view other);

// Whether this game is of such a version. An empty requirement is always met.

bool IsAppVersionHigherOrEqual(std::string_view required);
/// By the first two numbers.
bool IsAppVersionEqual(std::string_view required);

} // namespace Utils
