/*
 * Describes the data of soldier companions and finds the weapon that goes with a take-down
 * animation. The definition contains the fighting data, the weapon map and the audio exclusions as
 * nested records, each with a Describe of its own. The weapon lookup is the one piece of logic,
 * and it reports gaps in the data through the log.
 */
#include "content/companions/HumanCompanionDefinition.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void HumanCompanionData::Describe(TypeBuilder<HumanCompanionData>& type)
{
    type.Field("RetreatChance", &HumanCompanionData::RetreatChance)
        .Field("RetreatDuration", &HumanCompanionData::RetreatDuration)
        .Field("AimingOffset", &HumanCompanionData::AimingOffset)
        .Field("m_dismemberData", &HumanCompanionData::m_dismemberData)
        .Field("m_splashData", &HumanCompanionData::m_splashData)
        .Field("m_shotsToKill", &HumanCompanionData::m_shotsToKill);
}

void CompanionTakeDownWeaponMap::MapEntry::Describe(TypeBuilder<MapEntry>& type)
{
    type.Field("m_takeDownIndex", &MapEntry::m_takeDownIndex).Field("m_weaponIndex", &MapEntry::m_weaponIndex);
}

void CompanionTakeDownWeaponMap::Describe(TypeBuilder<CompanionTakeDownWeaponMap>& type)
{
    type.Field("m_data", &CompanionTakeDownWeaponMap::m_data);
}

// Searches the entries in order and returns the weapon of the first one that matches, so a second
// entry for the same take-down has no effect. With entries (1, 0) and (2, 3), animation 2 gives
// weapon 3 and animation 4 gives -1.
int CompanionTakeDownWeaponMap::WeaponIndexFromAnim(int animIndex) const
{
    const auto found = std::ranges::find(m_data, animIndex, &MapEntry::m_takeDownIndex);
    if (found != m_data.end())
        return found->m_weaponIndex;
    // A missing entry is a mistake in the content, not a reason to stop, so it is logged with the
    // index to look for.
    engine::Log::Error("Could not find a weapon associated with companion take down index " +
                       std::to_string(animIndex) +
                       ". Please define an association in HumanCompanionDefinition.TakeDownWeapons.");
    // Not a position in a list of weapons: callers must test for it before they index with the
    // result.
    return -1;
}

void AudioIndexExclusion::Describe(TypeBuilder<AudioIndexExclusion>& type)
{
    type.Field("m_clip", &AudioIndexExclusion::m_clip).Field("m_exclusions", &AudioIndexExclusion::m_exclusions);
}

void HumanCompanionDefinition::Describe(TypeBuilder<HumanCompanionDefinition>& type)
{
    type.Field("m_humanCompanionData", &HumanCompanionDefinition::m_humanCompanionData)
        .Field("m_soldierIndex", &HumanCompanionDefinition::m_soldierIndex)
        .Field("m_minSaveAudioIndex", &HumanCompanionDefinition::m_minSaveAudioIndex)
        .Field("m_maxSaveAudioIndex", &HumanCompanionDefinition::m_maxSaveAudioIndex)
        .Field("m_takeDownDefinedAnimations", &HumanCompanionDefinition::m_takeDownDefinedAnimations)
        .Field("m_takedownAudioExclusions", &HumanCompanionDefinition::m_takedownAudioExclusions)
        .Field("m_takeDownWeapons", &HumanCompanionDefinition::m_takeDownWeapons)
        .Field("m_forceDisableSaving", &HumanCompanionDefinition::m_forceDisableSaving);
}
