/*
 * Registers a level's fields with the type system and works out what cannot be read from a field
 * directly: the lighting for a device quality, whether a named effect is shown, and the order of
 * the tiles. The two queries are const and leave the level alone, whereas Sort rearranges the tile
 * list in place. The types that the header only forward-declares for its references are included
 * here in full.
 */
#include "content/levels/LevelDefinition.h"

#include "base/Sort.h"
#include "content/AssetNames.h"
#include "content/levels/LevelGenerator.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/picture/ShaderSet.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

// Each text is the name a field is registered under. It does not follow the member: renaming a
// member in C++ leaves the text as it was, and a new member is not registered until it is added
// here.
void LevelDefinition::Describe(TypeBuilder<LevelDefinition>& type)
{
    type.Field("m_requiredAmbientSFX", &LevelDefinition::m_requiredAmbientSFX)
        .Field("m_requiredFootstepSFX", &LevelDefinition::m_requiredFootstepSFX)
        .Field("m_requiredWeaponSFX", &LevelDefinition::m_requiredWeaponSFX)
        .Field("m_additionalAudioPrefabs", &LevelDefinition::m_additionalAudioPrefabs)
        .Field("m_spawnPos", &LevelDefinition::m_spawnPos)
        .Field("m_backgroundPrefab", &LevelDefinition::m_backgroundPrefab)
        .Field("m_levelLightingDefinitionResource", &LevelDefinition::m_levelLightingDefinitionResource)
        .Field("m_qualityToLLDOverrideMap", &LevelDefinition::m_qualityToLLDOverrideMap)
        .Field("m_zombieSpawnDefinition", &LevelDefinition::m_zombieSpawnDefinition)
        .Field("m_weaponCrateSpawnDefinition", &LevelDefinition::m_weaponCrateSpawnDefinition)
        .Field("m_levelGenerator", &LevelDefinition::m_levelGenerator)
        .Field("m_pendingTiles", &LevelDefinition::m_pendingTiles)
        .Field("m_proxyZombieOverrides", &LevelDefinition::m_proxyZombieOverrides)
        .Field("m_spawnFinalTilesInLineWithPlayerX", &LevelDefinition::m_spawnFinalTilesInLineWithPlayerX)
        .Field("m_startCutsceneContainer", &LevelDefinition::m_startCutsceneContainer)
        .Field("m_endCutsceneContainer", &LevelDefinition::m_endCutsceneContainer)
        .Field("m_proxyZombiesResourceOverride", &LevelDefinition::m_proxyZombiesResourceOverride)
        .Field("m_chapterNum", &LevelDefinition::m_chapterNum)
        .Field("m_stageNum", &LevelDefinition::m_stageNum)
        .Field("m_propPoolIds", &LevelDefinition::m_propPoolIds)
        .Field("m_propPoolSizes", &LevelDefinition::m_propPoolSizes)
        .Field("m_uniqueWeaponStartAnim", &LevelDefinition::m_uniqueWeaponStartAnim)
        .Field("m_lodBiasOffset", &LevelDefinition::m_lodBiasOffset)
        .Field("m_farClipPlane", &LevelDefinition::m_farClipPlane)
        .Field("m_fixedTimestep", &LevelDefinition::m_fixedTimestep)
        .Field("m_maximumAllowedTimestep", &LevelDefinition::m_maximumAllowedTimestep)
        .Field("m_containsWater", &LevelDefinition::m_containsWater)
        .Field("m_additionalEffects", &LevelDefinition::m_additionalEffects)
        .Field("m_overrideMusicIntensity", &LevelDefinition::m_overrideMusicIntensity)
        .Field("m_musicIntensityOverride", &LevelDefinition::m_musicIntensityOverride)
        .Field("m_runningSpeedIncreaseTime", &LevelDefinition::m_runningSpeedIncreaseTime)
        .Field("m_initialRunningSpeed", &LevelDefinition::m_initialRunningSpeed)
        .Field("m_maxRunningSpeed", &LevelDefinition::m_maxRunningSpeed)
        .Field("m_runningSpeedIncreaseCurve", &LevelDefinition::m_runningSpeedIncreaseCurve)
        .Field("m_overridePlayerMovementSetting", &LevelDefinition::m_overridePlayerMovementSetting)
        .Field("m_disableCompanionLocalAvoidance", &LevelDefinition::m_disableCompanionLocalAvoidance)
        .Field("m_levelAdaptiveDifficultyDefintion", &LevelDefinition::m_levelAdaptiveDifficultyDefintion)
        .Field("m_preloadedShaders", &LevelDefinition::m_preloadedShaders);
}

LevelLightingResource LevelDefinition::LevelLightingDefinitionResource(QualitySetting quality) const
{
    // An entry for exactly this quality replaces the default as a whole; nothing is merged and no
    // neighbouring quality is tried. With an entry for Low only, Low gets that one and the other
    // qualities get m_levelLightingDefinitionResource.
    const ResourcesObject* override = m_qualityToLLDOverrideMap.Find(quality);
    const ResourcesObject& lighting = override ? *override : m_levelLightingDefinitionResource;
    // Default and overrides alike are looked up in the level environment bundle, so an override's
    // path must lead into that bundle too.
    return BundledObject::CreateFromPath<LevelLightingResource>(std::string(Constants::LevelEnvironmentAssetBundle),
                                                                lighting.ResourcePath);
}

// Compares whole strings, case included. A level with an empty list shows no effects.
bool LevelDefinition::ShouldShowEffects(std::string_view identifier) const
{
    return std::ranges::find(m_additionalEffects, identifier) != m_additionalEffects.end();
}

void LevelDefinition::Sort()
{
    // Only z counts, smallest first. The sort is stable, so tiles with the same z keep their order
    // in the list: 40, 10 and 10 become 10, 10 and 40, with the two tens as they were. Tiles added
    // or moved afterwards need another call.
    base::StableSort(m_pendingTiles,
                     [](const PendingTile& a, const PendingTile& b) { return a.m_spawnPos.z < b.m_spawnPos.z; });
}
