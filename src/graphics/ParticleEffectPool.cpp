/*
 * Plays short effects from a pool that is filled once, and gives them back when they are over.
 * Initialise builds the pool under a holder object and signs up with UpdateableManager. From then
 * on PlayEffect puts an effect at its target and adds it to m_playingEffects, and Update drops
 * from that list what IsOver says has ended. The list is what ties an effect in play to its target
 * and its time. Cleanup undoes Initialise and may be called twice.
 */
#include "graphics/ParticleEffectPool.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

using engine::Quaternion;
using engine::Vector3;

namespace
{

constexpr float LowestHeight = -1000.0f; // whoever falls deeper is gone

bool CheckActive(const engine::SceneObject* target)
{
    // No target, one switched off by itself or by a parent, and one at -1000 or lower count alike
    // as gone.
    return target && target->ActiveInHierarchy() && target->Transform().Position().y > LowestHeight;
}

} // namespace

void ParticleEffectPool::Describe(engine::TypeBuilder<ParticleEffectPool>& type)
{
    type.Field("m_effectPool", &ParticleEffectPool::m_effectPool)
        .Field("m_numEffectsPerPool", &ParticleEffectPool::m_numEffectsPerPool)
        .Field("m_effectTime", &ParticleEffectPool::m_effectTime);
}

ParticleEffectPool::~ParticleEffectPool()
{
    // The owner may go without calling Cleanup; the manager must not be left with a pointer to a
    // dead pool.
    if (m_initialised && UpdateableManager::Exists())
        UpdateableManager::Instance()->RemoveUpdateable(this);
}

void ParticleEffectPool::Initialise(SceneObject* parent)
{
    m_playingEffects.clear();
    if (HasEffects())
    {
        if (!m_effectPool.m_parent)
            m_effectPool.m_parent = parent;
        const std::string name = PoolPrefab() ? PoolPrefab()->Name() : "EffectWithMultiplePrefabs";
        m_holder = SceneObject::Create(name + "_Pool", m_effectPool.m_parent.get());
        m_holder->Transform().SetPosition(Vector3::Zero());
        // Must come before the pool is filled, so that its objects gather under the holder.
        m_effectPool.m_parent = m_holder;
        m_effectPool.Initialise(m_numEffectsPerPool);
    }
    m_initialised = true;
    UpdateableManager::Instance()->AddUpdateable(this);
}

void ParticleEffectPool::Cleanup()
{
    // The flag is cleared as it is read, so a second call, or one before Initialise, does nothing.
    if (!std::exchange(m_initialised, false))
        return;
    if (UpdateableManager::Exists())
        UpdateableManager::Instance()->RemoveUpdateable(this);
    m_playingEffects.clear();
    if (HasEffects())
        m_effectPool.Destroy();
    engine::Destroy(m_holder.get());
}

GameObjectPoolReference ParticleEffectPool::AllocateEffect()
{
    return HasEffects() && m_initialised ? m_effectPool.AllocateGameObject() : GameObjectPoolReference();
}

void ParticleEffectPool::PlayEffect(SceneObject& target, AttachmentType attachment)
{
    if (const GameObjectPoolReference effect = AllocateEffect(); effect.IsValid())
        PlayEffect(effect, target, attachment);
}

void ParticleEffectPool::PlayEffect(const GameObjectPoolReference& effect, SceneObject& target,
                                    AttachmentType attachment)
{
    SceneObject& object = *effect.Instance();
    const bool parented = attachment == AttachmentType::PARENTED;
    object.SetParent(parented ? &target : nullptr);
    if (parented)
        object.Transform().SetLocalRotation(Quaternion::Identity());
    object.Transform().SetPosition(target.Transform().Position());
    m_playingEffects.push_back({effect, &target, attachment});
}

void ParticleEffectPool::PlayEffect(SceneObject& target, const Vector3& localPosition, const Vector3& localScale,
                                    const Quaternion& localRotation, AttachmentType attachment)
{
    const GameObjectPoolReference effect = AllocateEffect();
    if (!effect.IsValid())
        return;
    SceneObject& object = *effect.Instance();
    object.SetParent(attachment == AttachmentType::PARENTED ? &target : nullptr);
    object.Transform().SetPosition(target.Transform().Position());
    // An effect that stays where it began keeps the target's position and takes none of the three
    // values.
    if (attachment != AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY)
        object.Transform().SetLocal(localPosition, localRotation, localScale);
    m_playingEffects.push_back({effect, &target, attachment});
}

void ParticleEffectPool::Update(float deltaTime)
{
    std::erase_if(m_playingEffects, [this, deltaTime](PlayingEffect& playing) {
        const bool isOver = IsOver(playing, deltaTime);
        // Has to happen before the entry is erased, as the entry holds the reference that leads
        // back to the pool.
        if (isOver)
            playing.effect.Dispose();
        return isOver;
    });
}

bool ParticleEffectPool::IsOver(PlayingEffect& playing, float deltaTime) const
{
    using enum AttachmentType;
    const bool hasTime = m_effectTime != AsLongAsTarget;
    if (!playing.effect.IsValid())
        return true;
    if (playing.attachment == MATCH_TRANSFORM)
    {
        SceneObject& object = *playing.effect.Instance();
        // The time is looked at before it grows: with 2 seconds and steps of 0.5 the fifth call
        // ends the effect, while at the end of this method the fourth does.
        if (!CheckActive(playing.target.get()) || (hasTime && playing.time >= m_effectTime) || !object.ActiveSelf())
            return true;
        const engine::Transform& place = playing.target->Transform();
        object.Transform().SetPositionAndRotation(place.Position(), place.Rotation());
        playing.time += deltaTime;
        return false;
    }
    // With AsLongAsTarget a parented effect ends with its target. With a time set, the time alone
    // decides below and the target is not asked.
    if (!hasTime)
        return playing.attachment == PARENTED && !CheckActive(playing.target.get());
    playing.time += deltaTime;
    return playing.time >= m_effectTime;
}
