/*
 * Shows the text for a key on the `TextLabel` beside it, or else on the `SmartText`. Key and
 * parameters are kept, so that the text can be built anew whenever the language changes or the
 * component is enabled. Every path ends in `SetValue`, which strips or capitalises the text and
 * adapts its tags to the kind of label.
 */
#include "text/LocaliseText.h"

#include "base/Parse.h"
#include "base/Text.h"
#include "engine/controls/TextLabel.h"
#include "engine/types/TypeBuilder.h"
#include "text/Localisation.h"
#include "text/LocalisationLongestStringFinder.h"
#include "text/SmartText.h"

#include <algorithm>

void LocaliseText::Describe(engine::TypeBuilder<LocaliseText>& type)
{
    type.Field("Key", &LocaliseText::m_key)
        .Field("ForceCaps", &LocaliseText::m_forceCaps)
        .Field("RemoveFormatting", &LocaliseText::m_removeFormatting)
        .Method("SetKey", &LocaliseText::SetKey)
        .Method("SetParameter", &LocaliseText::SetParameter);
}

void LocaliseText::OnEnable()
{
    // Catches up with changes missed while disabled, before joining the handlers again.
    OnLocalise();
    LanguageFollower::OnEnable();
}

void LocaliseText::SetKey(std::string value)
{
    m_key = std::move(value);
    OnLocalise();
}

void LocaliseText::SetParameters(const TextParameters& parameters)
{
    m_parameters = parameters;
    // The parameters outlive this call, so borrowed text is replaced by a string of its own;
    // otherwise a later language change would read memory that may be gone. The label itself is
    // not refreshed here.
    for (base::FormatArgument& parameter : m_parameters)
        if (const auto* borrowed = std::get_if<std::string_view>(&parameter.Value()))
            parameter = std::string(*borrowed);
}

void LocaliseText::SetParameter(std::string value)
{
    Show(m_key, {std::move(value)});
}

void LocaliseText::Show(std::string key, const TextParameters& parameters)
{
    // Parameters go first, because `SetKey` shows the text at once and would fill in the old ones.
    SetParameters(parameters);
    SetKey(std::move(key));
}

void LocaliseText::OnLocalise()
{
    // Without a key, the text standing on the label becomes the key. This happens once, as the key
    // is no longer empty afterwards.
    if (const auto* label = GetComponent<engine::TextLabel>(); label && m_key.empty())
        m_key = label->GetText();
    if (m_key.empty() || !Localisation::Instance() || !Localisation::Instance()->StringsLoaded())
        return;
    if (LocalisationLongestStringFinder::Toggled)
        return SetLongestString();
    SetValue(m_parameters.empty()
                 ? Localisation::Translate(m_key)
                 : Localisation::TranslateWithParameter(m_key, std::span(std::as_const(m_parameters))));
}

void LocaliseText::SetLongestString()
{
    const auto lengthOf = [](const std::string& text) { // in characters
        // Skips the continuation bytes of UTF-8, which look like 10xxxxxx: "é" has two bytes but
        // counts as one. Counting bytes would favour scripts that need more of them.
        return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
    };
    std::string longest;
    for (std::string& text : LocalisationLongestStringFinder::GetAllStringsForKey(m_key))
    {
        // Filled in before measuring, so that the length is that of the text as shown.
        if (!m_parameters.empty())
            base::TryFormatList(text, std::string(text), std::span(std::as_const(m_parameters)));
        // On a tie the language earlier in the order stays.
        if (lengthOf(text) > lengthOf(longest))
            longest = std::move(text);
    }
    SetValue(longest);
}

void LocaliseText::SetValue(std::string_view value)
{
    // An empty text leaves the label as it is, for instance when no language has the key.
    if (value.empty())
        return;
    std::string text = m_removeFormatting ? WithoutFormatting(value) : std::string(value);
    if (m_forceCaps)
        text = InCapitals(text);
    if (auto* label = GetComponent<engine::TextLabel>())
        label->SetText(std::move(text));
    else if (auto* smartText = GetComponent<SmartText>())
        smartText->SetText(ToSmartMarkup(std::move(text), *smartText));
}

/// Tags keep to the letters that they are known by: a Turkish "<i>" would become "<İ>".
std::string LocaliseText::InCapitals(std::string_view text)
{
    const Culture culture = Localisation::GetCurrentCulture();
    std::string capitals;
    while (!text.empty())
    {
        // Only a "<" with a ">" after it counts as a tag. "<i>ab</i>" is taken as "<i>", "ab" and
        // "</i>", and gives "<I>AB</I>".
        const size_t tagEnd = text.starts_with('<') ? text.find('>') : text.npos;
        const bool isTag = tagEnd != text.npos;
        // Searching from 1 passes over an unclosed "<" at the front, so each part has at least one
        // character and the loop ends.
        const std::string_view part = text.substr(0, isTag ? tagEnd + 1 : text.find('<', 1));
        capitals += isTag ? base::ToUpperAscii(part) : culture.ToUpper(part);
        text.remove_prefix(part.size());
    }
    return capitals;
}

std::string LocaliseText::WithoutFormatting(std::string_view value)
{
    // Catches real line breaks as well as the written form, backslash and n.
    std::string text = base::Replace(base::Replace(value, "\n", " "), "\\n", " ");
    // After erasing, the search goes on at the same place, where the rest has moved up:
    // "a<b>c</b>" becomes "ac<\/b>", then "ac". An unclosed "<" ends the loop and stays.
    for (size_t start = text.find('<'); start != text.npos; start = text.find('<', start))
    {
        const size_t end = text.find('>', start);
        if (end == text.npos)
            break;
        text.erase(start, end - start + 1);
    }
    return text;
}

std::string LocaliseText::ToSmartMarkup(std::string text, const SmartText& smartText) const
{
    if (text.find('<') == text.npos)
        return text;
    static constexpr std::pair<std::string_view, std::string_view> tags[] = {
        {"<size=", "<s="}, {"</size", "</s"}, {"<color", "<c"}, {"</color", "</c"}};
    // `InCapitals` has put the tags in capitals too, so "<SIZE=" is looked for then. The short
    // tags are lower case either way, as `ConvertScaleRichText` expects.
    for (const auto& [plain, smart] : tags)
        text = base::Replace(text, m_forceCaps ? base::ToUpperAscii(plain) : std::string(plain), smart);
    return ConvertScaleRichText(std::move(text), smartText);
}

/// Plain labels take sizes, a `SmartText` shares of its own. Only a text's first size is written that way.
std::string LocaliseText::ConvertScaleRichText(std::string value, const SmartText& smartText)
{
    constexpr std::string_view tag = "<s=";
    const size_t start = value.find(tag);
    const size_t end = value.find('>', start);
    float size = 0.0f;
    if (start == value.npos || end == value.npos)
        return value;
    const size_t number = start + tag.size();
    // A size that is not a plain number stays as written.
    if (!base::TryParse(std::string_view(value).substr(number, end - number), size))
        return value;
    // "<s=30>" at font size 40 becomes "<s=0.75>". A font size below 1 gives 1.00, which also
    // avoids dividing by zero.
    const float scale = smartText.FontSize() < 1 ? 1.0f : size / static_cast<float>(smartText.FontSize());
    return value.replace(number, end - number, base::Format("{0:0.00}", scale));
}
