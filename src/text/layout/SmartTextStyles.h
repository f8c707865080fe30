#pragma once

#include "core/collections/ListPool.h"
#include "text/layout/SmartTextParser.h"
#include "text/layout/SmartTextSettings.h"

#include <string_view>

/// How the letters at one place of a text look.
struct SmartTextStyle
{
    engine::FontStyle FontStyle = engine::FontStyle::Normal;
    int FontSize = 0;         // pixels
    int CharacterSpacing = 0; // pixels
    engine::Colour Color;
};

/// The styles of the tags that are open, innermost last.
class SmartTextStyles
{
public:
    /// Sizes in tags are shares of `baseSize`, also inside each other.
    SmartTextStyles(const SmartTextGenerationSettings& settings, int baseSize);

    /// `text` holds the tag's attribute.
    void Update(const SmartTextParser::Tag& tag, std::u16string_view text);
    const SmartTextStyle& Top() { return m_styles.List().back(); }

private:
    void Apply(SmartTextParser::TagType tag, std::string_view value, SmartTextStyle& style) const;
    void SetSize(SmartTextStyle& style, float scale) const;

    Brenzo::Core::ListPoolScope<SmartTextStyle> m_styles;
    const int m_baseSize;
    const float m_characterSpacing; // share of the size
};
