/*
 * Plays a burst event in burst mode and otherwise follows the base class's path for automatic
 * fire.
 */
#include "weapons/sound/DualModeAudioComponent.h"

#include "weapons/WeaponBehaviour.h"

void DualModeAudioComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Super::Init has to come first, as it builds m_shotEvent.
    m_shotBurstEvent = m_shotEvent + "Burst";
}

void DualModeAudioComponent::WeaponAction(bool triggerHeld)
{
    if (m_weapon->FiringType() == WeaponFireType::BURST)
        PlayAudio(m_shotBurstEvent);
    else
        PlayAutomaticShot(triggerHeld);
    m_firing = true;
}
