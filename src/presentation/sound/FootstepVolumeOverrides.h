#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"

#include <cstdint>
#include <vector>

class LevelDefinitionHeader;

/// Turns the player's steps down, or up, on some kinds of level.
class FootstepVolumeOverrides : public engine::DataAsset
{
    ENGINE_TYPE(FootstepVolumeOverrides, engine::DataAsset)

public:
    enum class GameMode : int32_t
    {
        Flashlight,
    };
    ENUM_NAMES_IN_CLASS(GameMode, Flashlight)

    struct FootstepVolumeDefinition
    {
        ENGINE_RECORD(FootstepVolumeDefinition)

        GameMode m_gameMode = GameMode::Flashlight;
        float m_volumeOverride = 1.0f; // 0 to 1
    };

    /// None where the steps are as loud as usual.
    const FootstepVolumeDefinition* GetRelevantOverride(const LevelDefinitionHeader& levelHeader) const;
    const FootstepVolumeDefinition* GetDataForMode(GameMode mode) const;

private:
    std::vector<FootstepVolumeDefinition> m_data;
};
