/*
 * Decides whether an explosion tears a zombie apart, and throws the pieces. SpawnGibs looks up the
 * definition for the force, draws against a chance, plays one effect at the place and hands over
 * to ThrowPieces, which takes pieces from the pool, pushes each and then plays them together. Both
 * pools are set up below this object by Init, which has to come before the first SpawnGibs, and
 * are ended by OnDestroy.
 */
#include "zombies/gore/GibletManager.h"

#include "engine/physics/Rigidbody.h"
#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"

#include <algorithm>

using engine::Quaternion;
using engine::Vector3;
using enum ParticleEffectPool::AttachmentType;

void GibletManager::GibForceDefinition::Describe(engine::TypeBuilder<GibForceDefinition>& type)
{
    type.Field("m_type", &GibForceDefinition::m_type)
        .Field("m_forceMin", &GibForceDefinition::m_forceMin)
        .Field("m_forceMax", &GibForceDefinition::m_forceMax)
        .Field("m_verticalForce", &GibForceDefinition::m_verticalForce)
        .Field("m_forceDirectionVariation", &GibForceDefinition::m_forceDirectionVariation)
        .Field("m_rotationalForce", &GibForceDefinition::m_rotationalForce)
        .Field("m_gibCountMin", &GibForceDefinition::m_gibCountMin)
        .Field("m_gibCountMax", &GibForceDefinition::m_gibCountMax)
        .Field("m_Chance", &GibForceDefinition::m_Chance);
}

bool GibletManager::GibForceDefinition::ShouldGib() const
{
    return RNGUtils::RandomValue() < m_Chance;
}

int GibletManager::GibForceDefinition::GibCount() const
{
    // With 2 and 5 this gives 2, 3 or 4.
    return RNGUtils::Range(m_gibCountMin, m_gibCountMax);
}

float GibletManager::GibForceDefinition::Force() const
{
    return RNGUtils::Range(m_forceMin, m_forceMax);
}

Vector3 GibletManager::GibForceDefinition::GetForce(const Vector3& direction) const
{
    const Quaternion anyWay = engine::Random::Rotation();
    // The random rotation only tells to which side the throw strays. The turn stops after the
    // drawn number of degrees, so with a variation of 20 the piece leaves at most 20 degrees off
    // the given direction.
    const Quaternion way = engine::RotateTowards(Quaternion::LookRotation(direction), anyWay,
                                                 RNGUtils::Range(0.0f, m_forceDirectionVariation));
    // The upward part is added after the turn, so it points straight up however far the throw
    // strays. A force of 300 along level ground with a vertical force of 100 gives 300 ahead and
    // 100 up.
    return way * Vector3::Forward() * Force() + Vector3::Up() * m_verticalForce;
}

void GibletManager::Describe(engine::TypeBuilder<GibletManager>& type)
{
    type.Field("gibForceDefinitions", &GibletManager::gibForceDefinitions)
        .Field("m_gibPool", &GibletManager::m_gibPool)
        .Field("m_paritcleEffect", &GibletManager::m_paritcleEffect);
}

void GibletManager::Init()
{
    m_gibPool.Initialise(GetObject());
    m_paritcleEffect.Initialise(GetObject());
}

void GibletManager::OnDestroy()
{
    m_gibPool.Cleanup();
    m_paritcleEffect.Cleanup();
}

const GibletManager::GibForceDefinition* GibletManager::GetGibDefinition(ImpactForce force) const
{
    // The first definition of a type wins. The pointer leads into the vector and holds only as
    // long as that is not changed.
    const auto found = std::ranges::find(gibForceDefinitions, force, &GibForceDefinition::m_type);
    return found != gibForceDefinitions.end() ? &*found : nullptr;
}

bool GibletManager::SpawnGibs(engine::SceneObject& location, const Vector3& direction, ImpactForce force,
                              float gibChanceOverride)
{
    constexpr float UsualChance = -1.0f;
    const GibForceDefinition* definition = GetGibDefinition(force);
    // Without a definition nothing is thrown, even if the caller's chance is 1.
    if (!definition)
        return false;
    // Exactly −1 leaves the choice to the definition. Another value takes the place of its chance:
    // with 0.25, about one call in four goes on.
    const bool gibs =
        gibChanceOverride == UsualChance ? definition->ShouldGib() : RNGUtils::RandomValue() <= gibChanceOverride;
    if (!gibs)
        return false;
    m_paritcleEffect.PlayEffect(location, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    ThrowPieces(location, direction, *definition);
    return true;
}

void GibletManager::ThrowPieces(engine::SceneObject& location, const Vector3& direction,
                                const GibForceDefinition& definition)
{
    // The list is emptied rather than made anew, so it can use its memory again for the next
    // zombie.
    m_gibSpawnList.clear();
    for (int left = definition.GibCount(); left > 0; --left)
    {
        engine::SceneObject* piece = m_gibPool.AllocateEffect();
        // When the pool has no more to give, the pieces taken so far are still thrown.
        if (!piece)
            break;
        if (auto* body = piece->GetComponent<engine::Rigidbody>())
        {
            body->AddForce(definition.GetForce(direction));
            body->AddTorque(engine::Random::OnUnitSphere() * definition.m_rotationalForce);
        }
        m_gibSpawnList.push_back(piece);
    }
    m_gibPool.PlayEffect(m_gibSpawnList, location, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}
