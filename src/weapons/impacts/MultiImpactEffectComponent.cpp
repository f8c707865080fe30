/*
 * Scatters particle effects over whatever was hit, following a list of records set in content.
 * SpawnEffects takes the records in order; each draws its own number of effects, then a fresh
 * offset and size for every single one, and plays them through the pool this class inherits. A
 * target with a ZombieBody gets them on the body part the record names, anything else on the
 * target itself.
 */
#include "weapons/impacts/MultiImpactEffectComponent.h"

#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"

using engine::Random;
using engine::SceneObject;
using engine::Vector3;

namespace
{

float Within(engine::Vector2 range)
{
    return Random::Range(range.x, range.y);
}

} // namespace

void MultiImpactEffectComponent::ImpactEffectData::Describe(engine::TypeBuilder<ImpactEffectData>& type)
{
    type.Field("m_zombieLocation", &ImpactEffectData::m_zombieLocation)
        .Field("m_minMaxNumParticles", &ImpactEffectData::m_minMaxNumParticles)
        .Field("m_minMaxScale", &ImpactEffectData::m_minMaxScale)
        .Field("m_minMaxOffsetX", &ImpactEffectData::m_minMaxOffsetX)
        .Field("m_minMaxOffsetY", &ImpactEffectData::m_minMaxOffsetY)
        .Field("m_minMaxOffsetZ", &ImpactEffectData::m_minMaxOffsetZ)
        .Field("m_attachmentType", &ImpactEffectData::m_attachmentType);
}

void MultiImpactEffectComponent::Describe(engine::TypeBuilder<MultiImpactEffectComponent>& type)
{
    type.Field("m_impactEffectData", &MultiImpactEffectComponent::m_impactEffectData);
}

void MultiImpactEffectComponent::SpawnEffects(SceneObject& target)
{
    const auto* zombie = target.GetComponent<ZombieBody>();
    for (const ImpactEffectData& data : m_impactEffectData)
    {
        // Null without a ZombieBody, or when the body has no object for that part; the effect then
        // goes on the target.
        SceneObject* part = zombie ? zombie->GetBodypartLocation(data.m_zombieLocation) : nullptr;
        // The upper end of a whole-number range is left out, hence the + 1: (2, 4) becomes
        // Range(2, 5) and gives 2, 3 or 4.
        const int count = Random::Range(static_cast<int>(data.m_minMaxNumParticles.x),
                                        static_cast<int>(data.m_minMaxNumParticles.y) + 1);
        for (int index = 0; index < count; ++index)
        {
            // In braces, the draws keep their order.
            const Vector3 offset{Within(data.m_minMaxOffsetX), Within(data.m_minMaxOffsetY),
                                 Within(data.m_minMaxOffsetZ)};
            // One draw serves the three axes, so an effect grows without being stretched.
            const Vector3 scale = Vector3::One() * Within(data.m_minMaxScale);
            m_impactEffectPool.PlayEffect(part ? *part : target, offset, scale, engine::Quaternion::Identity(),
                                          data.m_attachmentType);
        }
    }
}
