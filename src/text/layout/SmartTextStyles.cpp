/*
 * Keeps a stack of complete styles, so that the look of a letter is simply its top. An opening tag
 * pushes a changed copy of the top, and a closing one pops it and so brings back what was before.
 * The constructor lays down the style of the settings, which properly nested tags never remove, so
 * Top has something to return.
 */
#include "text/layout/SmartTextStyles.h"

#include "base/Parse.h"
#include "base/Text.h"
#include "content/colours/MasterColourList.h"
#include "game/GameContext.h"
#include "text/CustomStylesList.h"

using engine::Colour;
using engine::FontStyle;
using TagType = SmartTextParser::TagType;
using TagMode = SmartTextParser::TagMode;

namespace
{

FontStyle Combine(FontStyle a, FontStyle b)
{
    return static_cast<FontStyle>(static_cast<int>(a) | static_cast<int>(b));
}

void SetColour(SmartTextStyle& style, Colour colour, bool overrideAlpha)
{
    // The enclosing transparency is kept, so a faded text stays faded in its new colour.
    if (!overrideAlpha)
        colour.a = style.Color.a;
    style.Color = colour;
}

/// "#ffb347", "red", or a name in the palette of the game.
void SetColour(SmartTextStyle& style, std::string_view name)
{
    // HTML colours come first, so a palette colour of the same name is not reached. Without a game
    // or its palette the colour stays as it was.
    if (Colour colour; Colour::TryParseHtml(name, colour))
        style.Color = colour;
    else if (const auto game = GameContext::Instance(); game && game->MasterColourList)
    {
        const MasterColourList::MasterColour found = game->MasterColourList->GetColour(name);
        SetColour(style, found.m_colour, found.m_overrideAlpha);
    }
}

} // namespace

SmartTextStyles::SmartTextStyles(const SmartTextGenerationSettings& settings, int baseSize)
    : m_baseSize(baseSize), m_characterSpacing(settings.characterSpacing)
{
    SmartTextStyle style;
    style.FontStyle = settings.fontStyle;
    style.Color = settings.color;
    SetSize(style, 1.0f);
    m_styles.List().push_back(style);
}

void SmartTextStyles::SetSize(SmartTextStyle& style, float scale) const
{
    constexpr float largest = 10000.0f;
    // Scales count from the base size, not from the enclosing style: with a base of 20, a scale of
    // 2 inside one of 1.5 gives 40, not 60.
    const float size = scale * static_cast<float>(m_baseSize);
    // Written as a negation so that NaN is refused too; converting such values to int would be
    // undefined. Size and spacing then stay those of the enclosing style.
    if (!(size >= 0.0f && size < largest)) // whatever a text may ask for
        return;
    // Both are cut to whole pixels: 26.6 becomes 26, and a spacing share of 0.1 then gives 2.
    style.FontSize = static_cast<int>(size);
    style.CharacterSpacing = static_cast<int>(static_cast<float>(style.FontSize) * m_characterSpacing);
}

void SmartTextStyles::Update(const SmartTextParser::Tag& tag, std::u16string_view text)
{
    if (tag.Mode == TagMode::SelfClosing)
        return;
    if (tag.Mode == TagMode::Closing)
    {
        m_styles.List().pop_back();
        return;
    }
    SmartTextStyle style = Top();
    Apply(tag.Type, base::ToUtf8(SmartTextParser::GetAttributeValue(text, tag.AttributeStart)), style);
    // Pushed even when the value could not be read and nothing changed, since the closing tag will
    // pop one style in any case.
    m_styles.List().push_back(style);
}

void SmartTextStyles::Apply(TagType tag, std::string_view value, SmartTextStyle& style) const
{
    switch (tag)
    {
    case TagType::Bold:
        style.FontStyle = Combine(style.FontStyle, FontStyle::Bold);
        break;
    case TagType::Italic:
        style.FontStyle = Combine(style.FontStyle, FontStyle::Italic);
        break;
    case TagType::Scale:
        if (float scale = 0.0f; base::TryParse(value, scale))
            SetSize(style, scale);
        break;
    case TagType::Color:
        SetColour(style, value);
        break;
    case TagType::CustomStyle:
        if (CustomStylesList* styles = CustomStylesList::Instance())
        {
            const CustomStylesList::Style custom = styles->GetStyle(value);
            // Replaces the font style instead of adding to it, so bold from an outer tag does not
            // reach into a custom style.
            style.FontStyle = custom.fontStyle;
            SetSize(style, custom.fontScale);
            SetColour(style, custom.colour, custom.overrideAlpha);
        }
        break;
    default:
        break;
    }
}
