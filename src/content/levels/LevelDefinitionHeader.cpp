/*
 * Registers the data of a level's header with the type system, under the members' own names. What
 * the header answers by calculation is absent from the list, because it follows from registered
 * fields: whether the run is endless comes from m_targetDistance, and whether it is a Wraithbane
 * level from m_proxyZombiesType.
 */
#include "content/levels/LevelDefinitionHeader.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void LevelDefinitionHeader::Describe(TypeBuilder<LevelDefinitionHeader>& type)
{
    // m_targetDistance alone decides between a finite and an endless run: with 2000 it ends, with
    // 0 it does not, whatever m_runLength says. The weapon slots and challenges are arrays of
    // fixed length, so their sizes are part of the types registered here.
    type.Field("m_targetDistance", &LevelDefinitionHeader::m_targetDistance)
        .Field("m_runLength", &LevelDefinitionHeader::m_runLength)
        .Field("m_weaponSlots", &LevelDefinitionHeader::m_weaponSlots)
        .Field("m_weaponSlotsPlayersChoice", &LevelDefinitionHeader::m_weaponSlotsPlayersChoice)
        .Field("m_challenges", &LevelDefinitionHeader::m_challenges)
        .Field("m_challengesElite", &LevelDefinitionHeader::m_challengesElite)
        .Field("m_levelSquadData", &LevelDefinitionHeader::m_levelSquadData)
        .Field("m_ignoresBonuses", &LevelDefinitionHeader::m_ignoresBonuses)
        .Field("m_isFlashlight", &LevelDefinitionHeader::m_isFlashlight)
        .Field("m_flashlightComponentPrefabName", &LevelDefinitionHeader::m_flashlightComponentPrefabName)
        .Field("m_externalWeaponComponentsName", &LevelDefinitionHeader::m_externalWeaponComponentsName)
        .Field("m_disableWeapons", &LevelDefinitionHeader::m_disableWeapons)
        .Field("m_disableGrenades", &LevelDefinitionHeader::m_disableGrenades)
        .Field("m_grenadePrefabOverride", &LevelDefinitionHeader::m_grenadePrefabOverride)
        .Field("m_grenadeOverrideResource", &LevelDefinitionHeader::m_grenadeOverrideResource)
        .Field("m_lifesaverOverrideName", &LevelDefinitionHeader::m_lifesaverOverrideName)
        .Field("m_proxyZombiesType", &LevelDefinitionHeader::m_proxyZombiesType)
        .Field("m_zombieSkinType", &LevelDefinitionHeader::m_zombieSkinType)
        .Field("m_zombieStandUpOverride", &LevelDefinitionHeader::m_zombieStandUpOverride)
        .Field("m_disableLastChance", &LevelDefinitionHeader::m_disableLastChance);
}
