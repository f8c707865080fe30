/*
 * Helpers for texts: how alike two of them are, how to show one without markup, and how to word a
 * countdown. CalculateSimilarity scales the edit distance by the longer length, and both count
 * UTF-16 code units, so a character outside the basic plane counts as two. The date form of
 * GetTimeRemaining hands the difference to the span form.
 */
#include "text/TextExtensions.h"

#include "base/Text.h"
#include "engine/time/Time.h"
#include "text/Localisation.h"

#include <algorithm>
#include <numeric>
#include <vector>

int ExtensionMethods::ComputeLevenshteinDistanceTo(std::string_view source, std::string_view target)
{
    const std::u16string from = base::ToUtf16(source), to = base::ToUtf16(target);
    std::vector<int> distances(to.size() + 1); // from what was read of the source to each beginning of the target
    std::iota(distances.begin(), distances.end(), 0);
    for (const char16_t character : from)
    {
        // Keeps the old cell diagonally before the next one, while the first cell grows to the
        // number of source units read. From "ab" to "b" the row goes 0 1, then 1 1, then 2 1, so
        // the distance is 1.
        int before = distances[0]++;
        for (size_t i = 0; i < to.size(); ++i)
        {
            const int replaced = before + (to[i] == character ? 0 : 1);
            // The old cell must be saved before it is overwritten: it is the cost of leaving the
            // character out, and the diagonal for the next step.
            before = distances[i + 1];
            distances[i + 1] = std::min({before + 1, distances[i] + 1, replaced});
        }
    }
    return distances.back();
}

double ExtensionMethods::CalculateSimilarity(std::string_view source, std::string_view target)
{
    // Also keeps the division below from meeting a length of 0.
    if (source.empty() || target.empty())
        return 0.0;
    // The distance is at most the longer length, so the result stays between 0 and 1: "cat" and
    // "cut" give 1 - 1/3, about 0.67.
    const size_t longest = std::max(base::Utf16Length(source), base::Utf16Length(target));
    return 1.0 - static_cast<double>(ComputeLevenshteinDistanceTo(source, target)) / static_cast<double>(longest);
}

std::string ExtensionMethods::AsPlainText(std::string text)
{
    constexpr std::string_view sign = "<lt/>";
    // The search goes on behind the inserted sign, which itself begins with "<"; otherwise the
    // loop would never end. "a<b" becomes "a<lt/>b".
    for (size_t at = text.find('<'); at != std::string::npos; at = text.find('<', at + sign.size()))
        text.replace(at, 1, sign);
    return text;
}

std::string ExtensionMethods::GetTimeRemaining(base::TimeSpan span)
{
    if (span.Days() >= 1)
        return Localisation::TranslateWithParameter("TIME_FORMATTED_DAYS_HOURS_SHORT", span.Days(), span.Hours());
    if (span.Hours() >= 1)
        return Localisation::TranslateWithParameter("TIME_FORMATTED_HOURS_MINUTES_SHORT", span.Hours(), span.Minutes());
    if (span.Minutes() >= 1)
        return Localisation::TranslateWithParameter("TIME_FORMATTED_MINUTES_SECONDS_SHORT", span.Minutes(),
                                                    span.Seconds());
    return Localisation::TranslateWithParameter("TIME_FORMATTED_SECONDS_SHORT", span.Seconds());
}

std::string ExtensionMethods::GetTimeRemaining(base::DateTime dateTime)
{
    // Read once, so that the comparison and the subtraction use the same moment.
    const base::DateTime now = engine::Time::UtcNow();
    return dateTime < now ? Localisation::Translate("TIMER_EXPIRED") : GetTimeRemaining(dateTime - now);
}
