#pragma once

#include "base/Format.h"
#include "text/LanguageFollower.h"

#include <string>
#include <string_view>
#include <vector>

class SmartText;

/// Shows a text in the player's language on the `SmartText` or `TextLabel` beside it, also after the language changed.
///
/// In content: { "type": "LocaliseText", "Key": "QUIT_RUN" }
class LocaliseText : public LanguageFollower
{
    ENGINE_TYPE(LocaliseText, LanguageFollower)

public:
    /// For "{0}", "{1}" in the text.
    using TextParameters = std::vector<base::FormatArgument>;

    const std::string& Key() const { return m_key; }
    void SetKey(std::string value);
    const TextParameters& Parameters() const { return m_parameters; }
    /// Shown from the next OnLocalise on. Texts among them are copied.
    void SetParameters(const TextParameters& parameters);
    void SetParameter(std::string value);
    /// The key, its parameters, and their text at once.
    void Show(std::string key, const TextParameters& parameters);

    void OnLocalise();
    /// The longest translation that there is, for developers.
    void SetLongestString();
    /// Shows words as they are, not a key. An empty text changes nothing.
    void SetValue(std::string_view value);

    void OnLanguageChanged() override { OnLocalise(); }

protected:
    void OnEnable() override;

private:
    static std::string WithoutFormatting(std::string_view text);
    static std::string InCapitals(std::string_view text);
    /// Texts are written for plain labels, with sizes and colours in their way.
    std::string ToSmartMarkup(std::string text, const SmartText& smartText) const;
    static std::string ConvertScaleRichText(std::string value, const SmartText& smartText);

    std::string m_key; // empty: what a plain label says at first
    bool m_forceCaps = false;
    bool m_removeFormatting = false; // neither line breaks nor tags
    TextParameters m_parameters;
};
