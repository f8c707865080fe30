/*
 * Finds a named text style and turns its colour text into a real colour. GetStyle resolves a style
 * on its first request and keeps the result in the entry; InvalidateColourCache drops those
 * results, so the next request resolves again.
 */
#include "text/CustomStylesList.h"

#include "content/colours/MasterColourList.h"
#include "core/config/ConfigManager.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"

#include <algorithm>

using engine::Colour;
using engine::TypeBuilder;

void CustomStylesList::CustomStyle::Describe(TypeBuilder<CustomStyle>& type)
{
    type.Field("m_key", &CustomStyle::m_key)
        .Field("m_fontStyle", &CustomStyle::m_fontStyle)
        .Field("m_fontScale", &CustomStyle::m_fontScale)
        .Field("m_colour", &CustomStyle::m_colour);
}

void CustomStylesList::Describe(TypeBuilder<CustomStylesList>& type)
{
    type.Field("m_customStyles", &CustomStylesList::m_customStyles);
}

CustomStylesList* CustomStylesList::Instance()
{
    return Brenzo::Core::ConfigManager::Instance().GetConfig<CustomStylesList>();
}

CustomStylesList::Style CustomStylesList::GetStyle(std::string_view key)
{
    const auto style = std::ranges::find(m_customStyles, key, &CustomStyle::m_key);
    if (style == m_customStyles.end())
        return {};
    // A result is kept even if the palette was not there yet, so a later palette shows only after
    // InvalidateColourCache.
    if (!style->m_resolved)
        style->m_resolved = Resolve(*style);
    return *style->m_resolved;
}

void CustomStylesList::InvalidateColourCache()
{
    for (CustomStyle& style : m_customStyles)
        style.m_resolved.reset();
}

CustomStylesList::Style CustomStylesList::Resolve(const CustomStyle& style)
{
    constexpr Colour missing(1, 0, 1);
    Style resolved{style.m_fontStyle, style.m_fontScale, missing, false};
    // A colour written in HTML form wins over the palette and leaves overrideAlpha false; only
    // other texts are looked up as names, and only once the game context is up.
    if (Colour::TryParseHtml(style.m_colour, resolved.colour) || !GameContext::Initialised())
        return resolved;
    if (const auto palette = GameContext::Instance()->MasterColourList)
    {
        const MasterColourList::MasterColour colour = palette->GetColour(style.m_colour);
        resolved.colour = colour.m_colour;
        resolved.overrideAlpha = colour.m_overrideAlpha;
    }
    return resolved;
}
