#pragma once

#include "base/Enum.h"
#include "engine/maths/Vector.h"
#include "weapons/WeaponComponentData.h"

#include <vector>

struct BoxTargeterData
{
    ENGINE_RECORD(BoxTargeterData)

    float m_targetsBoxWidth = 3.0f;       // metres
    float m_targetsInnerBoxWidth = -1.0f; // targets in here come first; −1: no inner box
    float m_targetsBoxHeight = 3.0f;
};

struct ConeTargeterData
{
    ENGINE_RECORD(ConeTargeterData)

    float m_coneAngle = 90.0f; // degrees, full opening
    float m_coneHeight = 3.0f;
};

struct MultiTrapezoidAimingData
{
    ENGINE_RECORD(MultiTrapezoidAimingData)

    struct ShapeDefinition
    {
        ENGINE_RECORD(ShapeDefinition)

        std::vector<engine::Vector2> Data; // width and length of each stretch along the aim
    };

    float MaxRange() const;

    std::vector<ShapeDefinition> Shapes;
};

/// Where a weapon looks for targets, and how many it takes.
struct TargeterData : WeaponComponentData
{
    ENGINE_RECORD(TargeterData, WeaponComponentData)

    enum class TargetingType : int32_t
    {
        Box,
        Cone,
        MultiTrapezoid,
    };
    ENUM_NAMES_IN_CLASS(TargetingType, Box, Cone, MultiTrapezoid)

    const engine::Type& GetComponentType() const override;

    float Range() const;

    TargetingType m_targetType = TargetingType::Box;
    float m_rangeZ = 30.0f;                       // metres ahead
    float m_minRangeZ = 0.0f;                     // of the box
    float m_maxHeightVariation = -1.0f;           // above or below the player; −1: any
    int m_maxTargets = 1;                         // in one frame
    float m_maxTargetDepthVariationStart = -1.0f; // nearer than the first target; −1: any
    float m_maxTargetDepthVariationEnd = -1.0f;   // farther than the first target; −1: any
    BoxTargeterData m_boxTargeterData;
    ConeTargeterData m_coneTargeterData;
    MultiTrapezoidAimingData m_multiTrapezoidData;
};
