#pragma once

#include <string>
#include <string_view>

namespace base
{
class DateTime;
class Decimal;
} // namespace base

/// How people of a language and country write capitals, prices and dates.
class Culture
{
public:
    /// "pt", "zh-CN"; a language alone stands for the country where most people speak it.
    explicit Culture(std::string_view tag);

    const std::string& Name() const { return m_name; } // "de-DE"
    std::string ToUpper(std::string_view text) const;
    std::string FormatPrice(const base::Decimal& price) const;
    /// By a pattern such as "dd-MMM-yy hh:mm tt".
    std::string FormatDate(const base::DateTime& date, std::string_view pattern) const;

private:
    std::string m_name;
};
