/*
 * Starts a place's sound when the player's collider enters or when TriggerAudioEffect is called
 * directly, and stops it on exit or when the component is enabled or disabled. Sounds of type
 * Always go straight to Audio, the others through the ration of AtmosSoundManager.
 */
#include "presentation/places/AtmosSoundTrigger.h"

#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"
#include "player/running/PlayerMovement.h"
#include "presentation/places/AtmosSoundManager.h"
#include "presentation/sound/Audio.h"

void AtmosSoundTrigger::Describe(engine::TypeBuilder<AtmosSoundTrigger>& type)
{
    type.Field("m_sound", &AtmosSoundTrigger::m_sound)
        .Field("m_triggerType", &AtmosSoundTrigger::m_triggerType)
        .Field("m_stopOnExitCollider", &AtmosSoundTrigger::m_stopOnExitCollider)
        .Field("m_audioPlayLocation", &AtmosSoundTrigger::m_audioPlayLocation)
        .Field("m_ignorePhysics", &AtmosSoundTrigger::m_ignorePhysics)
        .Method("TriggerAudioEffect", &AtmosSoundTrigger::TriggerAudioEffect)
        .Method("StopAudioEffect", &AtmosSoundTrigger::StopAudioEffect);
}

const engine::SceneObject* AtmosSoundTrigger::PlayLocation() const
{
    return m_audioPlayLocation == AudioPlayLocation::PlayOnPlayer ? GameContext::Instance()->PlayerMovement->GetObject()
                                                                  : GetObject();
}

void AtmosSoundTrigger::TriggerAudioEffect()
{
    // Always neither asks the manager's limits nor counts towards them.
    if (m_triggerType == TriggerType::Always)
        Audio::PlaySoundEvent(AtmosSoundManager::GetSoundEvent(m_sound), PlayLocation());
    else
        AtmosSoundManager::TriggerAtmos(m_sound, PlayLocation());
}

void AtmosSoundTrigger::StopAudioEffect()
{
    // Runs on enabling and disabling too, when the game context may not exist. It stops the sound
    // on this object only, so one that was played on the player goes on.
    if (GameContext::Initialised())
        Audio::StopSoundEvent(AtmosSoundManager::GetSoundEvent(m_sound), GetObject());
}

void AtmosSoundTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (m_ignorePhysics || !other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return;
    // On another layer the place stays silent and only warns; calls that do not come from physics
    // skip this test.
    if (GetObject()->Layer() != Constants::LayerAtmosSound)
    {
        engine::Log::Warning("AtmosSoundTrigger GameObject has incorrect layer set!!");
        return;
    }
    m_collidedWith = other.GetObject();
    TriggerAudioEffect();
}

void AtmosSoundTrigger::OnTriggerExit(engine::Collider& other)
{
    // Reacts only to the object that came in. After a start by direct call alone there is none, so
    // leaving stops nothing.
    if (m_stopOnExitCollider && m_collidedWith && m_collidedWith == other.GetObject())
        StopAudioEffect();
}
