/*
 * Turns version texts into four numbers and compares those, so that "1.10" ranks above "1.9".
 */
#include "utils/apps/AppVersion.h"

#include "base/Errors.h"
#include "base/Parse.h"
#include "core/device/Parameters.h"

#include <algorithm>
#include <array>
#include <string>

using Brenzo::Core::Parameters;

namespace
{

/// −1 where a number is missing.
using Version = std::array<int, 4>;

Version ParseVersion(std::string_view text)
{
    Version version{-1, -1, -1, -1};
    size_t count = 0;
    // `<=` lets a dot at the end yield one more, empty piece: "1." is read as "1" and "".
    for (size_t start = 0; start <= text.size(); ++count)
    {
        const size_t end = std::min(text.find('.', start), text.size());
        // The count is tested first, so a fifth number throws before it could be written past the
        // array.
        if (count == version.size() || !base::TryParse(text.substr(start, end - start), version[count]) ||
            version[count] < 0)
            throw base::FormatError("This is no version: " + std::string(text));
        start = end + 1;
    }
    // Only a single digit may stand alone: "2" becomes {2, 0, -1, -1}, while "12" throws.
    if (count == 1 && text.size() == 1)
        version[1] = 0;
    else if (count < 2)
        throw base::FormatError("This is no version: " + std::string(text));
    return version;
}

} // namespace

int Utils::VersionCompare(std::string_view version, std::string_view other)
{
    const auto order = ParseVersion(version) <=> ParseVersion(other);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

bool Utils::IsAppVersionHigherOrEqual(std::string_view required)
{
    // The empty text must be caught before the comparison, which would try to parse it.
    return required.empty() || VersionCompare(Parameters::AppVersion(), required) >= 0;
}

bool Utils::IsAppVersionEqual(std::string_view required)
{
    if (required.empty())
        return true;
    const Version app = ParseVersion(Parameters::AppVersion());
    const Version wanted = ParseVersion(required);
    // Later numbers are parsed but ignored: "1.4.7" is met by 1.4.2.
    return app[0] == wanted[0] && app[1] == wanted[1];
}
