/*
 * Plays a particle effect at a zombie by the surface beneath it, on levels with water and devices
 * of sufficient quality. The pools are made once the level is known, at the start or when it
 * loads, and cleaned up with the component. ProcessEffect finds the fitting definition and passes
 * it to ApplyEffect; both are virtual, so a subclass can change the choice or just the playing.
 */
#include "zombies/effects/ZombieEnvironmentEffect.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Raycasts.h"
#include "graphics/quality/DeviceQualityManager.h"

#include <algorithm>

void ZombieEnvironmentEffect::EnvironmentEffectDefinition::Describe(
    engine::TypeBuilder<EnvironmentEffectDefinition>& type)
{
    type.Field("SurfaceTextures", &EnvironmentEffectDefinition::SurfaceTextures)
        .Field("Effect", &EnvironmentEffectDefinition::Effect)
        .Field("Attachment", &EnvironmentEffectDefinition::Attachment);
}

void ZombieEnvironmentEffect::Describe(engine::TypeBuilder<ZombieEnvironmentEffect>& type)
{
    type.Field("m_environmentEffects", &ZombieEnvironmentEffect::m_environmentEffects)
        .Field("m_minQuality", &ZombieEnvironmentEffect::m_minQuality);
}

void ZombieEnvironmentEffect::OnStart()
{
    WorldManager& world = *GameContext::Instance()->WorldManager;
    if (world.m_levelDefinition)
        MakeEffects();
    else // it came with the scene, before the level is known
        world.OnLevelLoaded.Add(this, [this](const LevelDefinition&) { MakeEffects(); });
}

void ZombieEnvironmentEffect::MakeEffects()
{
    // ProcessEffect asks the same question, so where no pools are made none are played from
    // either.
    if (IsShown())
        for (const auto& definition : m_environmentEffects)
            definition->Effect.Initialise(GetObject());
}

void ZombieEnvironmentEffect::OnDestroy()
{
    // Runs for all definitions, also when MakeEffects made nothing, so Cleanup has to cope with a
    // pool that was not initialised.
    for (const auto& definition : m_environmentEffects)
        definition->Effect.Cleanup();
}

bool ZombieEnvironmentEffect::IsShown() const
{
    // No level yet counts as not shown, which lets ProcessEffect be called before loading is done.
    const auto& level = GameContext::Instance()->WorldManager->m_levelDefinition;
    return level && level->m_containsWater && DeviceQualityManager::CurrentQuality() >= m_minQuality;
}

void ZombieEnvironmentEffect::ProcessEffect(engine::SceneObject& zombie)
{
    if (!IsShown())
        return;
    const std::string surface = Utils::GetTerrainPrimarySurface(zombie.Transform().Position());
    // A definition without surfaces fits nothing here, unlike in PeriodicEnvironmentEffectData,
    // where an empty list means any ground.
    const auto fitting = std::ranges::find_if(m_environmentEffects, [&surface](const auto& definition) {
        return std::ranges::find(definition->SurfaceTextures, surface) != definition->SurfaceTextures.end();
    });
    if (fitting != m_environmentEffects.end())
        ApplyEffect(**fitting, zombie);
}

void ZombieEnvironmentEffect::ApplyEffect(EnvironmentEffectDefinition& definition, engine::SceneObject& zombie)
{
    definition.Effect.PlayEffect(zombie, definition.Attachment);
}
