#pragma once

#include "engine/assets/Asset.h"
#include "engine/controls/Font.h"
#include "engine/maths/Colour.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Looks for parts of texts, by name: <cs=Warning>. One asset among the settings of ConfigManager.
class CustomStylesList : public engine::DataAsset
{
    ENGINE_TYPE(CustomStylesList, engine::DataAsset)

public:
    struct Style
    {
        engine::FontStyle fontStyle = engine::FontStyle::Normal;
        float fontScale = 1.0f;
        engine::Colour colour;
        bool overrideAlpha = false; // else the text keeps its own
    };

    /// None when the game ships none.
    static CustomStylesList* Instance();

    /// An unknown one changes nothing but the colour, which is white.
    Style GetStyle(std::string_view key);
    /// Colours are looked up once, unless they are forgotten so.
    void InvalidateColourCache();

private:
    struct CustomStyle
    {
        ENGINE_RECORD(CustomStyle)

        std::string m_key;
        engine::FontStyle m_fontStyle = engine::FontStyle::Normal;
        float m_fontScale = 1.0f;
        std::string m_colour; // "#ffb347", or a name in the palette of the game
        std::optional<Style> m_resolved;
    };
    static Style Resolve(const CustomStyle& style);

    std::vector<CustomStyle> m_customStyles;
};
