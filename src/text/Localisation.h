#pragma once

#include "base/Format.h"
#include "base/StandIn.h"

#include <string>
#include <string_view>

/// Texts in the player's language. There are no string tables yet, so every key gives what a missing one will give.
STAND_IN class Localisation
{
public:
    /// What to ask web servers for: the header text of the language shown.
    static std::string GetCurrentHeader() { return "en,*;q=0.5"; }

    static std::string Translate(std::string_view key) { return "#" + std::string(key); }

    /// The text with its "{0}", "{1}" filled in; unfilled when that fails.
    template <typename... Parameters>
    static std::string TranslateWithParameter(std::string_view key, const Parameters&... parameters)
    {
        std::string text = Translate(key);
        base::TryFormat(text, std::string(text), parameters...);
        return text;
    }
};
