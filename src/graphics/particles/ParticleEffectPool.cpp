/*
 * Lends out effects made in advance and takes them back when they are over. PlayEffect places an
 * effect and enters it in a list; Update advances the entries and returns the finished ones.
 * Initialise has to come first, since it fills the pool and registers for updates. The underlying
 * object pool may be shared with others through CopyData, while the list of playing effects
 * belongs to each object alone.
 */
#include "graphics/particles/ParticleEffectPool.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;
using enum ParticleEffectPool::AttachmentType;

namespace
{

constexpr float LowestHeight = -1000.0f; // whoever falls deeper is gone

// Takes over the target's position but not its rotation or scale, which are left to the caller.
// Without a parent the effect does not move along with the target.
void MoveTo(SceneObject& effect, SceneObject& target, ParticleEffectPool::AttachmentType attachment)
{
    effect.SetParent(attachment == PARENTED ? &target : nullptr);
    effect.Transform().SetPosition(target.Transform().Position());
}

} // namespace

void ParticleEffectPool::Describe(engine::TypeBuilder<ParticleEffectPool>& type)
{
    type.Field("m_effectPool", &ParticleEffectPool::m_effectPool)
        .Field("m_numEffectsPerPool", &ParticleEffectPool::m_numEffectsPerPool)
        .Field("m_effectTime", &ParticleEffectPool::m_effectTime);
}

void ParticleEffectPoolData::Describe(engine::TypeBuilder<ParticleEffectPoolData>&) {}

// The update manager was given this object's address, so it has to be taken out before the object
// is gone.
ParticleEffectPool::~ParticleEffectPool()
{
    StopUpdates();
}

void ParticleEffectPool::CopyData(const ParticleEffectPoolData& data)
{
    m_effectPool = data.m_effectPool;
    m_numEffectsPerPool = data.m_numEffectsPerPool;
    m_effectTime = data.m_effectTime;
}

void ParticleEffectPool::Initialise(SceneObject* parent, const ParticleEffectPoolData* data)
{
    // The settings must be in place before the checks below, which read the count and the
    // templates from them.
    if (data)
        CopyData(*data);
    m_playingEffects.clear();
    // Another pool with the same data may have made them already.
    if (HasEffects() && HasData() && m_effectPool->Size() == 0)
        MakeEffects(parent);
    m_initialised = true;
    UpdateableManager::Instance()->AddUpdateable(this);
}

void ParticleEffectPool::MakeEffects(SceneObject* parent)
{
    const std::string name = PoolPrefab() ? PoolPrefab()->Name() : "EffectWithMultiplePrefabs";
    // A prefab named Blood gives a holder named Blood_Pool. A parent already set in the pool takes
    // precedence over the argument.
    m_holder = SceneObject::Create(name + "_Pool", m_effectPool->m_parent ? m_effectPool->m_parent.get() : parent);
    m_holder->Transform().SetPosition(Vector3::Zero());
    m_effectPool->m_parent = m_holder;
    m_effectPool->Initialise(m_numEffectsPerPool);
}

void ParticleEffectPool::Cleanup()
{
    StopUpdates();
    m_playingEffects.clear();
    if (m_effectPool->Size() > 0)
        m_effectPool->Destroy();
    // Other methods use this pointer without a check, so it gets an empty pool rather than null.
    // Whoever copied the old pointer still holds the old pool.
    m_effectPool = std::make_shared<WeightedGameObjectPool>();
    engine::Destroy(m_holder.get());
}

void ParticleEffectPool::StopUpdates()
{
    // The exchange lets a second call do nothing, as when the destructor follows Cleanup. The
    // manager may be gone before this object, hence the question whether it exists.
    if (std::exchange(m_initialised, false) && UpdateableManager::Exists())
        UpdateableManager::Instance()->RemoveUpdateable(this);
}

SceneObject* ParticleEffectPool::AllocateEffect()
{
    return HasEffects() ? m_effectPool->Allocate().get() : nullptr;
}

GameObjectPoolReference ParticleEffectPool::AllocateGameObjectEffect()
{
    return HasEffects() ? m_effectPool->AllocateGameObject() : GameObjectPoolReference();
}

void ParticleEffectPool::PlayEffect(SceneObject& target, AttachmentType attachment)
{
    if (SceneObject* effect = AllocateEffect())
        PlayEffect(*effect, target, attachment);
}

