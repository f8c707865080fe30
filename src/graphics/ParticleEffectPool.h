#pragma once

#include "base/Enum.h"
#include "utils/UpdateableManager.h"
#include "utils/WeightedGameObjectPool.h"

#include <cstdint>
#include <vector>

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

    /// The parent holds what is not playing.
    void Initialise(SceneObject* parent);
    void Cleanup();
    bool Initialised() const { return m_initialised; }
    bool HasEffects() const { return m_numEffectsPerPool != 0; }
    bool HasData() const { return m_effectPool.m_prefab || !m_effectPool.PrefabOptions().empty(); }
    SceneObject* PoolPrefab() const { return m_effectPool.m_prefab.get(); }
    void SetPoolPrefab(SceneObject* prefab) { m_effectPool.m_prefab = prefab; }
    void SetEffectTime(float seconds) { m_effectTime = seconds; }

    /// Not valid when all are out.
    GameObjectPoolReference AllocateEffect();
    void PlayEffect(SceneObject& target, AttachmentType attachment);
    void PlayEffect(const GameObjectPoolReference& effect, SceneObject& target, AttachmentType attachment);
    void PlayEffect(SceneObject& target, const engine::Vector3& localPosition, const engine::Vector3& localScale,
                    const engine::Quaternion& localRotation, AttachmentType attachment);

    void Update(float deltaTime) override;

private:
    struct PlayingEffect
    {
        GameObjectPoolReference effect;
        engine::Ref<SceneObject> target;
        AttachmentType attachment;
        float time = 0.0f; // seconds
    };
    bool IsOver(PlayingEffect& playing, float deltaTime) const;

    WeightedGameObjectPool m_effectPool;
    int m_numEffectsPerPool = 10;
    float m_effectTime = 2.0f; // seconds
    bool m_initialised = false;
    engine::Ref<SceneObject> m_holder;
    std::vector<PlayingEffect> m_playingEffects;
};
