/*
 * Turns the state of the on-screen buttons into the flags that the input base class works with.
 * The button handlers just note what is down, and UpdateInput copies that over whenever it runs.
 */
#include "player/input/PlayerInputScreen.h"

#include "engine/types/TypeBuilder.h"

void PlayerInputScreen::Describe(engine::TypeBuilder<PlayerInputScreen>& type)
{
    type.Method("OnAttackButtonDown", &PlayerInputScreen::OnAttackButtonDown)
        .Method("OnAttackButtonUp", &PlayerInputScreen::OnAttackButtonUp)
        .Method("OnGrenadeButtonDown", &PlayerInputScreen::OnGrenadeButtonDown)
        .Method("OnGrenadeButtonUp", &PlayerInputScreen::OnGrenadeButtonUp)
        .Method("OnWeaponSwapButtonDown", &PlayerInputScreen::OnWeaponSwapButtonDown)
        .Method("OnWeaponSwapButtonUp", &PlayerInputScreen::OnWeaponSwapButtonUp);
}

void PlayerInputScreen::UpdateInput(bool movementEnabled)
{
    // Under swipe controls Attacking is left as it is, so that a button nobody holds does not
    // overwrite it with false.
    if (!SwipeControls)
        Attacking = m_attackButtonOn;
    ThrowingGrenade = SwipeControls ? InstantGrenade : m_grenadeButtonOn;
    SwappingWeapon = m_weaponSwapButtonOn;
    // Runs last, so that the base class meets the flags of this update and not those of the one
    // before.
    PlayerInput::UpdateInput(movementEnabled);
}

void PlayerInputScreen::OnAttackButtonDown()
{
    m_attackButtonOn = TappedAny = Tapped = true;
}
