/*
 * Fills the language list from the toggles found under the popup and handles a pick. OnCreate
 * collects the toggles and their label texts once; each opening then marks the current language,
 * with m_opening holding off the change events this causes. A pick switches the texts, passes the
 * language to the profile manager and closes the popup.
 */
#include "screens/menu/options/LanguageSelectPopup.h"

#include "engine/controls/Selectable.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "platform/MultiProfileManager.h"
#include "text/Localisation.h"
#include "text/SmartText.h"

namespace
{

SmartText* LabelOf(const LanguageToggle& toggle)
{
    // Finds labels on hidden objects too; null if the toggle has none.
    return toggle.GetObject()->GetComponentInChildren<SmartText>(engine::Inactive::Include);
}

} // namespace

void LanguageToggle::Describe(engine::TypeBuilder<LanguageToggle>& type)
{
    type.Field("m_language", &LanguageToggle::m_language)
        .Field("m_toggle", &LanguageToggle::m_toggle)
        .Field("m_checkMark", &LanguageToggle::m_checkMark);
}

engine::Toggle& LanguageToggle::Toggle() const
{
    return *m_toggle;
}

void LanguageSelectPopup::Describe(engine::TypeBuilder<LanguageSelectPopup>& type)
{
    type.Method("PickLanguage", &LanguageSelectPopup::PickLanguage)
        .Method("ToggleDebug", &LanguageSelectPopup::ToggleDebug);
}

void LanguageSelectPopup::OnCreate()
{
    UIPopup::OnCreate();
    for (LanguageToggle* toggle : GetObject()->GetComponentsInChildren<LanguageToggle>(engine::Inactive::Include))
    {
        m_languageToggles.emplace_back(toggle);
        const SmartText* label = LabelOf(*toggle);
        // A toggle without a label still adds an entry, so that index i means the same toggle in
        // both lists. ToggleDebug relies on this.
        m_debugOriginalText.push_back(label ? label->GetText() : "");
    }
}

void LanguageSelectPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    m_opening = true;
    // The toggles are compared with what TextsOf returns for the current language, not with the
    // language itself.
    const std::string_view current = Localisation::TextsOf(Localisation::Instance()->CurrentLanguage());
    for (const engine::Ref<LanguageToggle>& entry : m_languageToggles)
    {
        const bool isCurrent = entry->Language() == current;
        entry->Toggle().SetEnabled(!isCurrent);
        // Unlike the silent setter, this can report a change, and PickLanguage would then switch
        // the language and close the popup just as it opens. m_opening must therefore stay true
        // until the loop is done.
        entry->Toggle().SetIsOn(isCurrent);
        entry->CheckMark().SetActive(isCurrent);
    }
    m_opening = false;
}

void LanguageSelectPopup::PickLanguage(LanguageToggle* toggle)
{
    if (m_opening)
        return;
    Localisation::Instance()->SwitchLanguage(toggle->Language(), true);
    MultiProfileManager::SetLanguage(toggle->Language());
    engine::Log::Plain("Switching to language " + toggle->Language());
    ClosePopup();
}

void LanguageSelectPopup::ToggleDebug()
{
    m_debugOn = !m_debugOn;
    // With debug on, label 2 shows the Language() of toggle 2; with it off, it gets back the text
    // stored at index 2 when the popup was created.
    for (size_t i = 0; i < m_languageToggles.size(); ++i)
        if (SmartText* label = LabelOf(*m_languageToggles[i]))
            label->SetText(m_debugOn ? m_languageToggles[i]->Language() : m_debugOriginalText[i]);
}
