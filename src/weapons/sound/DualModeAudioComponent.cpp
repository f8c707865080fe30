#include "weapons/sound/DualModeAudioComponent.h"

#include "weapons/WeaponBehaviour.h"

void DualModeAudioComponent::WeaponAction(bool triggerHeld)
{
    if (m_weapon->FiringType() == WeaponFireType::BURST)
        PlayAudio(m_shotEvent + "Burst");
    else
        PlayAutomaticShot(triggerHeld);
    m_firing = true;
}
