#include "text/GlobalFontList.h"

#include "core/config/ConfigManager.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using Brenzo::Core::Logging::Log;
using Brenzo::UI::LogID;
using engine::TypeBuilder;

namespace
{

// Null means either that the key is missing or that its entry has no font; GetFont treats both
// alike. Of entries with the same key the first is used.
engine::Font* Find(const std::vector<GlobalFontList::GlobalFont>& fonts, std::string_view key)
{
    const auto found = std::ranges::find(fonts, key, &GlobalFontList::GlobalFont::m_key);
    return found == fonts.end() ? nullptr : found->m_font.get();
}

} // namespace

void GlobalFontList::GlobalFont::Describe(TypeBuilder<GlobalFont>& type)
{
    type.Field("m_key", &GlobalFont::m_key).Field("m_font", &GlobalFont::m_font);
}

void GlobalFontList::OverrideFontSet::Describe(TypeBuilder<OverrideFontSet>& type)
{
    type.Field("m_name", &OverrideFontSet::m_name).Field("m_overrideFonts", &OverrideFontSet::m_overrideFonts);
}

void GlobalFontList::Describe(TypeBuilder<GlobalFontList>& type)
{
    type.Field("m_defaultFonts", &GlobalFontList::m_defaultFonts)
        .Field("m_overrideFontSets", &GlobalFontList::m_overrideFontSets);
}

/// Names of players come in all languages.
void GlobalFontList::OnCreate()
{
    // Fonts of all override sets go in, whichever is active, in the order of the lists.
    std::vector<engine::Ref<engine::Font>> fonts;
    for (const OverrideFontSet& set : m_overrideFontSets)
        for (const GlobalFont& font : set.m_overrideFonts)
            fonts.push_back(font.m_font);
    engine::Font::SetStandIns(std::move(fonts));
}

GlobalFontList* GlobalFontList::Instance()
{
    return Brenzo::Core::ConfigManager::Instance().GetConfig<GlobalFontList>();
}

engine::Font* GlobalFontList::GetFont(std::string_view key) const
{
    // An override set need only hold the fonts that differ, since a key it lacks falls through to
    // the defaults.
    if (m_activeOverrideIndex >= 0)
        if (engine::Font* font =
                Find(m_overrideFontSets[static_cast<size_t>(m_activeOverrideIndex)].m_overrideFonts, key))
            return font;
    engine::Font* font = Find(m_defaultFonts, key);
    if (!font)
        Log::Warning(LogID::UI(), "Couldn't find global font: {0}", key);
    return font;
}

void GlobalFontList::SetActiveOverride(int index)
{
    if (index >= 0 && index < OverrideSetsCount())
        Activate(index);
    else
        Log::Warning(LogID::UI(), "Requested colour set override outside bounds.");
}

bool GlobalFontList::SetActiveOverride(std::string_view name)
{
    const auto found = std::ranges::find(m_overrideFontSets, name, &OverrideFontSet::m_name);
    if (found == m_overrideFontSets.end())
        return false;
    Activate(static_cast<int>(found - m_overrideFontSets.begin()));
    return true;
}

void GlobalFontList::UnsetActiveOverride()
{
    Activate(-1);
}

// Expects -1 or a valid index, as GetFont uses it unchecked. Listeners are told after the index
// has changed, so GetFont already answers with the new fonts.
void GlobalFontList::Activate(int index)
{
    m_activeOverrideIndex = index;
    OverrideSetChanged.Raise();
}
