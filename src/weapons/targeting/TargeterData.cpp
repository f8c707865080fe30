/*
 * Describes the targeting data to the type system and derives two things from the target type: how
 * far the weapon reaches and which component does the search. One record carries the settings for
 * box, cone and trapezoids side by side, and the type decides which of them count.
 */
#include "weapons/targeting/TargeterData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/targeting/BoxTargeterComponent.h"
#include "weapons/targeting/ConeTargeterComponent.h"
#include "weapons/targeting/MultiTrapezoidAiming.h"

#include <algorithm>

using engine::TypeBuilder;

void BoxTargeterData::Describe(TypeBuilder<BoxTargeterData>& type)
{
    type.Field("m_targetsBoxWidth", &BoxTargeterData::m_targetsBoxWidth)
        .Field("m_targetsInnerBoxWidth", &BoxTargeterData::m_targetsInnerBoxWidth)
        .Field("m_targetsBoxHeight", &BoxTargeterData::m_targetsBoxHeight);
}

void ConeTargeterData::Describe(TypeBuilder<ConeTargeterData>& type)
{
    type.Field("m_coneAngle", &ConeTargeterData::m_coneAngle).Field("m_coneHeight", &ConeTargeterData::m_coneHeight);
}

void MultiTrapezoidAimingData::ShapeDefinition::Describe(TypeBuilder<ShapeDefinition>& type)
{
    type.Field("Data", &ShapeDefinition::Data);
}

void MultiTrapezoidAimingData::Describe(TypeBuilder<MultiTrapezoidAimingData>& type)
{
    type.Field("Shapes", &MultiTrapezoidAimingData::Shapes);
}

float MultiTrapezoidAimingData::MaxRange() const
{
    // Stays 0 when there are no shapes.
    float range = 0.0f;
    for (const ShapeDefinition& shape : Shapes)
    {
        float length = 0.0f;
        // Stretches follow one another, so their lengths add up: (2, 5) and (4, 10) reach 15.
        // Beside a second shape that reaches 8, the result is still 15.
        for (const engine::Vector2& stretch : shape.Data)
            length += stretch.y;
        range = std::max(range, length);
    }
    return range;
}

void TargeterData::Describe(TypeBuilder<TargeterData>& type)
{
    // The last three fields are records with a Describe of their own, so a new setting for one
    // kind of search belongs there.
    type.Field("m_targetType", &TargeterData::m_targetType)
        .Field("m_rangeZ", &TargeterData::m_rangeZ)
        .Field("m_minRangeZ", &TargeterData::m_minRangeZ)
        .Field("m_maxHeightVariation", &TargeterData::m_maxHeightVariation)
        .Field("m_maxTargets", &TargeterData::m_maxTargets)
        .Field("m_maxTargetDepthVariationStart", &TargeterData::m_maxTargetDepthVariationStart)
        .Field("m_maxTargetDepthVariationEnd", &TargeterData::m_maxTargetDepthVariationEnd)
        .Field("m_boxTargeterData", &TargeterData::m_boxTargeterData)
        .Field("m_coneTargeterData", &TargeterData::m_coneTargeterData)
        .Field("m_multiTrapezoidData", &TargeterData::m_multiTrapezoidData);
}

float TargeterData::Range() const
{
    // Trapezoids carry their own lengths, so m_rangeZ has no say for them.
    // PenetratingShotComponent takes the length of its corridor from here too.
    return m_targetType == TargetingType::MultiTrapezoid ? m_multiTrapezoidData.MaxRange() : m_rangeZ;
}

const engine::Type& TargeterData::GetComponentType() const
{
    // There is no default on purpose of the fallback: Box leaves the switch, and a value outside
    // the enum passes it by, so both end at the box targeter. A new target type needs its own
    // case, or it would search in a box as well.
    switch (m_targetType)
    {
    case TargetingType::Cone:
        return ConeTargeterComponent::StaticType();
    case TargetingType::MultiTrapezoid:
        return MultiTrapezoidAiming::StaticType();
    case TargetingType::Box:
        break;
    }
    return BoxTargeterComponent::StaticType();
}
