#pragma once

#include "base/Enum.h"

#include <string>
#include <string_view>

namespace Brenzo::Core
{

enum class SystemLanguage
{
    Afrikaans,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    ChineseSimplified,
    ChineseTraditional,
    Czech,
    Danish,
    Dutch,
    English,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hindi,
    Hungarian,
    Icelandic,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    Unknown,
};
ENUM_NAMES(SystemLanguage, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, ChineseSimplified,
           ChineseTraditional, Czech, Danish, Dutch, English, Estonian, Faroese, Finnish, French, German, Greek, Hebrew,
           Hindi, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish,
           Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian,
           Vietnamese, Unknown)

/// What to ask of a web server that may answer in several languages.
class SystemLanguageHeaderMappings
{
public:
    /// "de,en;q=0.7,*;q=0.5"; for a language that no server is asked for, that of English.
    static std::string GetHeaderStringFromSystemLanguage(SystemLanguage lang);
    /// "de" of such a header.
    static std::string GetCodeFromHeaderString(std::string_view header);
    static std::string GetCodeFromSystemLanguage(SystemLanguage lang);
};

} // namespace Brenzo::Core
