/*
 * Small text helpers for display, search and asset names. A search folds both sides through
 * WithoutCase before comparing them. GetResourceName and FindEntryInString copy no text: they
 * return views into the caller's, which must outlive them.
 */
#include "utils/values/Texts.h"

#include "base/Base64.h"
#include "base/Errors.h"
#include "base/Text.h"

#include <unicode/uchar.h>

#include <cstdint>

namespace
{

/// The same for capital and small letters of any script, whatever the language.
std::u32string WithoutCase(std::string_view text)
{
    std::u32string folded;
    while (!text.empty())
        folded +=
            static_cast<char32_t>(u_foldCase(static_cast<UChar32>(base::TakeCodePoint(text)), U_FOLD_CASE_DEFAULT));
    return folded;
}

} // namespace

std::string_view Utils::GetMetrixString(Metric metric)
{
    return metric == Metric::Distance ? "DISTANCE_POSTFIX" : "EVENTS_KILLS";
}

void Utils::FormatDistance(std::string& builder, int distance)
{
    char text[16];
    // Filled from the back, since division yields the last digit first.
    char* const end = text + sizeof(text);
    char* first = end;
    int digits = 0;
    do
    {
        // For 1234 the digits 4, 3 and 2 are written, then digits is 3 and a comma goes in before
        // the 1.
        if (digits > 0 && digits % 3 == 0)
            *--first = ',';
        *--first = static_cast<char>('0' + distance % 10);
        distance /= 10;
        ++digits;
    } while (distance > 0);
    builder.append(first, end);
}

bool Utils::StringContainsIgnoreCase(std::string_view text, std::string_view searchText)
{
    // An empty search text counts as contained.
    return WithoutCase(text).find(WithoutCase(searchText)) != std::string::npos;
}

std::string_view Utils::GetResourceName(std::string_view path)
{
    constexpr std::string_view ending = ".asset";
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so nothing is cut.
    path.remove_prefix(path.rfind('/') + 1);
    if (path.ends_with(ending))
        path.remove_suffix(ending.size());
    return path;
}

std::string_view Utils::FindEntryInString(std::string_view value, std::string_view prefix, std::string_view postfix)
{
    const size_t before = value.find(prefix);
    if (before == std::string_view::npos)
        return {};
    const std::string_view entry = value.substr(before + prefix.size());
    const size_t end = entry.find(postfix);
    return end == std::string_view::npos ? std::string_view() : entry.substr(0, end);
}

std::string Utils::DecodeString(std::string_view base64)
{
    std::string text;
    for (const uint8_t byte : base::FromBase64(base64))
        text += byte < 0x80 ? static_cast<char>(byte) : '?';
    return text;
}
