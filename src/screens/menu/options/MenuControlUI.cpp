/*
 * Shows the regular or the mirrored set of control schemes and moves the choice between them.
 * RefreshUI reads the scheme from the profile, sets up the buttons and the switch, and subscribes
 * to scheme changes; OnDismiss unsubscribes. The index kept here is updated by that event, while
 * SelectInputScheme hands a new choice to the derived class, which also supplies the event.
 */
#include "screens/menu/options/MenuControlUI.h"

#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/input/PlayerInputManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/SettingsOverlay.h"
#include "screens/menu/options/ControlsOptionUI.h"

namespace
{

// Indices below this are regular, and from it upwards mirrored. It is also the distance between a
// scheme and its mirror image: 0 pairs with 3, 1 with 4.
constexpr int FirstMirroredScheme = 3;

} // namespace

void MenuControlUI::Describe(engine::TypeBuilder<MenuControlUI>& type)
{
    type.Field("m_regularControls", &MenuControlUI::m_regularControls)
        .Field("m_mirroredControls", &MenuControlUI::m_mirroredControls)
        .Field("m_mirrorToggle", &MenuControlUI::m_mirrorToggle)
        .Method("MirrorControls", &MenuControlUI::MirrorControls);
}

void MenuControlUI::ShowLayout(bool mirrored) const
{
    m_regularControls->SetActive(!mirrored);
    m_mirroredControls->SetActive(mirrored);
}

void MenuControlUI::RefreshUI()
{
    // The stored scheme may not be usable here, so the index to show is the one that UsableScheme
    // puts in its place.
    m_selectedInputSchemeIndex =
        PlayerInputManager::UsableScheme(GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::InputScheme));
    // Hidden buttons are included, or one that was hidden earlier could never be offered again.
    for (const auto& layout : {m_regularControls, m_mirroredControls})
        for (const auto* option : layout->GetComponentsInChildren<ControlsOptionUI>(engine::Inactive::Include))
            option->OfferIfUsable();
    const bool mirrored = m_selectedInputSchemeIndex >= FirstMirroredScheme;
    // Silent, as this only reflects the choice and must not run MirrorControls.
    m_mirrorToggle->SetIsOnSilently(mirrored);
    ShowLayout(mirrored);
    SchemeChanges().Remove(this, &MenuControlUI::OnInputSchemeChanged); // it may be showing already
    SchemeChanges().Add(this, &MenuControlUI::OnInputSchemeChanged);
}

void MenuControlUI::OnDismiss()
{
    SchemeChanges().Remove(this, &MenuControlUI::OnInputSchemeChanged);
}

void MenuControlUI::MirrorControls(bool toggled)
{
    ShowLayout(toggled);
    // Moves to the counterpart only when the choice is on the wrong side. With scheme 1, switching
    // on selects 1 + 3 = 4 and switching off again selects 4 - 3 = 1; switching on while at 4
    // changes the layout at most.
    if (toggled && m_selectedInputSchemeIndex < FirstMirroredScheme)
        SelectInputScheme(m_selectedInputSchemeIndex + FirstMirroredScheme);
    else if (!toggled && m_selectedInputSchemeIndex >= FirstMirroredScheme)
        SelectInputScheme(m_selectedInputSchemeIndex - FirstMirroredScheme);
}

void SettingsMenuControlUI::Describe(engine::TypeBuilder<SettingsMenuControlUI>& type)
{
    type.Field("m_settingsScreen", &SettingsMenuControlUI::m_settingsScreen);
}

engine::Event<int>& SettingsMenuControlUI::SchemeChanges() const
{
    // The same screen receives the choice in SelectInputScheme, so the base class follows the
    // event of the object it gives its choices to.
    return m_settingsScreen->OnInputSchemeChanged;
}

void SettingsMenuControlUI::SelectInputScheme(int index)
{
    m_settingsScreen->SelectInputScheme(index);
}
