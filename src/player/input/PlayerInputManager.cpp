/*
 * Gathers the input schemes found on the child objects, switches on the one that the override or
 * the profile names, and hands it to the attack and movement code. OnStart has to fill the list
 * before SelectInputScheme can index it, and SetControlType needs a scheme already in place. Both
 * write the player's choice back to the profile, from where the next OnStart reads it.
 */
#include "player/input/PlayerInputManager.h"

#include "engine/controls/TextLabel.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

void PlayerInputManager::Describe(engine::TypeBuilder<PlayerInputManager>& type)
{
    type.Field("m_playerMovement", &PlayerInputManager::m_playerMovement)
        .Field("m_currentControlTypeDebugText", &PlayerInputManager::m_currentControlTypeDebugText)
        .Field("m_selectedInputSchemeIndexOverride", &PlayerInputManager::m_selectedInputSchemeIndexOverride)
        .Method("SelectInputScheme", &PlayerInputManager::SelectInputScheme)
        .Method("ToggleControlType", &PlayerInputManager::ToggleControlType);
}

void PlayerInputManager::OnStart()
{
    const auto game = GameContext::Instance();
    const PlayerProfile& profile = *game->PlayerProfile;
    const int chosen = profile.GetValue(ProfileKeys::InputScheme);
    const bool swipeBased = profile.GetValue(ProfileKeys::InputSwipeBased);

    for (engine::SceneObject* child : GetObject()->Children())
        if (auto* scheme = child->GetComponent<::PlayerInput>())
            m_playerInputOptions.push_back(scheme);

    // An override other than −1 beats the profile, and as SelectInputScheme saves what it is
    // given, it also replaces the saved choice.
    SelectInputScheme(m_selectedInputSchemeIndexOverride != -1 ? m_selectedInputSchemeIndexOverride : chosen);
    SetControlType(swipeBased);
    // Comes last, so that whoever finds the manager through the context finds a scheme in use as
    // well.
    game->PlayerInputManager = this;
}

void PlayerInputManager::OnDestroy()
{
    // The context may be gone before this object is; if it still stands, it must not keep a
    // pointer to a destroyed manager.
    if (GameContext::Exists())
        GameContext::Instance()->PlayerInputManager = nullptr;
}

// The stick lies just before the tilt for the same hand, so without a tilt sensor 2 becomes 1 and
// 5 becomes 4; other indexes come back as they are.
int PlayerInputManager::UsableScheme(int index)
{
    constexpr int Tilt = 2;
    constexpr int TiltForLeftHand = 5;
    const bool isTilt = index == Tilt || index == TiltForLeftHand;
    return isTilt && !engine::Input::HasTilt() ? index - 1 : index;
}

void PlayerInputManager::SelectInputScheme(int index)
{
    // An index for which there is no child falls back to the default: with six schemes, both −1
    // and 6 become 1.
    if (index < 0 || index >= static_cast<int>(m_playerInputOptions.size()))
        index = DefaultScheme;
    // Saved before UsableScheme may swap it, so a choice of tilt outlives a session on a device
    // that has to use the stick.
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::InputScheme, index); // also for their other devices
    index = UsableScheme(index);
    bool unlimitedAmmo = false;
    bool unlimitedClip = false;
    if (m_currentInputScheme)
    {
        m_currentInputScheme->GetObject()->SetActive(false);
        // These flags live on the scheme, not on the manager, so they are carried over by hand;
        // otherwise a bonus would end with a change of scheme.
        unlimitedAmmo = m_currentInputScheme->UnlimitedAmmo;
        unlimitedClip = m_currentInputScheme->UnlimitedClip;
    }
    m_selectedInputSchemeIndex = index;
    m_currentInputScheme = m_playerInputOptions.at(static_cast<size_t>(index));
    m_currentInputScheme->GetObject()->SetActive(true);
    m_currentInputScheme->UnlimitedAmmo = unlimitedAmmo;
    m_currentInputScheme->UnlimitedClip = unlimitedClip;
    if (const auto& attack = GameContext::Instance()->PlayerAttack)
        attack->SetPlayerInput(m_currentInputScheme.get());
    m_playerMovement->SetPlayerInput(m_currentInputScheme.get());
    // The new scheme has not heard of the control type yet. During OnStart this still passes the
    // initial false, and the SetControlType that follows there corrects it.
    m_currentInputScheme->SetControlType(m_swipeBasedControls);
    // Listeners get the index in use, which without a tilt sensor can differ from the saved one.
    OnInputSchemeChanged.Raise(index);
}

void PlayerInputManager::SetControlType(bool swipeBased)
{
    m_swipeBasedControls = swipeBased;
    m_currentInputScheme->SetControlType(swipeBased);
    if (m_currentControlTypeDebugText)
        m_currentControlTypeDebugText->SetText(swipeBased ? "Swipe" : "Touch");
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::InputSwipeBased, swipeBased);
}