void ParticleEffectPool::PlayEffect(SceneObject& target, const Vector3& localPosition, const Vector3& localScale,
                                    const Quaternion& localRotation, AttachmentType attachment)
{
    SceneObject* effect = AllocateEffect();
    if (!effect)
        return;
    MoveTo(*effect, target, attachment);
    // This replaces the position that MoveTo has just set. For a parented effect the values are
    // relative to the target. A MATCH_TRANSFORM effect has no parent, and Update soon overwrites
    // its position and rotation, so that only the scale lasts.
    if (attachment != MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY)
        effect->Transform().SetLocal(localPosition, localRotation, localScale);
    Record(*effect, target, attachment);
}

void ParticleEffectPool::PlayEffect(std::span<SceneObject* const> effects, SceneObject& target,
                                    AttachmentType attachment)
{
    // Entries are dereferenced without a check, so none may be null.
    for (SceneObject* effect : effects)
        PlayEffect(*effect, target, attachment);
}

void ParticleEffectPool::PlayEffect(SceneObject& effect, SceneObject& target, AttachmentType attachment)
{
    MoveTo(effect, target, attachment);
    // A parented effect turns with its target from here on; a free one keeps the rotation it had.
    if (attachment == PARENTED)
        effect.Transform().SetLocalRotation(Quaternion::Identity());
    Record(effect, target, attachment);
}

// Entered as PARENTED, it is never moved by Update, which only watches for its end.
void ParticleEffectPool::AddToActive(SceneObject& effect, SceneObject& target)
{
    Record(effect, target, PARENTED);
}

void ParticleEffectPool::Record(SceneObject& effect, SceneObject& target, AttachmentType attachment)
{
    // One that is played again goes back once.
    std::erase_if(m_playingEffects, [&](const PlayingEffect& playing) { return playing.m_effect == &effect; });
    // The new entry starts at zero seconds. With an effect time of 2, an effect played again after
    // 1.5 seconds ends 3.5 seconds after its first start.
    m_playingEffects.push_back({&effect, &target, attachment});
}

// An effect that stays where it began needs no target, so that case is settled before the pointer
// is looked at. For the others a target that is null, inactive or at a height of -1000 or below
// counts as gone.
bool ParticleEffectPool::CheckActive(AttachmentType attachment, const SceneObject* target)
{
    return attachment == MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY ||
           (target && target->ActiveInHierarchy() && target->Transform().Position().y > LowestHeight);
}

void ParticleEffectPool::Update(float deltaTime)
{
    std::erase_if(m_playingEffects, [this, deltaTime](PlayingEffect& playing) {
        // An effect that no longer exists cannot be given back, so its entry is just dropped.
        if (!playing.m_effect)
            return true;
        const bool isOver = !Advance(playing, deltaTime);
        if (isOver)
            GiveBack(*playing.m_effect);
        return isOver;
    });
}

// A matching effect checks its time before adding the step, the others afterwards. With an effect
// time of 2 and steps of 0.5 seconds, a matching one ends in the fifth update and the others in
// the fourth.
bool ParticleEffectPool::Advance(PlayingEffect& playing, float deltaTime) const
{
    const SceneObject* target = playing.m_target.get();
    if (playing.m_attachmentType == MATCH_TRANSFORM)
    {
        if (!CheckActive(MATCH_TRANSFORM, target) || !CheckTime(playing.m_time) || !playing.m_effect->ActiveSelf())
            return false;
        playing.m_effect->Transform().SetPositionAndRotation(target->Transform().Position(),
                                                             target->Transform().Rotation());
        playing.m_time += deltaTime;
        return true;
    }
    // Without a time limit the target decides; with one, the clock alone does.
    if (m_effectTime == AsLongAsTarget)
        return CheckActive(playing.m_attachmentType, target);
    playing.m_time += deltaTime;
    return CheckTime(playing.m_time);
}

void ParticleEffectPool::GiveBack(SceneObject& effect) const
{
    // The holder is taken from the pool and not from m_holder, which stays empty if another object
    // with the same data made the effects.
    SceneObject* holder = m_effectPool->m_parent.get();
    // Both conditions are needed: an effect switched off on its target is still out, and one that
    // plays under the holder is still in use. Only one already returned must not be deallocated
    // again.
    const bool isBack = effect.Parent() == holder && !effect.ActiveSelf(); // by the handle of whoever took it
    if (!isBack)
        m_effectPool->Deallocate(&effect);
    effect.SetParent(holder);
}
