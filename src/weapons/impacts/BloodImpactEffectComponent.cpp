/*
 * Plays blood at a zombie's splatter locator once damage has been dealt, from one pool for wounds
 * and another for kills. The base class and its companion variant share all of this and differ
 * only in IsCorrectWeapon, which tells whether the hit belongs to the weapon carrying the
 * component. On low quality the pools are made smaller and simpler before they are initialised.
 */
#include "weapons/impacts/BloodImpactEffectComponent.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/types/TypeBuilder.h"
#include "game/props/DestructibleProp.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/DamageInfo.h"
#include "zombies/GhostZombieBehaviour.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"

using engine::SceneObject;

namespace
{

constexpr float ShareOnWeakDevices = 0.75f;

/// None where there is no simpler one.
SceneObject* LowVersionOf(const SceneObject& effect)
{
    return engine::Assets::Find<SceneObject>(
        StringUtils::Format("level_weapons:Prefabs/Particles/BloodEffects/{0}_low", effect.Name()));
}

// Works on a copy of the options and hands it back at the end. An option without a low version
// keeps its prefab, so a pool may end up mixed. The count is cut to a whole number: 10 effects
// become 7, since 7.5 loses its fraction.
void SwitchToLowVersions(ParticleEffectPool& pool)
{
    auto options = pool.EffectPool().PrefabOptions();
    for (auto& option : options)
        if (SceneObject* low = LowVersionOf(*option.Prefab()))
            option.SetPrefab(low);
    pool.EffectPool().SetPrefabOptions(std::move(options));
    pool.SetNumEffectsInPool(static_cast<int>(static_cast<float>(pool.NumEffectsInPool()) * ShareOnWeakDevices));
}

} // namespace

void BloodImpactEffectComponent::Describe(engine::TypeBuilder<BloodImpactEffectComponent>& type)
{
    type.Field("m_bloodpoolNonFatal", &BloodImpactEffectComponent::m_bloodpoolNonFatal)
        .Field("m_bloodpoolFatal", &BloodImpactEffectComponent::m_bloodpoolFatal);
}

void BloodImpactEffectComponent::OnCreate()
{
    for (ParticleEffectPool* pool : {&m_bloodpoolNonFatal, &m_bloodpoolFatal})
    {
        // Has to come before Initialise, so that the pool is set up with the simpler prefabs and
        // the lower count.
        if (DeviceQualityManager::CurrentQuality() == QualitySetting::Low)
            SwitchToLowVersions(*pool);
        pool->Initialise(GetObject());
    }
}

void BloodImpactEffectComponent::OnDestroy()
{
    m_bloodpoolNonFatal.Cleanup();
    m_bloodpoolFatal.Cleanup();
}

bool BloodImpactEffectComponent::IsCorrectWeapon(const DamageInfo&) const
{
    // Compares with the weapon in the player's hands at this moment, so a hit that lands after a
    // switch shows no blood from the holstered one.
    return m_weapon && m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get();
}

bool CompanionBloodImpactEffectComponent::IsCorrectWeapon(const DamageInfo& damageInfo) const
{
    // The companion named in the damage decides here, because the player's equipped weapon says
    // nothing about a companion's shot.
    return m_companionWeapon && damageInfo.companion.get() == m_companionWeapon->Companion.get();
}

ParticleEffectPool& BloodImpactEffectComponent::PoolFor(const SceneObject& target, bool fatal)
{
    const auto* own = target.GetComponent<ZombieParticleEffectOverride>();
    // Having the override component is not enough; it must also claim the weapon effects, as it
    // may be there for the camera splatter alone.
    if (own && own->OverridesWeaponEffects())
        return fatal ? *own->FatalWeaponEffectsPool : *own->NonFatalWeaponEffectsPool;
    return fatal ? m_bloodpoolFatal : m_bloodpoolNonFatal;
}

void BloodImpactEffectComponent::PostZombieDamaged(SceneObject& target, const DamageInfo& damageInfo)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    // The locator is where the effect is played, so a zombie without one can't bleed. Ghosts bleed
    // when wounded but not when killed.
    if (!zombie || !zombie->BloodSplatterLocator() || (damageInfo.fatal && target.GetComponent<GhostZombieBehaviour>()))
        return;
    // Any dismemberment rules out this blood, even when the hit is fatal and from the right
    // weapon.
    if (IsCorrectWeapon(damageInfo) && damageInfo.dismemberType == DismemberType::None &&
        !target.GetComponent<DestructibleProp>())
        PoolFor(target, damageInfo.fatal)
            .PlayEffect(*zombie->BloodSplatterLocator(),
                        ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}
