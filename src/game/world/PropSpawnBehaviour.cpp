/*
 * Lists the fields of the scattering rules and works out the values that change along a tile.
 * Staged() and the two At() methods share one pattern: ShareOfWay() turns the progress into a
 * share from 0 to 1, which blends start into end. They differ in which end means that the start
 * simply stays.
 */
#include "game/world/PropSpawnBehaviour.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;
using engine::Vector3;
using WeightedPropOption = PropSpawnBehaviour::WeightedPropOption;

namespace
{

// The clamp keeps results between start and end even where a curve overshoots: a curve value of
// 1.3 counts as 1.
float ShareOfWay(const engine::Curve& curve, float progress)
{
    return std::clamp(curve.HasKeys() ? curve.Evaluate(progress) : progress, 0.0f, 1.0f);
}

// Spreads one staged value over three fields: "m_minScale" gives m_minScaleStart, m_minScaleEnd
// and m_minScaleCurve.
template <typename Value>
void DescribeChange(TypeBuilder<WeightedPropOption>& type, const std::string& name, Value WeightedPropOption::* value)
{
    type.Field(name + "Start", value, &Value::start)
        .Field(name + "End", value, &Value::end)
        .Field(name + "Curve", value, &Value::curve);
}

} // namespace

void WeightedPropOption::Describe(TypeBuilder<WeightedPropOption>& type)
{
    type.Field("m_prefab", &WeightedPropOption::m_prefab)
        .Field("m_spawnDistanceOverride", &WeightedPropOption::m_spawnDistanceOverride)
        .Field("m_spawnDistanceByQualityOverride", &WeightedPropOption::m_spawnDistanceByQualityOverride);
    DescribeChange(type, "m_minScale", &WeightedPropOption::m_minScale);
    DescribeChange(type, "m_maxScale", &WeightedPropOption::m_maxScale);
    type.Field("m_yAngleOptions", &WeightedPropOption::m_yAngleOptions);
    DescribeChange(type, "m_minYAngle", &WeightedPropOption::m_minYAngle);
    DescribeChange(type, "m_maxYAngle", &WeightedPropOption::m_maxYAngle);
    type.Field("m_spawnLimit", &WeightedPropOption::m_spawnLimit);
}

void PropSpawnBehaviour::Describe(TypeBuilder<PropSpawnBehaviour>& type)
{
    type.Field("m_name", &PropSpawnBehaviour::m_name)
        .Field("m_prefabOptions", &PropSpawnBehaviour::m_prefabOptions)
        .Field("m_spawnDistanceOverride", &PropSpawnBehaviour::m_spawnDistanceOverride)
        .Field("m_spawnDistanceByQualityOverride", &PropSpawnBehaviour::m_spawnDistanceByQualityOverride)
        .Field("m_maxSpawned", &PropSpawnBehaviour::m_maxSpawned)
        .Field("m_minSeparation", &PropSpawnBehaviour::m_minSeparation)
        .Field("m_minXSeparation", &PropSpawnBehaviour::m_minXSeparation)
        .Field("m_minZSeparation", &PropSpawnBehaviour::m_minZSeparation)
        .Field("m_blockWidth", &PropSpawnBehaviour::m_blockWidth)
        .Field("m_blockLength", &PropSpawnBehaviour::m_blockLength);
    DescribeSectionRange(type, "m_numPerBlock", &PropSpawnBehaviour::m_numPerBlock);
    DescribeSectionValue(type, "m_spawnOnLeftChance", &PropSpawnBehaviour::m_spawnOnLeftChance);
    DescribeSectionRange(type, "m_xSpawnDistance", &PropSpawnBehaviour::m_xSpawnDistance);
}

// Only the end is tested, so the start may be negative: without a curve, -2 to 4 gives -0.5 at
// progress 0.25. An end of -1 holds the start throughout.
float PropSpawnBehaviour::Staged(const SectionValue& value, float progress)
{
    return value.end < 0.0f ? value.start : value.start + (value.end - value.start) * ShareOfWay(value.curve, progress);
}

// Only an end that is zero on all axes keeps the start; (0, 2, 0) is a real end, towards which x
// and z shrink.
Vector3 WeightedPropOption::Scale::At(float progress) const
{
    return end == Vector3::Zero() ? start : start + (end - start) * ShareOfWay(curve, progress);
}

// An end of 0 is a real angle here and does not keep the start. The blend is plain arithmetic:
// halfway from 350 to 10 lies 180, not 0.
float WeightedPropOption::Angle::At(float progress) const
{
    return start + (end - start) * ShareOfWay(curve, progress);
}
