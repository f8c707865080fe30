#pragma once

#include "base/Enum.h"
#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <vector>

class CompanionDefinition;
class SquadAbilityData;

/// The companions that a level brings by itself, and what they can do.
class LevelSquadData
{
    ENGINE_RECORD(LevelSquadData)

public:
    /// Who may save the player at the last moment.
    enum class SquadSaveMode : int32_t
    {
        Traditional,  // any member
        AbilityBased, // members who are allowed to right now
    };
    ENUM_NAMES_IN_CLASS(SquadSaveMode, Traditional, AbilityBased)

    struct SquadMemberLevelData
    {
        ENGINE_RECORD(SquadMemberLevelData)

        engine::Ref<CompanionDefinition> m_companionDefinition;
        bool m_avoidSavePlayer = false; // only for a squad of one
        bool m_hasEndCutsceneAnimation = false;
        float m_spawnDelay = 0.0f;          // seconds hidden while a cutscene plays
        float m_spawnDelayDistance = -1.0f; // joins when the player has come so far; −1: at once
        float m_initialSpeed = 1.0f;
        float m_noAccelerationTime = 0.0f;    // seconds
        float m_initialPositionOffset = 0.0f; // ahead of the player
    };

    std::vector<CompanionDefinition*> CompanionDefinitions() const;

    std::vector<SquadMemberLevelData> m_companions;
    std::vector<engine::Ref<SquadAbilityData>> m_abilities;
    SquadSaveMode SaveMode = SquadSaveMode::Traditional;
};
