/*
 * Plays and stops groups of particle systems that are found by an ID. Both calls use
 * GetParticleDefintion for the search and then go through the whole group; an unknown ID changes
 * nothing and leaves an error in the log.
 */
#include "graphics/particles/CutsceneParticlePlayer.h"

#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;

void CutsceneParticlePlayer::ParticleDefinition::Describe(engine::TypeBuilder<ParticleDefinition>& type)
{
    type.Field("ID", &ParticleDefinition::ID).Field("Particles", &ParticleDefinition::Particles);
}

void CutsceneParticlePlayer::Describe(engine::TypeBuilder<CutsceneParticlePlayer>& type)
{
    type.Field("m_particleDefintions", &CutsceneParticlePlayer::m_particleDefintions)
        .Method("PlayParticleEffect", &CutsceneParticlePlayer::PlayParticleEffect)
        .Method("StopParticleEffect", &CutsceneParticlePlayer::StopParticleEffect);
}

const CutsceneParticlePlayer::ParticleDefinition* CutsceneParticlePlayer::GetParticleDefintion(
    std::string_view id) const
{
    // The first entry with this exact ID wins, so a later duplicate is not reached. The pointer
    // leads into the vector and is valid only until the vector changes.
    const auto found = std::ranges::find(m_particleDefintions, id, &ParticleDefinition::ID);
    return found != m_particleDefintions.end() ? &*found : nullptr;
}

void CutsceneParticlePlayer::PlayParticleEffect(std::string id)
{
    // A definition without systems counts as found: nothing plays and no error is logged.
    if (const ParticleDefinition* effect = GetParticleDefintion(id))
        for (const auto& system : effect->Particles)
            system->Play();
    else
        Log::Error(LogID::CORE(), "CutsceneParticlePlayer - failed to play {0}", id);
}

void CutsceneParticlePlayer::StopParticleEffect(std::string id)
{
    // A system listed under two IDs is stopped by either of them.
    if (const ParticleDefinition* effect = GetParticleDefintion(id))
        for (const auto& system : effect->Particles)
            system->Stop();
    else
        Log::Error(LogID::CORE(), "CutsceneParticlePlayer - failed to stop {0}", id);
}
