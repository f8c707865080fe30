/*
 * Turns a system language into the value of an Accept-Language header or into a bare language
 * code. The code is cut from the header value, so both agree for every language, including those
 * that fall back to English.
 */
#include "core/config/SystemLanguageHeaderMappings.h"

#include <map>

namespace Brenzo::Core
{

namespace
{

using enum SystemLanguage;

// Chinese without a script, English, Hindi and Unknown have no entry and so get the English
// header.
const std::map<SystemLanguage, std::string_view> s_codes = {
    {Afrikaans, "af"},
    {Arabic, "ar"},
    {Basque, "eu"},
    {Belarusian, "be"},
    {Bulgarian, "bg"},
    {Catalan, "ca"},
    {ChineseSimplified, "zh-CN"},
    {ChineseTraditional, "zh-TW"},
    {Czech, "cs"},
    {Danish, "da"},
    {Dutch, "nl"},
    {Estonian, "et"},
    {Faroese, "fo"},
    {Finnish, "fi"},
    {French, "fr"},
    {German, "de"},
    {Greek, "el"},
    {Hebrew, "he"},
    {Hungarian, "hu"},
    {Icelandic, "is"},
    {Indonesian, "id"},
    {Italian, "it"},
    {Japanese, "ja"},
    {Korean, "ko"},
    {Latvian, "lv"},
    {Lithuanian, "lt"},
    {Norwegian, "no"},
    {Polish, "pl"},
    {Portuguese, "pt"},
    {Romanian, "ro"},
    {Russian, "ru"},
    {SerboCroatian, "sh"},
    {Slovak, "sk"},
    {Slovenian, "sl"},
    {Spanish, "es"},
    {Swedish, "sv"},
    {Thai, "th"},
    {Turkish, "tr"},
    {Ukrainian, "uk"},
    {Vietnamese, "vi"},
};

} // namespace

std::string SystemLanguageHeaderMappings::GetHeaderStringFromSystemLanguage(SystemLanguage lang)
{
    const auto code = s_codes.find(lang);
    // The language itself has no q and so the full weight of 1; English follows with 0.7 and
    // anything else with 0.5.
    return code == s_codes.end() ? "en,*;q=0.5" : std::string(code->second) + ",en;q=0.7,*;q=0.5";
}

std::string SystemLanguageHeaderMappings::GetCodeFromHeaderString(std::string_view header)
{
    // Without a comma, find gives npos and the whole text is returned.
    return std::string(header.substr(0, header.find(',')));
}

std::string SystemLanguageHeaderMappings::GetCodeFromSystemLanguage(SystemLanguage lang)
{
    return GetCodeFromHeaderString(GetHeaderStringFromSystemLanguage(lang));
}

} // namespace Brenzo::Core
