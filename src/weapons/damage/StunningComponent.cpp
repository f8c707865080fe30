/*
 * Supplies the sparks, burns, smoke, splashes and timed stuns that derived components call for
 * through Scorch and Stun. Init prepares the effect pools that have data, and the Play methods
 * quietly show nothing when a pool is unprepared or has run out. The end of a stun is left to a
 * routine on the world manager, so it does not depend on this component.
 */
#include "weapons/damage/StunningComponent.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Raycasts.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "utils/random/RNGUtils.h"
#include "weapons/damage/SkinEffects.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>

using engine::SceneObject;
using engine::Vector3;

namespace
{

/// Also of those whom nothing can touch for a while, as they drop from above: they would stand still for ever.
engine::Routine EndStun(engine::Ref<ZombieBehaviour> zombie, float seconds)
{
    const float end = engine::Time::Level() + seconds;
    // The reference comes first, as the zombie may have been removed while the routine waited. The
    // capture refers to the routine's own copy, which lasts across the waits.
    const auto lives = [&] { return zombie && zombie->IsActivated() && !zombie->IsDead(); };
    while (lives() && engine::Time::Level() < end)
        co_await engine::NextFrame();
    // Asked again because the loop also ends when the zombie dies or is deactivated, and then it
    // must not be brought out of the stun.
    if (lives())
        zombie->ExitStunned();
}

/// None when all are out.
SceneObject* HangOn(SceneObject& holder, ParticleEffectPool& effects)
{
    SceneObject* effect = effects.Initialised() && effects.HasData() ? effects.AllocateEffect() : nullptr;
    if (effect)
        effects.PlayEffect(*effect, holder, ParticleEffectPool::AttachmentType::PARENTED);
    return effect;
}

} // namespace

void StunningComponent::Describe(engine::TypeBuilder<StunningComponent>& type)
{
    using Self = StunningComponent;
    type.Field("m_audioComponent", &Self::m_audioComponent)
        .Field("m_floatingCurrentMaterial", &Self::m_floatingCurrentMaterial)
        .Field("m_burningSkinMaterial", &Self::m_burningSkinMaterial)
        .Field("m_burningEffectDuration", &Self::m_burningEffectDuration)
        .Field("m_impactEffectPool", &Self::m_impactEffectPool)
        .Field("m_waterImpactEffectPool", &Self::m_waterImpactEffectPool)
        .Field("m_smokeEffectPool", &Self::m_smokeEffectPool)
        .Field("m_surfaceTextures", &Self::m_surfaceTextures)
        .Field("m_minQuality", &Self::m_minQuality);
}

void StunningComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Pools without data stay uninitialised, which is what HangOn and PlayWaterEffect test for.
    for (ParticleEffectPool* pool : {&m_impactEffectPool, &m_waterImpactEffectPool})
        if (pool->HasData())
            pool->Initialise(nullptr);
    // The quality is compared only here, so a later change of it does not bring smoke to a
    // component already set up.
    if (m_smokeEffectPool.HasData() && DeviceQualityManager::CurrentQuality() >= m_minQuality)
        m_smokeEffectPool.Initialise(nullptr);
}

void StunningComponent::OnDestroy()
{
    // Also reaches pools that Init passed over, so Cleanup has to bear one that was never
    // initialised.
    for (ParticleEffectPool* pool : {&m_impactEffectPool, &m_waterImpactEffectPool, &m_smokeEffectPool})
        pool->Cleanup();
}

void StunningComponent::Scorch(ZombieBehaviour& zombie)
{
    // Only the spark depends on the component being enabled; burn and smoke do not.
    if (Enabled())
        PlaySpark(zombie);
    // Smoke belongs to the burn: without a burning material there is neither.
    if (!m_burningSkinMaterial || zombie.Stunned())
        return;
    BurnSkin(zombie, *m_burningSkinMaterial, m_burningEffectDuration);
    PlaySmokeEffect(zombie);
}

void StunningComponent::Stun(ZombieBehaviour& zombie, float seconds, bool pushed)
{
    if (zombie.IsDead()) // by another hand since; the stun would stand it up
        return;
    zombie.PlayStunnedAnimation(pushed);
    PlayWaterEffect(zombie);
    // Each call starts its own routine. A stun of 5 seconds at time 10 and one of 2 seconds at
    // time 11 both end at 13.
    GameContext::Instance()->WorldManager->StartRoutine(EndStun(&zombie, seconds));
}

void StunningComponent::PlaySpark(const ZombieBehaviour& zombie)
{
    constexpr float Scatter = 0.4f; // metres
    SceneObject* spark = zombie.Chest() ? HangOn(*zombie.Chest(), m_impactEffectPool) : nullptr;
    if (!spark)
        return;
    const float up = RNGUtils::Range(-Scatter, Scatter);
    const float left = RNGUtils::Range(-Scatter, Scatter);
    // Shifted along the world's x and y axes only: left 0.3 and up −0.1 move it by (−0.3, −0.1,
    // 0).
    spark->Transform().SetPosition(zombie.Chest()->Transform().Position() + Vector3(-left, up, 0.0f));
}

void StunningComponent::PlaySmokeEffect(const ZombieBehaviour& zombie)
{
    if (SceneObject* smoke = HangOn(*zombie.GetObject(), m_smokeEffectPool))
        for (engine::ParticleSystem* particles : smoke->GetComponentsInChildren<engine::ParticleSystem>())
            zombie.AttachParticleSystemToRenderer(*particles);
}

void StunningComponent::PlayWaterEffect(const ZombieBehaviour& zombie)
{
    const Vector3 place = zombie.Transform().Position();
    // An empty list of surfaces means no splash anywhere. The pool is tested first, which spares
    // the terrain lookup when there is nothing to show.
    if (!m_waterImpactEffectPool.Initialised() ||
        std::ranges::find(m_surfaceTextures, Utils::GetTerrainPrimarySurface(place)) == m_surfaceTextures.end())
        return;
    bool hitGround = false;
    const Vector3 ground = Utils::RaycastToGround(place, true, hitGround);
    // If no ground is found, the splash stays where HangOn put it.
    if (SceneObject* splash = HangOn(*zombie.GetObject(), m_waterImpactEffectPool); splash && hitGround)
        splash->Transform().SetPosition(ground);
}
