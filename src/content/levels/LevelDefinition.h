#pragma once

#include "base/OrderedMap.h"
#include "content/bundles/BundledObject.h"
#include "content/bundles/ResourcesObject.h"
#include "content/levels/LevelLightingDefinition.h"
#include "content/spawning/ProxyZombies.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Vector.h"
#include "game/LevelAdaptiveDifficultyDefintion.h"
#include "game/RunIntensity.h"
#include "game/world/PendingTile.h"
#include "graphics/quality/QualitySetting.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class ShaderSet;
}
class LevelGenerator;
class WeaponCrateSpawnDefinition;
class ZombieSpawnDefinition;

using LevelLightingResource = BundledObjectOf<LevelLightingDefinition>;

/// A level to play: its ground and what stands on it, its zombies, crates, light and sounds.
class LevelDefinition : public engine::DataAsset
{
    ENGINE_TYPE(LevelDefinition, engine::DataAsset)

public:
    /// The lighting for devices of this quality.
    LevelLightingResource LevelLightingDefinitionResource(QualitySetting quality) const;
    /// Whether zombies show an effect of their surroundings here.
    bool ShouldShowEffects(std::string_view identifier) const;
    /// Brings the tiles into the order in which the player reaches them.
    void Sort();

    std::vector<std::string> m_requiredAmbientSFX;
    std::vector<std::string> m_requiredFootstepSFX; // names of surfaces
    std::vector<std::string> m_requiredWeaponSFX;
    std::vector<std::string> m_additionalAudioPrefabs;   // paths in "level_audio"
    engine::Vector3 m_spawnPos{0.0f, 0.0f, 0.0f};        // of the player
    engine::Ref<engine::SceneObject> m_backgroundPrefab; // goes along with the player
    ResourcesObject m_levelLightingDefinitionResource;   // in "level_environment"
    base::OrderedMap<QualitySetting, ResourcesObject> m_qualityToLLDOverrideMap;
    engine::Ref<ZombieSpawnDefinition> m_zombieSpawnDefinition;
    engine::Ref<WeaponCrateSpawnDefinition> m_weaponCrateSpawnDefinition;
    engine::Ref<LevelGenerator> m_levelGenerator;
    std::vector<PendingTile> m_pendingTiles;
    std::vector<SectionProxyZombies> m_proxyZombieOverrides; // for each spawn section
    bool m_spawnFinalTilesInLineWithPlayerX = true;          // those beyond the target
    ResourcesObject m_startCutsceneContainer;
    ResourcesObject m_endCutsceneContainer;
    engine::Ref<ProxyZombiesResource> m_proxyZombiesResourceOverride;
    int m_chapterNum = 1; // from 1
    int m_stageNum = 1;   // from 1
    std::vector<int> m_propPoolIds;
    std::vector<int> m_propPoolSizes;
    std::string m_uniqueWeaponStartAnim;
    float m_lodBiasOffset = 0.0f;           // added to that of the device's quality
    float m_farClipPlane = 0.0f;            // metres; 0: the camera's own
    float m_fixedTimestep = -1.0f;          // seconds; the usual unless above 0
    float m_maximumAllowedTimestep = -1.0f; // seconds; the usual unless above 0
    bool m_containsWater = false;
    std::vector<std::string> m_additionalEffects;
    bool m_overrideMusicIntensity = false;
    RunIntensity m_musicIntensityOverride = RunIntensity::Low; // at the start
    float m_runningSpeedIncreaseTime = 0.0f;                   // seconds
    float m_initialRunningSpeed = 0.0f;                        // metres per second
    float m_maxRunningSpeed = 0.0f;
    engine::Curve m_runningSpeedIncreaseCurve;
    bool m_overridePlayerMovementSetting = false; // the four speeds above count
    bool m_disableCompanionLocalAvoidance = false;
    LevelAdaptiveDifficultyDefintion m_levelAdaptiveDifficultyDefintion;
    std::vector<engine::Ref<engine::ShaderSet>> m_preloadedShaders; // made ready while the level loads
};
