/*
 * Gives a PeriodicEnvironmentEffect to the zombies below it and to the companions, with a separate
 * pool for each group. It waits until the world is ready, then SetUp checks quality, water and
 * identifier once; if one fails, nobody gets a component. The components run by themselves
 * afterwards but keep pointers to the pools, which are members here, so this object must outlive
 * their use.
 */
#include "zombies/effects/ZombieEnvironmentEffectPeriodic.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "zombies/ZombieBehaviour.h"

using engine::Inactive;

void ZombieEnvironmentEffectPeriodic::Describe(engine::TypeBuilder<ZombieEnvironmentEffectPeriodic>& type)
{
    using Self = ZombieEnvironmentEffectPeriodic;
    type.Field("m_identifier", &Self::m_identifier)
        .Field("m_checkForWater", &Self::m_checkForWater)
        .Field("m_effectPool", &Self::m_effectPool)
        .Field("m_effectCount", &Self::m_effectCount)
        .Field("m_companionEffectPool", &Self::m_companionEffectPool)
        .Field("m_periodicEnvironmentEffectData", &Self::m_periodicEnvironmentEffectData)
        .Field("m_minQuality", &Self::m_minQuality);
}

void ZombieEnvironmentEffectPeriodic::OnStart()
{
    WorldManager& world = *GameContext::Instance()->WorldManager;
    // The level definition is dereferenced unchecked, so it must be set by the time m_inited is
    // true.
    if (world.m_inited)
        SetUp(*world.m_levelDefinition);
    else // it came with the scene, before there is anybody to carry an effect
        world.OnLevelLoaded.Add(this, &ZombieEnvironmentEffectPeriodic::SetUp);
}

void ZombieEnvironmentEffectPeriodic::SetUp(const LevelDefinition& level)
{
    if (DeviceQualityManager::CurrentQuality() < m_minQuality || (m_checkForWater && !level.m_containsWater) ||
        (!m_identifier.empty() && !level.ShouldShowEffects(m_identifier)))
        return;
    // A pool without a prefab leaves its group out and does not affect the other.
    if (m_effectPool.m_prefab)
        SetUpZombies();
    if (m_companionEffectPool.m_prefab)
        SetUpCompanions();
}

void ZombieEnvironmentEffectPeriodic::SetUpZombies()
{
    // Inactive zombies count too: this runs once, and they would get no component later.
    const auto zombies = GetObject()->GetComponentsInChildren<ZombieBehaviour>(Inactive::Include);
    // Sized by m_effectCount, not by the number of zombies: 30 zombies may have to share 10
    // effects.
    m_effectPool.Initialise(m_effectCount);
    for (ZombieBehaviour* zombie : zombies)
        zombie->GetObject()->AddComponent<PeriodicEnvironmentEffect>()->Initialise(m_periodicEnvironmentEffectData,
                                                                                   zombie, m_effectPool);
}

void ZombieEnvironmentEffectPeriodic::SetUpCompanions()
{
    WorldManager& world = *GameContext::Instance()->WorldManager;
    // Accepts null and objects without a CompanionBehaviour, so the callers need no checks.
    const auto addTo = [this](const engine::SceneObject* object) {
        if (auto* companion = object ? object->GetComponentInChildren<CompanionBehaviour>(Inactive::Include) : nullptr)
            AddToCompanion(*companion);
    };
    addTo(world.m_companion.get());
    for (const auto& member : world.m_levelCompanions)
        addTo(member.get());
    if (!world.m_levelCompanions.empty())
        world.OnCompanionInitialized.Add(this, &ZombieEnvironmentEffectPeriodic::AddToCompanion);
    // One effect for each companion: two level companions and m_companion make 3. Filling the pool
    // after the components got it works because Initialise only stores its address; they borrow in
    // OnUpdate.
    m_companionEffectPool.Initialise(static_cast<int>(world.m_levelCompanions.size()) + (world.m_companion ? 1 : 0));
}

void ZombieEnvironmentEffectPeriodic::AddToCompanion(CompanionBehaviour& companion)
{
    // Sits on the model node, so distance and ground are measured there. Null for the zombie skips
    // the death test and the prop.
    companion.ModelNode()->AddComponent<PeriodicEnvironmentEffect>()->Initialise(m_periodicEnvironmentEffectData,
                                                                                 nullptr, m_companionEffectPool);
}
