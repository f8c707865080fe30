/*
 * Holds the English names and the standard patterns that reading and writing dates have in common.
 * The order of the names is part of the contract: a month's index is its number less one, and the
 * days start with Sunday, as DateTime::DayOfWeek does.
 */
#pragma once

#include <array>
#include <string_view>

namespace base
{

inline constexpr std::array<std::string_view, 12> MonthNames = {"January",   "February", "March",    "April",
                                                                "May",       "June",     "July",     "August",
                                                                "September", "October",  "November", "December"};
inline constexpr std::array<std::string_view, 7> DayNames = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                             "Thursday", "Friday", "Saturday"};

/// The pattern that a single letter stands for; none for a letter without one.
constexpr std::string_view StandardDatePattern(char letter)
{
    switch (letter)
    {
    case 'd':
        return "MM/dd/yyyy";
    case 'D':
        return "dddd, dd MMMM yyyy";
    case 'f':
        return "dddd, dd MMMM yyyy HH:mm";
    case 'F':
        return "dddd, dd MMMM yyyy HH:mm:ss";
    case 'g':
        return "MM/dd/yyyy HH:mm";
    case 'G':
        return "MM/dd/yyyy HH:mm:ss";
    case 'o':
    case 'O':
        return "yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fffffffK";
    case 'r':
    case 'R':
        // GMT is quoted because its M would otherwise be a month field.
        return "ddd, dd MMM yyyy HH':'mm':'ss 'GMT'";
    case 's':
        return "yyyy'-'MM'-'dd'T'HH':'mm':'ss";
    case 't':
        return "HH:mm";
    case 'T':
        return "HH:mm:ss";
    case 'u':
        // The quoted Z is plain text, unlike K, so it says nothing about the moment's kind.
        return "yyyy'-'MM'-'dd HH':'mm':'ss'Z'";
    default:
        // Callers take the empty pattern as a failure.
        return {};
    }
}

} // namespace base
