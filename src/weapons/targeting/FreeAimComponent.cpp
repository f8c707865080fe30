/*
 * Switches the player's free aiming mode on while the weapon is in hand, and feeds it the weapon's
 * numbers. Init picks the data, OnEquip sets up the mode and starts it, and OnUnequip stops it. In
 * between, a change of the input scheme sends the aiming numbers again, since they depend on
 * whether a single stick steers.
 */
#include "weapons/targeting/FreeAimComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInputManager.h"
#include "player/input/PlayerInputSingleStick.h"
#include "weapons/WeaponBehaviour.h"

void FreeAimComponent::Describe(engine::TypeBuilder<FreeAimComponent>& type)
{
    type.Field("m_freeAimDefaultData", &FreeAimComponent::m_freeAimDefaultData)
        .Field("m_freeAimStickOverrideData", &FreeAimComponent::m_freeAimStickOverrideData);
}

void FreeAimComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    // The fallback is passed by address; as a member it lives as long as the component.
    Super::Init(weapon, data ? data : &m_freeAimDefaultData);
}

FreeAimingModeNoSnapping& FreeAimComponent::Mode() const
{
    return *m_weapon->PlayerAttack->FreeAim();
}

void FreeAimComponent::OnEquip()
{
    const FreeAimData& data = DataAs<FreeAimData>();
    // Zero leaves length and bar as the mode has them. The bar is shown only for a duration that
    // has an end.
    if (data.m_mountedFiringDuration != 0.0f)
    {
        Mode().SetModeLength(data.m_mountedFiringDuration);
        Mode().ShowBar(data.m_mountedFiringDuration != FreeAimingModeNoSnapping::NoTimeLimit);
    }
    Mode().SetDisableMovement(data.m_disableMovement);
    UpdateAimingStats();
    Mode().Activate(true);
    // Needs the Remove in OnUnequip, or a weapon put away would go on changing the mode.
    GameContext::Instance()->PlayerInputManager->OnInputSchemeChanged.Add(this,
                                                                          &FreeAimComponent::OnInputSchemeChanged);
}

void FreeAimComponent::OnUnequip()
{
    Mode().Activate(false);
    GameContext::Instance()->PlayerInputManager->OnInputSchemeChanged.Remove(this,
                                                                             &FreeAimComponent::OnInputSchemeChanged);
}

void FreeAimComponent::UpdateAimingStats() const
{
    const PlayerInput* scheme = GameContext::Instance()->PlayerInputManager->PlayerInput();
    const bool byStick =
        m_freeAimStickOverrideData.ShouldCreateComponent() && dynamic_cast<const PlayerInputSingleStick*>(scheme);
    // The override replaces turn rates, cone and aiming types only; duration and movement still
    // come from the data read in OnEquip.
    SetAimingData(byStick ? m_freeAimStickOverrideData : DataAs<FreeAimData>());
}

void FreeAimComponent::SetAimingData(const FreeAimData& data) const
{
    constexpr float ConeOfTheMode = -1.0f;
    FreeAimingModeNoSnapping& mode = Mode();
    mode.SetTurnRate(data.m_mountedTurnRate);
    mode.SetFiringTurnRate(data.m_mountedFiringTurnRate);
    mode.SetCurrentAimingType(data.m_aimingTypeOverride);
    if (data.m_aimAngle != ConeOfTheMode)
        mode.SetConeAngle(data.m_aimAngle);
    mode.SetCurrentAngleOverrideType(data.m_angleOverrideType);
}
