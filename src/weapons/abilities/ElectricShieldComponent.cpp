/*
 * Plays a particle effect from the moment the trigger is pressed until it is released or the
 * weapon is unequipped. While equipping, it also sets the drain rate of the continuous ammo
 * component and the camera shake level, and it hooks into that component's refresh handler to keep
 * the HUD's ammo display current.
 */
#include "weapons/abilities/ElectricShieldComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/particles/ParticlePlayer.h"
#include "player/running/PlayerAnimation.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponentContinuous.h"

#include <utility>

void ElectricShieldComponent::Describe(engine::TypeBuilder<ElectricShieldComponent>& type)
{
    type.Field("m_ammoConsumptionMultiplier", &ElectricShieldComponent::m_ammoConsumptionMultiplier)
        .Field("m_particlePlayer", &ElectricShieldComponent::m_particlePlayer)
        .Field("m_cameraShakeLevel", &ElectricShieldComponent::m_cameraShakeLevel);
}

void ElectricShieldComponent::OnEquip()
{
    if (!m_ammoComponent)
    {
        m_ammoComponent = m_weapon->GetComponent<AmmoComponentContinuous>();
        // The handler already there is captured and called first, so the others that hang on it
        // still get their refresh. Since m_ammoComponent is kept, later equips skip this block and
        // do not wrap the handler a second time.
        if (m_ammoComponent) // they lie on one model, and go together
            m_ammoComponent->RefreshAmmoHandler = [this, others = m_ammoComponent->RefreshAmmoHandler] {
                if (others)
                    others();
                UpdateAmmoHUD();
            };
    }
    StopEffect();
    // The multiplier and the shake are left alone unless this weapon is the one the player has
    // equipped.
    if (!m_ammoComponent || m_weapon->PlayerAttack->EquippedWeapon() != m_weapon.get())
        return;
    m_ammoComponent->SetAmmoConsumptionMultiplier(m_ammoConsumptionMultiplier);
    GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SHAKE_LEVEL, m_cameraShakeLevel);
}

void ElectricShieldComponent::OnUnequip()
{
    m_triggerHeld = false; // it will not hear of the release
    StopEffect();
    GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SHAKE_LEVEL, 1.0f);
}

void ElectricShieldComponent::WeaponAction(bool triggerHeld)
{
    // The exchange stores the new state and yields the old one, so the effect starts on the change
    // from released to held and is not restarted by further calls while the trigger stays down.
    if (!std::exchange(m_triggerHeld, triggerHeld) && triggerHeld && m_particlePlayer)
        m_particlePlayer->PlayParticleEffect();
}

void ElectricShieldComponent::ActionReleased()
{
    if (std::exchange(m_triggerHeld, false))
        StopEffect();
}

void ElectricShieldComponent::StopEffect() const
{
    if (m_particlePlayer)
        m_particlePlayer->Stop();
}

void ElectricShieldComponent::UpdateAmmoHUD() const
{
    UIHUD* display = m_weapon->PlayerAttack->HUD();
    if (!display)
        return;
    const float exact = m_ammoComponent->AmmoExcact();
    // The display takes whole units and the remainder apart: 12.75 is passed as 12 and 0.75.
    const int whole = static_cast<int>(exact);
    display->SetHybridAmmo(whole, m_ammoComponent->AmmoStored(), m_ammoComponent->MaxAmmo(),
                           m_weapon->WeaponSlotIndex(), false, exact - static_cast<float>(whole));
}
