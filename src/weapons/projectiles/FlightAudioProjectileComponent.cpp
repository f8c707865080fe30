/*
 * Ties a looping or long sound to the projectile's own object, from launch until it detonates or
 * is disabled.
 */
#include "weapons/projectiles/FlightAudioProjectileComponent.h"

#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"

void FlightAudioProjectileComponent::Describe(engine::TypeBuilder<FlightAudioProjectileComponent>& type)
{
    type.Field("m_audioID", &FlightAudioProjectileComponent::m_audioID);
}

void FlightAudioProjectileComponent::LaunchProjectile()
{
    Audio::PlaySoundEvent(m_audioID, GetObject());
}

// Can run twice for one flight, at the detonation and on disabling.
void FlightAudioProjectileComponent::StopSound() const
{
    Audio::StopSoundEvent(m_audioID, GetObject());
}
