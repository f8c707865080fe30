/*
 * Takes damage for a prop until its health is spent, then sets off its destruction effect.
 * ApplyDamage packs all that the effect needs into a Burst, and Explode places it, credits the
 * weapon and plays the sound after the delay.
 */
#include "game/props/DestructibleProp.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/explosions/ExplosionGroupData.h"

#include <algorithm>
#include <string_view>

namespace
{

std::string_view SoundOf(DestructibleProp::ExplosionAudioType type)
{
    switch (type)
    {
    case DestructibleProp::ExplosionAudioType::Grenade:
        return Audio::GendadeExplosion;
    case DestructibleProp::ExplosionAudioType::Fireworks:
        return Audio::FireworksExplosion;
    default:
        // Also the sound for any type not named above.
        return Audio::BarrelExplosion;
    }
}

} // namespace

void DestructibleProp::Describe(engine::TypeBuilder<DestructibleProp>& type)
{
    type.Field("m_startHealth", &DestructibleProp::m_startHealth)
        .Field("m_destructionEffectPrefab", &DestructibleProp::m_destructionEffectPrefab)
        .Field("m_destructionEffectOffset", &DestructibleProp::m_destructionEffectOffset)
        .Field("m_explosionFromExplosionDelay", &DestructibleProp::m_explosionFromExplosionDelay)
        .Field("m_targetSpot", &DestructibleProp::m_targetSpot)
        .Field("m_explosionAudioType", &DestructibleProp::m_explosionAudioType);
}

bool DestructibleProp::ApplyDamage(float amount, bool fromExplosion, CompanionBehaviour*, WeaponBehaviour* weapon)
{
    // Held at 0: damage of 25 to a health of 10 leaves 0, and the call returns true. A prop
    // without an effect still returns true, but makes no sound.
    m_health = std::max(m_health - amount, 0.0f);
    if (m_health > 0.0f)
        return false;
    if (m_destructionEffectPrefab)
        GameContext::Instance()->WorldManager->StartRoutine(Explode(
            {m_destructionEffectPrefab, Transform().Position() + m_destructionEffectOffset, Transform().Rotation(),
             fromExplosion ? m_explosionFromExplosionDelay : 0.0f, m_explosionAudioType, weapon}));
    return true;
}

// The Burst comes by value because the routine outlives the call: a reference would be dangling
// after the wait.
engine::Routine DestructibleProp::Explode(Burst burst)
{
    const engine::SceneObject* effect = engine::Instantiate(*burst.effect, burst.place, burst.rotation);
    if (auto* explosion = effect->GetComponentInChildren<Explosion>())
    {
        explosion->SetWeaponDamageSource(burst.weapon.get());
        explosion->SetExplosionDelay(burst.delay);
        // Counted as a barrel whatever the audio type, which chooses only the sound.
        ExplosionGroupData::GetInstance(Explosion::DamageSource::BARREL, burst.weapon.get())
            ->AddExplosionInstance(*explosion);
    }
    // The effect is already in place and got the same delay above, so the sound waits to match it.
    // Without a delay it plays at once.
    if (burst.delay > 0.0f)
        co_await engine::Seconds(burst.delay);
    // Looked up after the wait, as the player may be gone by then. The sound is played on the
    // player's object, not at the prop.
    if (const auto player = GameContext::Instance()->PlayerMovement)
        Audio::PlaySoundEvent(SoundOf(burst.sound), player->GetObject());
}
