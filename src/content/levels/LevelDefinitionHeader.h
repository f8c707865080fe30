#pragma once

#include "companions/LevelSquadData.h"
#include "content/bundles/BundledObject.h"
#include "content/spawning/ProxyZombiesType.h"
#include "engine/assets/Asset.h"
#include "zombies/ZombieSkins.h"

#include <array>
#include <string>

/// What menus tell of a level without loading it. The level itself has the same name.
class LevelDefinitionHeader : public engine::DataAsset
{
    ENGINE_TYPE(LevelDefinitionHeader, engine::DataAsset)

public:
    bool IsLevelInfinite() const { return m_targetDistance < 1; }
    bool IsWraithbaneLevel() const { return m_proxyZombiesType == ProxyZombiesType::Wraithbane; }

    int m_targetDistance = 2000;              // metres; below 1 the run never ends
    int m_runLength = -1;                     // metres, as players read it
    std::array<std::string, 3> m_weaponSlots; // the name of a weapon, "Any" or "None"
    std::array<bool, 3> m_weaponSlotsPlayersChoice{};
    std::array<int, 5> m_challenges{0, -1, -1, -1, -1}; // see ChallengeDefinition; −1: none
    std::array<int, 5> m_challengesElite{0, -1, -1, -1, -1};
    LevelSquadData m_levelSquadData;
    bool m_ignoresBonuses = false;
    bool m_isFlashlight = false; // dark, and played with a torch
    std::string m_flashlightComponentPrefabName;
    std::string m_externalWeaponComponentsName; // that every weapon gets here
    bool m_disableWeapons = false;
    bool m_disableGrenades = false;
    engine::Ref<engine::SceneObject> m_grenadePrefabOverride;
    PrefabResource m_grenadeOverrideResource;
    std::string m_lifesaverOverrideName;
    ProxyZombiesType m_proxyZombiesType = ProxyZombiesType::Zombies;
    ZombieSkinType m_zombieSkinType = ZombieSkinType::Default;
    ZombieAnimationOverrides m_zombieStandUpOverride = ZombieAnimationOverrides::Default;
    bool m_disableLastChance = false;
};
