/*
 * Flips m_weaponActive at each new tap, and CanReleaseTrigger keeps the trigger down while it is
 * set. Other kinds of input switch it off.
 */
#include "weapons/firing/ToggleFireComponent.h"

#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInputTap.h"
#include "weapons/WeaponBehaviour.h"

void ToggleFireComponent::OnUpdate()
{
    const PlayerInput* input = m_weapon ? m_weapon->PlayerAttack->PlayerInput() : nullptr;
    if (!dynamic_cast<const PlayerInputTap*>(input))
    {
        m_weaponActive = false;
        return;
    }
    // Only the start of a tap counts, or a tap lasting several frames would flip it in each.
    if (input->Attacking && !m_wasAttacking)
        m_weaponActive = !m_weaponActive;
    m_wasAttacking = input->Attacking;
}
