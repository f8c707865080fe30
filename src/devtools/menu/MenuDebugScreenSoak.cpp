/*
 * Edits the settings of a soak, which live in the preferences and not in this screen. Each
 * operation stores its change and then calls PopulateSoak, which reads everything back into the
 * controls.
 */
#include "devtools/menu/DebugTexts.h"
#include "devtools/menu/MenuDebugScreen.h"
#include "devtools/soak/SoakManager.h"
#include "engine/assets/Preferences.h"

using engine::Preferences;

namespace
{

constexpr int LastMode = 2;
constexpr std::string_view DefaultAddress = "soak@example.com";

const char* NameOfMode(int mode)
{
    return mode == 0 ? "Disabled" : mode == 1 ? "Testing" : "Shader Variants";
}

// A field being edited is left alone, because storing runs on each change and would otherwise
// overwrite the text under the cursor. The silent setter keeps the refresh from counting as
// another edit.
void ShowAddress(const engine::Ref<engine::TextField>& field, std::string_view preference)
{
    if (field && !field->IsEditing())
        field->SetTextSilently(Preferences::GetText(preference, DefaultAddress));
}

void StoreAddress(const engine::Ref<engine::TextField>& field, std::string_view preference)
{
    if (field)
        Preferences::SetText(preference, field->GetText());
}

} // namespace

void MenuDebugScreen::PopulateSoak()
{
    ShowAddress(m_soakToText, SoakManager::ToEmailKey);
    ShowAddress(m_soakFromText, SoakManager::FromEmailKey);
    DebugTexts::Show(m_soakEnabledText, NameOfMode(Preferences::GetInt(SoakManager::ShouldRunOnStartKey)));
    DebugTexts::Show(m_soakHasResults,
                     Preferences::GetInt(SoakManager::HasResultsKey) == 1 ? "Has Results" : "No Results");
    if (m_clearSoakButton)
        m_clearSoakButton->SetActive(true);
}

void MenuDebugScreen::StoreRecipient()
{
    StoreAddress(m_soakToText, SoakManager::ToEmailKey);
    PopulateSoak();
}

void MenuDebugScreen::StoreSender()
{
    StoreAddress(m_soakFromText, SoakManager::FromEmailKey);
    PopulateSoak();
}

void MenuDebugScreen::ToggleDoSoak()
{
    const int mode = Preferences::GetInt(SoakManager::ShouldRunOnStartKey);
    // Steps through 0, 1, 2 and back to 0; a stored value above 2 also returns to 0.
    Preferences::SetInt(SoakManager::ShouldRunOnStartKey, mode >= LastMode ? 0 : mode + 1);
    PopulateSoak();
}

void MenuDebugScreen::SendResults()
{
    // Marked as sent only if raising the event reports success.
    if (SendResultsEvent.Raise())
        Preferences::SetInt(SoakManager::HasSentResultsKey, 1);
    PopulateSoak();
}

void MenuDebugScreen::SoakOnClearClicked()
{
    // Cleared results also count as sent, so none remain waiting.
    Preferences::SetInt(SoakManager::HasResultsKey, 0);
    Preferences::SetInt(SoakManager::HasSentResultsKey, 1);
    PopulateSoak();
}
