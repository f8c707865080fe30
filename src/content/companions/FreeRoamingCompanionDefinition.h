#pragma once

#include "content/companions/CompanionDefinition.h"

/// Where a companion roams.
class FreeRoamingCompanionData
{
    ENGINE_RECORD(FreeRoamingCompanionData)

public:
    /// A place by the player, metres.
    struct MovementOverride
    {
        ENGINE_RECORD(MovementOverride)

        float TargetDistanceAhead = 0.0f;
        float XDistanceMinimum = 0.0f; // to the right
    };
    struct PositionSet
    {
        ENGINE_RECORD(PositionSet)

        std::vector<MovementOverride> Positions; // at least one
    };

    const MovementOverride& At(int set, int index) const
    {
        return Positions[static_cast<size_t>(set)].Positions[static_cast<size_t>(index)];
    }

    std::vector<PositionSet> Positions;   // at least two: it never goes to the same one again
    float m_minDurationAtPosition = 5.0f; // seconds
    float m_maxDurationAtPosition = 10.0f;
    engine::Ref<SquadAbilityData> m_ability; // that it brings into a level
};

class FreeRoamingCompanionDefinition : public CompanionDefinition
{
    ENGINE_TYPE(FreeRoamingCompanionDefinition, CompanionDefinition)

public:
    FreeRoamingCompanionData m_freeRoamingCompanionData;
};
