#pragma once

#include "engine/controls/DropDown.h"
#include "text/LanguageFollower.h"

class LocalisationLongestStringFinder;

/// Switches the language, and labels to their longest translation.
class LanguagePageDebug : public LanguageFollower
{
    ENGINE_TYPE(LanguagePageDebug, LanguageFollower)

public:
    /// By its place in Localisation::LanguageOrder.
    void SelectLanguage(int index);
    void NextLanguage();
    /// By the name of the toggle's object, which is the language's.
    void TurnLanguageToggleOn(const std::string& languageName);
    void ToggleShowLongestString();
    /// Shows which one it is now.
    void OnLanguageChanged() override;

protected:
    void OnStart() override;

private:
    engine::Ref<engine::DropDown> m_languageDropdown;
    engine::Ref<engine::ToggleGroup> m_toggleGroup;
    std::vector<engine::Ref<engine::Toggle>> m_languageToggleList;
    std::vector<std::string> m_orderedLanguages; // by name; without Arabic
    engine::Ref<LocalisationLongestStringFinder> m_stringFinder;
};
