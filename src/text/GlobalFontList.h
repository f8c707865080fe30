#pragma once

#include "engine/assets/Asset.h"
#include "engine/controls/Font.h"
#include "engine/events/Event.h"

#include <string>
#include <string_view>
#include <vector>

/// Fonts by name. A language whose letters the usual fonts lack, or in which they look wrong, brings others under the
/// same names.
class GlobalFontList : public engine::DataAsset
{
    ENGINE_TYPE(GlobalFontList, engine::DataAsset)

public:
    struct GlobalFont
    {
        ENGINE_RECORD(GlobalFont)

        std::string m_key;
        engine::Ref<engine::Font> m_font;
    };
    struct OverrideFontSet
    {
        ENGINE_RECORD(OverrideFontSet)

        std::string m_name; // see LanguageGlobalFontSwitcher
        std::vector<GlobalFont> m_overrideFonts;
    };

    /// None when the game's settings have none.
    static GlobalFontList* Instance();

    /// None, and a line in the log, for an unknown key.
    engine::Font* GetFont(std::string_view key) const;
    const std::vector<GlobalFont>& DefaultFonts() const { return m_defaultFonts; }

    int OverrideSetsCount() const { return static_cast<int>(m_overrideFontSets.size()); }
    int ActiveOverrideIndex() const { return m_activeOverrideIndex; } // -1: none
    void SetActiveOverride(int index);
    /// False, and nothing changed, when there is no such set.
    bool SetActiveOverride(std::string_view name);
    void UnsetActiveOverride();
    engine::Event<> OverrideSetChanged;

    void OnCreate() override;

private:
    void Activate(int index);

    std::vector<GlobalFont> m_defaultFonts;
    std::vector<OverrideFontSet> m_overrideFontSets;
    int m_activeOverrideIndex = -1;
};
