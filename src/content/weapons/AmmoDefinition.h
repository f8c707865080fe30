#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"
#include "zombies/DismemberType.h"

#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

/// What a kind of ammunition makes of a weapon. Multipliers of 1 change nothing.
class AmmoDefinition : public engine::DataAsset
{
    ENGINE_TYPE(AmmoDefinition, engine::DataAsset)

public:
    AmmoType m_type = AmmoType::STANDARD;
    WeaponClass m_classRestriction = WeaponClass::NONE; // NONE: any class
    int m_weaponRestriction = -1;                       // index of the only weapon; −1: any
    engine::Ref<engine::SceneObject> m_muzzleEffect;
    engine::Ref<engine::SceneObject> m_tracerEffect;
    engine::Ref<engine::SceneObject> m_impactEffect;
    std::string m_fireSound; // names of sound events
    std::string m_impactSound;
    DismemberType m_dismembermentOverride = DismemberType::None;
    float m_damageMultiplier = 1.0f;
    float m_dismembermentMultiplier = 1.0f;
    float m_fireCooldownMultiplier = 1.0f;
    float m_reloadTimeMultiplier = 1.0f;
    float m_ammoCapacityMultiplier = 1.0f;
    float m_critChanceMultiplier = 1.0f;
    float m_armouredDamageMultiplier = 1.0f;
    float m_splashRadiusMultiplier = 1.0f;
    float m_startingAmmoMultiplier = 1.0f;
    float m_smallAmmoCrateMultiplier = 1.0f;
    float m_mediumAmmoCrateMultiplier = 1.0f;
    float m_largeAmmoCrateMultiplier = 1.0f;
    float m_penetrationWidth = 0.5f; // metres
    float m_penetrationInitialFalloff = 0.1f;
    float m_penetrationSecondaryFalloff = 0.1f;
    float m_penetrationMinRange = -1.0f;
};

/// All kinds of ammunition. The first that fits counts, so special ones stand before general ones.
class AmmoDefinitionList : public engine::DataAsset
{
    ENGINE_TYPE(AmmoDefinitionList, engine::DataAsset)

public:
    /// None when no definition fits.
    AmmoDefinition* GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass, int weaponIndex) const;
    /// Whichever single weapon the definition is for.
    AmmoDefinition* GetAmmoDefinition(AmmoType ammoType, WeaponClass weaponClass) const;

    std::vector<engine::Ref<AmmoDefinition>> m_definitions;
};
