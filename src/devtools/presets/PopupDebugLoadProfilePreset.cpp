/*
 * Lists the profile presets found in the resources and loads the one that is clicked. The popup
 * makes one option per preset when it is created, and each option remembers its own preset through
 * Init. A click replaces the profile's contents, sends the UI back to the boot screen and restarts
 * the NUFManager.
 */
#include "devtools/presets/PopupDebugLoadProfilePreset.h"

#include "devtools/menu/DebugTexts.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileEditingDebug.h"
#include "tutorial/NUFManager.h"
#include "ui/UIManager.h"

void ProfilePresetOptionUI::Describe(engine::TypeBuilder<ProfilePresetOptionUI>& type)
{
    type.Field("m_profileNameText", &ProfilePresetOptionUI::m_profileNameText)
        .Method("ButtonOnClick", &ProfilePresetOptionUI::ButtonOnClick);
}

void ProfilePresetOptionUI::Init(const ProfilePreset& profilePreset)
{
    // Refers to the preset without copying it. ButtonOnClick dereferences this, so Init must run
    // first.
    m_profilePreset = &profilePreset;
    DebugTexts::Show(m_profileNameText, profilePreset.Name());
}

void ProfilePresetOptionUI::ButtonOnClick()
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    UIManager& ui = *GameContext::Instance()->UIManager;
    // The cache is cleared before the preset is loaded, and the profile is told of the load only
    // after the popups are closed.
    profile.ClearCache();
    ProfileEditingDebug::LoadProfilePreset(*m_profilePreset);
    ui.Trigger("ReturnToBootScreen");
    ui.CloseAllPopups(false);
    profile.OnProfilePresetLoaded();
    GameContext::Instance()->NUFManager->Restart();
}

void PopupDebugLoadProfilePreset::Describe(engine::TypeBuilder<PopupDebugLoadProfilePreset>& type)
{
    type.Field("m_profilePresetOptionPrefab", &PopupDebugLoadProfilePreset::m_profilePresetOptionPrefab)
        .Field("m_content", &PopupDebugLoadProfilePreset::m_content);
}

void PopupDebugLoadProfilePreset::OnCreate()
{
    UIPopup::OnCreate();
    // An empty folder simply leaves the list empty.
    for (const ProfilePreset* preset : engine::Resources::LoadAll<ProfilePreset>("ProfilePresets"))
    {
        ProfilePresetOptionUI* option = engine::Instantiate(*m_profilePresetOptionPrefab, m_content.get());
        option->Init(*preset);
        m_presetOptionList.emplace_back(option);
    }
}
