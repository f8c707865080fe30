/*
 * Cuts a limb off a zombie and shows the effects of it. ZombieDismembermentInfo passes Init and
 * Cleanup on to its cuts and finds one by its type; that cut draws one of its joints, has the
 * zombie remove the limb there and plays its three effects. DismemeberZombie does not ask
 * ShouldDismember, so the caller has to do that first.
 */
#include "zombies/gore/ZombieDismemberment.h"

#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"
#include "utils/scene/SceneExtensions.h"
#include "zombies/ZombieBody.h"

#include <algorithm>

using engine::SceneObject;

void ZombieDismemberment::Describe(engine::TypeBuilder<ZombieDismemberment>& type)
{
    type.Field("m_type", &ZombieDismemberment::m_type)
        .Field("restriction", &ZombieDismemberment::restriction)
        .Field("m_amputeeJointNames", &ZombieDismemberment::m_amputeeJointNames)
        .Field("m_effectPool", &ZombieDismemberment::m_effectPool)
        .Field("m_gibPool", &ZombieDismemberment::m_gibPool)
        .Field("m_capPool", &ZombieDismemberment::m_capPool);
}

void ZombieDismemberment::Init(SceneObject& parent)
{
    for (ParticleEffectPool* pool : {&m_effectPool, &m_gibPool, &m_capPool})
        pool->Initialise(&parent);
}

void ZombieDismemberment::Cleanup()
{
    for (ParticleEffectPool* pool : {&m_effectPool, &m_gibPool, &m_capPool})
        pool->Cleanup();
}

bool ZombieDismemberment::ShouldDismember(bool fatalShot) const
{
    // Compares with the one restriction that rules this shot out, so None lets both kinds through.
    // A fatal shot passes with None and FatalOnly, and fails with NonFatalOnly.
    return restriction != (fatalShot ? Restriction::NonFatalOnly : Restriction::FatalOnly);
}

SceneObject* ZombieDismemberment::GetRandomJoint(const ZombieBody& zombie) const
{
    if (m_amputeeJointNames.empty())
        return nullptr;
    const int drawn = RNGUtils::Next(static_cast<int>(m_amputeeJointNames.size()));
    // A cut serves many zombies, so it holds names and looks for the joint below the one that was
    // hit.
    return ExtensionMethods::FindInChildren(*zombie.GetObject(), m_amputeeJointNames[static_cast<size_t>(drawn)]);
}

void ZombieDismemberment::DismemeberZombie(ZombieBody& zombie)
{
    using enum ParticleEffectPool::AttachmentType;
    constexpr float Gone = 0.01f; // removed limbs are shrunk to next to nothing
    SceneObject* joint = GetRandomJoint(zombie);
    // The world scale takes in that of the parents, so a hand below an arm that was shrunk counts
    // as gone too. A joint of full size has a length of about 1.73, far above the limit.
    if (!joint || joint->Transform().WorldScale().Length() < Gone)
        return;
    zombie.RemoveLimb(*joint);
    m_effectPool.PlayEffect(*joint, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    m_gibPool.PlayEffect(*joint, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    // Unlike the joint, this ends with the zombie's life: the pool may bring it back within the same frame.
    SceneObject& stump = *SceneObject::Create("Stump", joint);
    zombie.AddProp(stump);
    // The cap keeps to the stump as it moves, while the two effects above only start at the joint.
    m_capPool.PlayEffect(stump, MATCH_TRANSFORM);
}

void ZombieDismembermentInfo::Describe(engine::TypeBuilder<ZombieDismembermentInfo>& type)
{
    type.Field("m_dismembermentInfo", &ZombieDismembermentInfo::m_dismembermentInfo);
}

void ZombieDismembermentInfo::Init(SceneObject& parent)
{
    for (const auto& cut : m_dismembermentInfo)
        cut->Init(parent);
}

void ZombieDismembermentInfo::Cleanup()
{
    for (const auto& cut : m_dismembermentInfo)
        cut->Cleanup();
}

ZombieDismemberment* ZombieDismembermentInfo::GetDismemberment(DismemberType type) const
{
    const auto found = std::ranges::find(m_dismembermentInfo, type, &ZombieDismemberment::Type);
    return found != m_dismembermentInfo.end() ? found->get() : nullptr;
}
