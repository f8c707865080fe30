/*
 * Formats capitals, prices and dates through ICU by the rules of one locale. The constructor
 * reduces a tag to language and country, and each formatting method builds its ICU locale anew
 * from that name. When ICU cannot make a price or date format, the value's own plain text is
 * returned instead.
 */
#include "text/Culture.h"

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Text.h"

#include <unicode/numfmt.h>
#include <unicode/smpdtfmt.h>

#include <memory>

namespace
{

icu::Locale LocaleOf(const std::string& name)
{
    return icu::Locale::createCanonical(name.c_str());
}

std::string ToText(const icu::UnicodeString& text)
{
    std::string utf8;
    text.toUTF8String(utf8);
    return utf8;
}

} // namespace

Culture::Culture(std::string_view tag)
{
    UErrorCode error = U_ZERO_ERROR;
    icu::Locale locale = LocaleOf(std::string(tag));
    const std::string language = locale.getLanguage();
    // ICU's likely subtags would choose Egypt for bare Arabic, so the country is set beforehand.
    // Other bare languages are completed below: "pt" becomes "pt-BR".
    if (language == "ar" && !*locale.getCountry())
        locale = icu::Locale("ar", "SA");
    locale.addLikelySubtags(error);
    m_name = language + "-" + locale.getCountry();
}

std::string Culture::ToUpper(std::string_view text) const
{
    return ToText(icu::UnicodeString::fromUTF8(text).toUpper(LocaleOf(m_name)));
}

std::string Culture::FormatPrice(const base::Decimal& price) const
{
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createCurrencyInstance(LocaleOf(m_name), error));
    icu::UnicodeString text;
    // Passing the decimal as text avoids rounding through a double.
    if (U_SUCCESS(error))
        format->format(icu::StringPiece(price.ToString()), text, nullptr, error);
    return U_SUCCESS(error) ? ToText(text) : price.ToString();
}

std::string Culture::FormatDate(const base::DateTime& date, std::string_view pattern) const
{
    UErrorCode error = U_ZERO_ERROR;
    // ICU writes the AM/PM mark as "a", so "hh:mm tt" becomes "hh:mm a".
    const icu::UnicodeString ownPattern = icu::UnicodeString::fromUTF8(base::Replace(pattern, "tt", "a"));
    icu::SimpleDateFormat format(ownPattern, LocaleOf(m_name), error);
    if (U_FAILURE(error))
        return date.ToString(pattern);
    // Without this ICU would use the machine's time zone and shift the hours, perhaps even the
    // day.
    format.setTimeZone(*icu::TimeZone::getGMT());
    const base::TimeSpan sinceUnixTime = date - base::DateTime(1970, 1, 1);
    icu::UnicodeString text;
    return ToText(format.format(static_cast<UDate>(sinceUnixTime.TotalMilliseconds()), text));
}
