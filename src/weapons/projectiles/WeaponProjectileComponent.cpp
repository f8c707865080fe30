/*
 * Turns a weapon's shots into pooled projectiles. Init builds the pool from the weapon's data, and
 * the firing methods merely note a request in m_launchProjectile and m_target. The next physics
 * step takes a projectile, sets up its payload, places it at the muzzle and launches it with or
 * without a target. ManualFiring decides who may ask: either the targeting callbacks or
 * ManualLaunch, not both.
 */
#include "weapons/projectiles/WeaponProjectileComponent.h"

#include "content/bundles/BundledObject.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/particles/ParticlePlayerAutomatic.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/projectiles/ExplosiveProjectileComponent.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

using engine::SceneObject;
using engine::Vector3;

void WeaponProjectileComponent::Describe(engine::TypeBuilder<WeaponProjectileComponent>& type)
{
    type.Field("ShellPrefabPathOverride", &WeaponProjectileComponent::ShellPrefabPathOverride)
        .Field("m_defaultData", &WeaponProjectileComponent::m_defaultData)
        .Field("launchLocation", &WeaponProjectileComponent::launchLocation)
        .Field("m_needOffset", &WeaponProjectileComponent::m_needOffset)
        .Field("m_lauchOffset", &WeaponProjectileComponent::m_lauchOffset)
        .Field("m_resetRotation", &WeaponProjectileComponent::m_resetRotation)
        .Field("grenadePool", &WeaponProjectileComponent::grenadePool);
}

// The defaults serve until m_data is set.
const ExplosiveProjectileData& WeaponProjectileComponent::Data() const
{
    return m_data ? static_cast<const ExplosiveProjectileData&>(*m_data) : m_defaultData;
}

void WeaponProjectileComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // A launch location that is already set wins over the attach point of the flames.
    if (const auto* flames = GetComponent<ParticlePlayerAutomatic>(); flames && !launchLocation)
        launchLocation = flames->AttachPoint();
    if (!ShellPrefabPathOverride.empty() || !Data().m_explosiveShellPrefabName.empty())
        MakeProjectiles();
}

void WeaponProjectileComponent::MakeProjectiles()
{
    const std::string& shell = Data().m_explosiveShellPrefabName;
    // The override replaces the whole path after the bundle name, while a shell name such as
    // "Rocket" is only appended to the projectile folder.
    const std::string name = ShellPrefabPathOverride.empty() ? "level_weapons:Weapons/Prefabs/Projectiles/" + shell
                                                             : "level_weapons:" + ShellPrefabPathOverride;
    SceneObject* prefab = BundledObject::CreateFromPath<PrefabResource>(name).Load(false);
    if (!prefab)
    {
        engine::Log::Error(
            StringUtils::Format("WeaponProjectileComponent Init - Unable to find projectile resource: {0} or {1}",
                                shell, ShellPrefabPathOverride));
        return;
    }
    if (grenadePool.Size() > 0) // the model served another weapon before
    {
        // The same prefab keeps the existing pool, including the size it was made with.
        if (grenadePool.GetPrefabId() == prefab->InstanceId())
            return;
        grenadePool.Destroy();
    }
    grenadePool.m_prefab = prefab;
    grenadePool.Initialise(Data().m_projectileCount);
}

void WeaponProjectileComponent::OnEquip()
{
    auto* damage = m_weapon->GetComponent<DamageTargetComponent>();
    // With automatic firing the projectile brings the hit when it arrives, so the damage component
    // is set to manual trigger.
    if (damage && !ManualFiring())
        damage->SetDamageTriggerState(DamageTargetComponent::TriggerState::ManualTrigger);
}

// Who asks for a launch

void WeaponProjectileComponent::TargetSelected(SceneObject& target, int)
{
    if (!ManualFiring())
        FireAt(&target);
}

void WeaponProjectileComponent::ActionMissed()
{
    if (!ManualFiring())
        FireWithoutTarget();
}

void WeaponProjectileComponent::ManualLaunch()
{
    if (!ManualFiring())
        return;
    // Asked at the moment of firing; only the first zombie becomes the target.
    const WeaponTargets targets = m_weapon->GetZombiesToDamageWithShot();
    if (targets.empty())
        FireWithoutTarget();
    else
        FireAt(targets.front().get());
}

void WeaponProjectileComponent::FireAt(SceneObject* target)
{
    // A request, not a launch: a second one before the next physics step replaces the target, and
    // only one projectile leaves.
    m_launchProjectile = true;
    m_target = target;
}

void WeaponProjectileComponent::FireWithoutTarget()
{
    m_launchProjectile = true;
    m_target = nullptr;
}

// The launch

void WeaponProjectileComponent::OnPhysicsStep()
{
    // With the pool empty, the request stays set and is tried again at the next step.
    ProjectileBehaviour* projectile = m_launchProjectile ? GetNextProjectile() : nullptr;
    if (!projectile)
        return;
    projectile->SetIsExplosive(m_weapon->Ammo->AmmoHasType(AmmoType::EXPLOSIVE, true));
    const Vector3 muzzle = (launchLocation ? launchLocation->Transform() : Transform()).Position();
    // Must precede the launch, where components read the position: the range is measured from it,
    // and steering checks whether the target is already behind.
    projectile->Transform().SetPosition(m_needOffset ? muzzle + m_lauchOffset : muzzle);
    if (m_resetRotation)
        projectile->Transform().SetRotation(engine::Quaternion::Identity());
    if (m_target)
        projectile->LaunchProjectileAtTarget(m_target.get());
    else
        projectile->LaunchProjectile();
    m_launchProjectile = false;
    m_target = nullptr;
}

ProjectileBehaviour* WeaponProjectileComponent::GetNextProjectile()
{
    ProjectileBehaviour* projectile = ProjectileBehaviour::TakeFrom(grenadePool, m_weapon.get(), Name());
    // Projectiles without an explosive payload go out as they are.
    if (auto* payload = projectile ? projectile->GetComponent<ExplosiveProjectileComponent>() : nullptr)
        ConfigurePayload(*payload);
    return projectile;
}

void WeaponProjectileComponent::ConfigurePayload(ExplosiveProjectileComponent& payload) const
{
    const DamageTargetData& hit = m_weapon->LevelDefinition().m_componentLoader.m_targetDamageData;
    if (!hit.ShouldCreateComponent())
        return;
    const ExplosiveProjectileData& data = Data();
    // An override of −1 means the weapon's own damage, unless firing is manual: with a weapon
    // damage of 25, −1 gives 25 and 40 gives 40, but a manual weapon passes −1 on as it is.
    const bool hitsAsWeapon = data.m_damageOverride == -1 && !data.m_manualFiring;
    payload.SetDamageOverride(static_cast<float>(hitsAsWeapon ? hit.m_damage : data.m_damageOverride));
    payload.SetRadiusOverride(static_cast<float>(data.m_explosionRadius));
    payload.SetWeaponBehaviour(m_weapon.get());
}
