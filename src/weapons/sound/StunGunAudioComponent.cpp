/*
 * Chooses shot and hit sounds by firing mode: automatic means the secondary events, and other
 * modes go to the base class. Release, putting away and unequipping stop the secondary loop in
 * either mode, so one begun before a change of mode still ends.
 */
#include "weapons/sound/StunGunAudioComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void StunGunAudioComponent::Describe(engine::TypeBuilder<StunGunAudioComponent>& type)
{
    type.Field("m_shotSecondary", &StunGunAudioComponent::m_shotSecondary)
        .Field("m_shotSecondaryLoop", &StunGunAudioComponent::m_shotSecondaryLoop)
        .Field("m_hitSecondary", &StunGunAudioComponent::m_hitSecondary);
}

bool StunGunAudioComponent::IsOnAltFire() const
{
    return m_weapon->FiringType() == WeaponFireType::AUTOMATIC;
}

void StunGunAudioComponent::WeaponAction(bool triggerHeld)
{
    if (!IsOnAltFire())
        Super::WeaponAction(triggerHeld);
    else if (!triggerHeld)
    {
        TriggerAudio(m_shotSecondary);
        // Stopped first so that a new pull does not lay a second loop over one still playing.
        StopTriggeredAudio(m_shotSecondaryLoop);
        TriggerAudio(m_shotSecondaryLoop);
    }
}

void StunGunAudioComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    // A secondary hit skips the base class's impact and ammunition sounds.
    if (IsOnAltFire())
        TriggerAudio(m_hitSecondary);
    else
        Super::PostZombieDamaged(target, damageInfo);
}

void StunGunAudioComponent::OnPutAwayWeapon()
{
    StopTriggeredAudio(m_shotSecondaryLoop);
    Super::OnPutAwayWeapon();
}

void StunGunAudioComponent::ActionReleased()
{
    StopTriggeredAudio(m_shotSecondaryLoop);
    Super::ActionReleased();
}

void StunGunAudioComponent::OnUnequip()
{
    StopTriggeredAudio(m_shotSecondaryLoop);
    Super::OnUnequip();
}
