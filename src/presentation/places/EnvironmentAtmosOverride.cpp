/*
 * Swaps the level's environment sound for a single named event while the player is inside a
 * trigger. Entering stops the environment through m_inGameAudio and plays the override; leaving
 * undoes both, if m_stopOnTriggerExit is set. Nothing is swapped until the world has loaded and
 * m_inGameAudio is filled.
 */
#include "presentation/places/EnvironmentAtmosOverride.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"

void EnvironmentAtmosOverride::Describe(engine::TypeBuilder<EnvironmentAtmosOverride>& type)
{
    type.Field("m_audioOverride", &EnvironmentAtmosOverride::m_audioOverride)
        .Field("m_stopOnTriggerExit", &EnvironmentAtmosOverride::m_stopOnTriggerExit)
        .Method("TryPlayAtmosAudio", &EnvironmentAtmosOverride::TryPlayAtmosAudio)
        .Method("StopAtmosAudio", &EnvironmentAtmosOverride::StopAtmosAudio);
}

void EnvironmentAtmosOverride::OnStart()
{
    const auto world = GameContext::Instance()->WorldManager;
    // Once the world is loaded, a subscription would come too late for its event, so the handler
    // is called directly.
    if (world && world->m_loaded) // it came during the run
        return OnWorldManagerLoaded();
    WorldManager::WorldManagerLoaded.Add(this, &EnvironmentAtmosOverride::OnWorldManagerLoaded);
}

void EnvironmentAtmosOverride::OnWorldManagerLoaded()
{
    m_inGameAudio = GameContext::Instance()->InGameAudio;
}

void EnvironmentAtmosOverride::TryPlayAtmosAudio()
{
    // OnTriggerStay calls this again and again; the active check keeps the override from
    // restarting, and a missing m_inGameAudio is simply tried again later.
    if (!m_inGameAudio || Audio::IsEventActive(m_audioOverride))
        return;
    m_inGameAudio->StopEnvironmentAtmos();
    Audio::PlaySoundEvent(m_audioOverride);
}

void EnvironmentAtmosOverride::StopAtmosAudio()
{
    if (!m_inGameAudio)
        return;
    Audio::StopSoundEvent(m_audioOverride);
    m_inGameAudio->PlayEnvironmentAtmos();
}

void EnvironmentAtmosOverride::OnTriggerEnter(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        TryPlayAtmosAudio();
}

void EnvironmentAtmosOverride::OnTriggerExit(engine::Collider& other)
{
    if (m_stopOnTriggerExit && other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        StopAtmosAudio();
}
