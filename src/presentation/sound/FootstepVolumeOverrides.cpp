/*
 * Looks up how loud footsteps should be on a level, from a list of volumes by game mode.
 */
#include "presentation/sound/FootstepVolumeOverrides.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void FootstepVolumeOverrides::FootstepVolumeDefinition::Describe(engine::TypeBuilder<FootstepVolumeDefinition>& type)
{
    type.Field("m_gameMode", &FootstepVolumeDefinition::m_gameMode)
        .Field("m_volumeOverride", &FootstepVolumeDefinition::m_volumeOverride);
}

void FootstepVolumeOverrides::Describe(engine::TypeBuilder<FootstepVolumeOverrides>& type)
{
    type.Field("m_data", &FootstepVolumeOverrides::m_data);
}

const FootstepVolumeOverrides::FootstepVolumeDefinition* FootstepVolumeOverrides::GetRelevantOverride(
    const LevelDefinitionHeader& levelHeader) const
{
    // Only flashlight levels are looked up; on others, entries in the data have no effect.
    return levelHeader.m_isFlashlight ? GetDataForMode(GameMode::Flashlight) : nullptr;
}

const FootstepVolumeOverrides::FootstepVolumeDefinition* FootstepVolumeOverrides::GetDataForMode(GameMode mode) const
{
    // The first match wins. The pointer leads into m_data, so it holds only while that list is
    // unchanged.
    const auto found = std::ranges::find(m_data, mode, &FootstepVolumeDefinition::m_gameMode);
    return found == m_data.end() ? nullptr : &*found;
}
