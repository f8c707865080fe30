/*
 * Gives a weapon the extras of its skin during Init: events sent to the model, a path for its
 * sounds, a muzzle flash and a projectile. Where skins have no effects the skin is null, and Init
 * stops before it touches the weapon. The second component sets a projectile named by the model
 * itself, in PreInit, through the same helper. That helper respects an override already in place,
 * so whichever component runs first decides.
 */
#include "weapons/models/SkinLoaderComponent.h"

#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/flashes/MuzzleFlashComponent.h"
#include "weapons/projectiles/WeaponProjectileComponent.h"

#include <utility>

namespace
{

constexpr const char* AUDIO_PATH_PREFIX = "level_audio:Skins/Audio/";
constexpr const char* PROJECTILE_PATH_PREFIX = "Skins/Projectiles/";

/// The first who asks is served.
void ReplaceProjectile(const WeaponBehaviour& weapon, const std::string& name)
{
    auto* launcher = weapon.GetComponent<WeaponProjectileComponent>();
    if (name.empty() || !launcher || launcher->HasShellPrefabOverride())
        return;
    const std::string path = PROJECTILE_PATH_PREFIX + name;
    // The load only tests that the asset can be had; the launcher is given the path, not the
    // object. If it fails, the launcher stays as it was.
    if (AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(Constants::LevelWeaponsAssetBundle, path))
        launcher->SetShellPrefabOverride(path);
}

} // namespace

WeaponSkinData* SkinLoaderComponent::SkinInRun(const WeaponDefinition& definition)
{
    return CompetitiveEndgameModeManager::SkinsHaveEffects() ? definition.CurrentSkin() : nullptr;
}

void SkinLoaderComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Keeps the former skin for one comparison: a second Init with the same skin must not move the
    // muzzle again.
    const WeaponSkinData* before = std::exchange(m_skin, weapon ? SkinInRun(weapon->Definition()) : nullptr);
    if (!m_skin)
        return;
    for (const std::string& trigger : m_skin->m_triggers)
        if (!trigger.empty())
            engine::Send(*weapon->WeaponModel, "PlayEvent", trigger);
    if (!m_skin->m_audioPath.empty())
        weapon->AudioPrefabOverride = AUDIO_PATH_PREFIX + m_skin->m_audioPath;
    ApplyMuzzleFlash(m_skin != before); // the model may have served another weapon
    ReplaceProjectile(*weapon, m_skin->m_projectilePath);
}

void SkinLoaderComponent::ApplyMuzzleFlash(bool move) const
{
    auto* flash = m_weapon->GetComponent<MuzzleFlashComponent>();
    if (!flash)
    {
        engine::Log::Error("SkinLoaderComponent: Couldn't find MuzzleFlashComponent");
        return;
    }
    const WeaponSkinData::MuzzleFlashOverrideData& wanted = m_skin->m_muzzleFlashOverrideData;
    flash->FindLocator(*m_weapon);
    // The offset is added to the present position, so applying 0.1 twice would move the muzzle by
    // 0.2.
    if (engine::SceneObject* muzzle = flash->MuzzleFlashLocator(); muzzle && move)
        muzzle->Transform().SetPosition(muzzle->Transform().Position() + wanted.m_muzzleFlashOffset);
    // A skin may bring an offset without a flash; the prefab and the ammo options then stay as
    // they are.
    if (!wanted.m_muzzleFlashObject)
        return;
    flash->SetMuzzleFlashPrefab(wanted.m_muzzleFlashObject.get());
    flash->SetAmmoOverrideOptions(wanted.m_ammoOverrideCondition);
}

void ProjectileReplacerComponent::Describe(engine::TypeBuilder<ProjectileReplacerComponent>& type)
{
    type.Field("m_projectileOverride", &ProjectileReplacerComponent::m_projectileOverride);
}

void ProjectileReplacerComponent::PreInit(WeaponBehaviour& weapon)
{
    // An empty name is turned away in the helper, so a model that names no projectile changes
    // nothing.
    ReplaceProjectile(weapon, m_projectileOverride);
}
