/*
 * Switches the game's language, either by index into Localisation::LanguageOrder or by a step
 * through an alphabetical list, and switches the longest-string display. OnStart fills the
 * dropdown, the toggles and the sorted list, and the other methods rely on these. SelectLanguage
 * does the actual switch, while NextLanguage only turns on a toggle and leaves the rest to that
 * toggle's listeners. OnLanguageChanged goes the other way and copies the current language back
 * into the controls.
 */
#include "devtools/pages/LanguagePageDebug.h"

#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "platform/MultiProfileManager.h"
#include "text/Localisation.h"
#include "text/LocalisationLongestStringFinder.h"

#include <algorithm>

namespace
{

constexpr std::string_view LeftOut = "arabic";

} // namespace

void LanguagePageDebug::Describe(engine::TypeBuilder<LanguagePageDebug>& type)
{
    type.Field("m_languageDropdown", &LanguagePageDebug::m_languageDropdown)
        .Field("m_toggleGroup", &LanguagePageDebug::m_toggleGroup)
        .Method("SelectLanguage", &LanguagePageDebug::SelectLanguage)
        .Method("NextLanguage", &LanguagePageDebug::NextLanguage)
        .Method("ToggleShowLongestString", &LanguagePageDebug::ToggleShowLongestString);
}

void LanguagePageDebug::OnStart()
{
    const auto& order = Localisation::LanguageOrder;
    if (m_languageDropdown)
        m_languageDropdown->SetOptions({order.begin(), order.end()});
    if (m_toggleGroup)
        m_languageToggleList = m_toggleGroup->Toggles();
    for (size_t i = 0; i < m_languageToggleList.size(); ++i)
        engine::Log::Plain(StringUtils::Format("Language {0} is {1}", i, m_languageToggleList[i]->Name()));
    // Positions in this sorted copy differ from those in LanguageOrder, so they must not be passed
    // to SelectLanguage.
    m_orderedLanguages.assign(order.begin(), order.end());
    std::erase(m_orderedLanguages, LeftOut);
    std::ranges::sort(m_orderedLanguages);
    m_stringFinder = GetComponent<LocalisationLongestStringFinder>();
    // Comes last because OnLanguageChanged returns early while m_orderedLanguages is empty.
    OnLanguageChanged();
}

void LanguagePageDebug::OnLanguageChanged()
{
    const Localisation* texts = Localisation::Instance();
    if (!texts || m_orderedLanguages.empty()) // the page has not started
        return;
    const auto& order = Localisation::LanguageOrder;
    // Set silently, as are the toggles below, so that showing the state does not count as a new
    // choice.
    if (m_languageDropdown)
        m_languageDropdown->SetValueSilently(
            static_cast<int>(std::ranges::find(order, texts->CurrentLanguage()) - order.begin()));
    for (const auto& toggle : m_languageToggleList)
        toggle->SetIsOnSilently(toggle->GetObject()->Name() == texts->CurrentLanguage());
}

void LanguagePageDebug::SelectLanguage(int index)
{
    // An index out of range throws here; a negative one becomes a huge size_t and throws as well.
    const std::string_view language = Localisation::LanguageOrder.at(static_cast<size_t>(index));
    Localisation* texts = Localisation::Instance();
    if (texts && language == texts->CurrentLanguage())
        return;
    // The longest-string display is switched off before the language changes.
    if (m_stringFinder && LocalisationLongestStringFinder::Toggled)
        m_stringFinder->ToggleLongestString();
    if (!texts)
        return;
    texts->SwitchLanguage(index);
    // The name is read back after the switch, so the profile gets the language now in use.
    MultiProfileManager::SetLanguage(texts->CurrentLanguage());
    engine::Log::Plain("Language is now: " + texts->CurrentLanguage());
}

void LanguagePageDebug::NextLanguage()
{
    const Localisation* texts = Localisation::Instance();
    if (!texts)
        return;
    const auto current = std::ranges::find(m_orderedLanguages, texts->CurrentLanguage());
    // After the last entry the step wraps to the first. A current language missing from the list,
    // such as the one left out, also leads to the first.
    const bool isLast = current == m_orderedLanguages.end() || current + 1 == m_orderedLanguages.end();
    TurnLanguageToggleOn(isLast ? m_orderedLanguages.front() : *(current + 1));
}

void LanguagePageDebug::TurnLanguageToggleOn(const std::string& languageName)
{
    const auto toggle = std::ranges::find(m_languageToggleList, languageName,
                                          [](const auto& candidate) { return candidate->GetObject()->Name(); });
    // Not silent, unlike in OnLanguageChanged: the listeners have to hear of it. An unknown name
    // changes nothing.
    if (toggle != m_languageToggleList.end())
        (*toggle)->SetIsOn(true);
}

void LanguagePageDebug::ToggleShowLongestString()
{
    if (!m_stringFinder)
        return;
    m_stringFinder->ToggleLongestString();
    if (!LocalisationLongestStringFinder::Toggled)
        engine::Log::Plain("Current language: " + Localisation::Instance()->CurrentLanguage());
}
