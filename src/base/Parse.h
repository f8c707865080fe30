#pragma once

#include <string_view>

namespace base
{

/// Numbers and truth values out of texts, always in the invariant culture. Blanks around them are allowed.
/// Integers are a sign and digits; floats take a point, groups ("1,234.5") and an exponent too; bool is "true" or
/// "false" in any letter case. T is any integer type, float, double or bool.

/// What is no such value is a FormatError, a number that T cannot hold an OverflowError.
template <typename T>
T Parse(std::string_view text);

/// Tells of failure instead; `result` then stays as it was.
template <typename T>
bool TryParse(std::string_view text, T& result);

} // namespace base
