#pragma once

#include "base/Enum.h"
#include "game/pools/WeightedGameObjectPool.h"
#include "utils/timing/UpdateableManager.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

class ParticleEffectPoolData;

/// Short effects that come again and again: blood, sparks, dust. All are made at once; when every one is out, the next
/// is left out. Each goes back after its time, or when what it belongs to is gone.
class ParticleEffectPool : public IUpdateable
{
    ENGINE_RECORD(ParticleEffectPool)

public:
    using SceneObject = engine::SceneObject;

    enum class AttachmentType : int32_t
    {
        PARENTED,
        MATCH_TRANSFORM,                     // free, but always where its target is
        MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY, // stays where it began
    };
    ENUM_NAMES_IN_CLASS(AttachmentType, PARENTED, MATCH_TRANSFORM, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY)

    static constexpr float AsLongAsTarget = -1.0f;

    ParticleEffectPool() = default;
    ParticleEffectPool(const ParticleEffectPool&) = delete;
    ParticleEffectPool& operator=(const ParticleEffectPool&) = delete;
    ~ParticleEffectPool() override;

    /// Makes the effects. The parent holds those that are not playing; without data the pool's own settings count.
    virtual void Initialise(SceneObject* parent, const ParticleEffectPoolData* data = nullptr);
    /// Destroys the effects and forgets their templates.
    virtual void Cleanup();
    /// From then on both have the same templates and the same effects.
    void CopyData(const ParticleEffectPoolData& data);

    bool Initialised() const { return m_initialised; }
    bool HasEffects() const { return m_numEffectsPerPool != 0; }
    bool HasData() const { return PoolPrefab() || !m_effectPool->PrefabOptions().empty(); }
    WeightedGameObjectPool& EffectPool() const { return *m_effectPool; }
    SceneObject* PoolPrefab() const { return m_effectPool->m_prefab.get(); }
    void SetPoolPrefab(SceneObject* prefab) { m_effectPool->m_prefab = prefab; }
    int NumEffectsInPool() const { return m_numEffectsPerPool; }
    void SetNumEffectsInPool(int count) { m_numEffectsPerPool = count; }
    float EffectTime() const { return m_effectTime; }
    void SetEffectTime(float seconds) { m_effectTime = seconds; }

    /// Switched on, to be played later. None when all are out.
    virtual SceneObject* AllocateEffect();
    /// For those who give it back themselves. Not valid when all are out.
    virtual GameObjectPoolReference AllocateGameObjectEffect();

    virtual void PlayEffect(SceneObject& target, AttachmentType attachment);
    /// Effects that stay where they began ignore the placement.
    virtual void PlayEffect(SceneObject& target, const engine::Vector3& localPosition,
                            const engine::Vector3& localScale, const engine::Quaternion& localRotation,
                            AttachmentType attachment);
    /// They need not come from this pool.
    virtual void PlayEffect(std::span<SceneObject* const> effects, SceneObject& target, AttachmentType attachment);
    virtual void PlayEffect(SceneObject& effect, SceneObject& target, AttachmentType attachment);
    /// Takes care of one that the caller places itself, as if it hung on the target.
    void AddToActive(SceneObject& effect, SceneObject& target);

    /// Whether an effect still has something to belong to.
    static bool CheckActive(AttachmentType attachment, const SceneObject* target);
    /// Whether one that has played for so long goes on.
    bool CheckTime(float seconds) const { return seconds < m_effectTime || m_effectTime == AsLongAsTarget; }

    void Update(float deltaTime) override;

protected:
    void StopUpdates();

private:
    struct PlayingEffect
    {
        engine::Ref<SceneObject> m_effect;
        engine::Ref<SceneObject> m_target;
        AttachmentType m_attachmentType;
        float m_time = 0.0f; // seconds
    };

    void MakeEffects(SceneObject* parent);
    void Record(SceneObject& effect, SceneObject& target, AttachmentType attachment);
    /// Tells whether it goes on.
    bool Advance(PlayingEffect& playing, float deltaTime) const;
    void GiveBack(SceneObject& effect) const;

    std::shared_ptr<WeightedGameObjectPool> m_effectPool = std::make_shared<WeightedGameObjectPool>();
    int m_numEffectsPerPool = 10;
    float m_effectTime = 2.0f; // seconds
    bool m_initialised = false;
    engine::Ref<SceneObject> m_holder;
    std::vector<PlayingEffect> m_playingEffects;
};

/// The settings of a pool, where definitions keep them. It makes and plays nothing itself.
class ParticleEffectPoolData final : public ParticleEffectPool
{
    ENGINE_RECORD(ParticleEffectPoolData, ParticleEffectPool)

public:
    void Initialise(SceneObject*, const ParticleEffectPoolData*) override { StopUpdates(); }
    void Cleanup() override {}
    SceneObject* AllocateEffect() override { return nullptr; }
    GameObjectPoolReference AllocateGameObjectEffect() override { return {}; }
    void PlayEffect(SceneObject&, AttachmentType) override {}
    void PlayEffect(SceneObject&, const engine::Vector3&, const engine::Vector3&, const engine::Quaternion&,
                    AttachmentType) override
    {}
    void PlayEffect(std::span<SceneObject* const>, SceneObject&, AttachmentType) override {}
    void PlayEffect(SceneObject&, SceneObject&, AttachmentType) override {}
    void Update(float) override {}
};
