/*
 * Gives a weapon a second action with one charge, and offers the kinds built on it the means to
 * show it on the HUD and the arms. Init and collected ammunition set m_abilityActive, and
 * TriggerSecondaryFire clears it. SecondaryFireAvailable reads it, and through that also decides
 * whether the weapon counts as finished or may be swapped to. The display is reached through
 * HUD(), which may return null.
 */
#include "weapons/abilities/SecondaryFireComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerAnimation.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/AlternativeFireUIIcons.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

#include <algorithm>

void SecondaryFireComponent::Describe(engine::TypeBuilder<SecondaryFireComponent>& type)
{
    type.Field("m_hudIconID", &SecondaryFireComponent::m_hudIconID);
}

void SecondaryFireComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_abilityActive = true;
}

bool SecondaryFireComponent::SecondaryFireAvailable()
{
    // A component without a weapon has no input to ask, and the charge alone decides.
    const PlayerInput* input = m_weapon ? m_weapon->PlayerAttack->PlayerInput() : nullptr;
    return m_abilityActive || (input && input->UnlimitedAmmo);
}

void SecondaryFireComponent::TriggerSecondaryFire()
{
    m_abilityActive = false;
    ShowAvailability();
}

void SecondaryFireComponent::OnEquip()
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->SetAttachmentIcon(m_hudIconID);
    ShowAvailability();
}

void SecondaryFireComponent::OnUnequip()
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->SetAttachmentIcon("");
    // This is the virtual form, so a derived kind that overrides it gets to clear its own display.
    RefreshHUD(false);
}

void SecondaryFireComponent::OnAmmoCollected()
{
    // The charge comes back even in a holstered weapon, but the shared HUD is left to the weapon
    // in hand; OnEquip shows the charge later.
    m_abilityActive = true;
    if (IsInHand())
        ShowAvailability();
}

bool SecondaryFireComponent::IsInHand() const
{
    return m_weapon && m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get();
}

// Its button

UIHUD* SecondaryFireComponent::HUD()
{
    const auto game = GameContext::Instance();
    return game ? game->HUD.get() : nullptr;
}

void SecondaryFireComponent::RefreshHUD(bool active, bool inputOnly)
{
    UIHUD* display = HUD();
    if (!display)
        return;
    // With inputOnly the mode switch keeps its state and just the input prompt changes.
    if (!inputOnly)
        display->ShowWeaponAbilityButton(active);
    ListUtils::SetActive(display->WeaponAbilityInput(), active);
}

void SecondaryFireComponent::RefreshIcon(bool active)
{
    RefreshHUD(active, true);
    // An active button without a charge still shows its input, but its icon is off.
    EnableIcon(active && SecondaryFireAvailable());
    AnimatePress();
}

void SecondaryFireComponent::EnableIcon(bool enabled)
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->SetEnabled(enabled);
}

void SecondaryFireComponent::HideIcon()
{
    EnableIcon(false);
    RefreshHUD(false, true);
}

void SecondaryFireComponent::ShowCharges(int count, bool visible) const
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->SetAttachmentCount(m_hudIconID, count, visible);
}

void SecondaryFireComponent::AnimatePress() const
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->PlayAnimation(m_hudIconID, "Pressed");
}

void SecondaryFireComponent::AnimatePickup() const
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->PlayAnimation(m_hudIconID, "Pickup");
}

void SecondaryFireComponent::DressModeSwitch(const WeaponFireModeUIDefinition* look, bool secondaryMode)
{
    if (UIHUD* display = HUD())
        for (UIHUD::FireModeSwitchUI& button : display->WeaponAbilityButtons())
            button.Init(look);
    ShowMode(secondaryMode);
    EnableIcon(false);
}

void SecondaryFireComponent::ShowMode(bool secondaryMode)
{
    // SetState takes true for the primary mode, hence the negation.
    if (UIHUD* display = HUD())
        for (UIHUD::FireModeSwitchUI& button : display->WeaponAbilityButtons())
            button.SetState(!secondaryMode);
}

// The arms

void SecondaryFireComponent::PoseForMode(bool secondaryMode)
{
    PlayerAnimation* arms = GameContext::Instance()->PlayerAnimation.get();
    if (!arms)
        return;
    arms->SetParameter(PlayerAnimation::FIRE_MODE_SECONDARY, secondaryMode);
    arms->SetParameter(PlayerAnimation::SEMI_ACTIVATED, secondaryMode);
}

void SecondaryFireComponent::PlaySpecialAttack()
{
    GameContext::Instance()->PlayerAnimation->SetTriggers(PlayerAnimation::TRIGGER_SPECIAL_ATTACK_01, true, -1.0f);
}

// Paying with the weapon's own rounds

void SecondaryFireComponent::SpendRounds(int count, bool wholeClip)
{
    // The count stops at zero: a clip of 2 that pays 3 ends at max(2 - 3, 0) = 0.
    if (AmmoComponent* rounds = m_weapon->AmmoComponent())
        rounds->SetAmmoCount(wholeClip ? 0 : std::max(rounds->AmmoCount() - count, 0));
    // Stored rounds count as well, so an empty clip with 6 in reserve keeps the charge.
    m_abilityActive = HasRounds();
}

bool SecondaryFireComponent::HasRounds() const
{
    return m_weapon->AmmoCount() > 0 || m_weapon->AmmoStored() > 0;
}
