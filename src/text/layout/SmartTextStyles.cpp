#include "text/layout/SmartTextStyles.h"

#include "base/Parse.h"
#include "base/Text.h"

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
    style.FontSize = static_cast<int>(scale * static_cast<float>(m_baseSize));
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
    const std::string value = base::ToUtf8(SmartTextParser::GetAttributeValue(text, tag.AttributeStart));
    if (tag.Type == TagType::Bold)
        style.FontStyle = Combine(style.FontStyle, FontStyle::Bold);
    else if (tag.Type == TagType::Italic)
        style.FontStyle = Combine(style.FontStyle, FontStyle::Italic);
    else if (float scale = 0.0f; tag.Type == TagType::Scale && base::TryParse(value, scale))
        SetSize(style, scale);
    else if (Colour colour; tag.Type == TagType::Color && Colour::TryParseHtml(value, colour))
        style.Color = colour;
    m_styles.List().push_back(style);
}
