#pragma once

#include "engine/maths/Vector.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"

#include <vector>

namespace engine
{
class AnimationClip;
}
class ZombieBehaviour;

/// Holds the spray that comes out of a cut.
class ExtraImpactVFXComponent : public WeaponComponent
{
    ENGINE_TYPE(ExtraImpactVFXComponent, WeaponComponent)

public:
    ParticleEffectPool& EffectPool() { return m_effectPool; }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

protected:
    void OnDestroy() override { m_effectPool.Cleanup(); }

private:
    ParticleEffectPool m_effectPool;
};

/// Cuts a zombie in two. The lower half stays on its bones and dies as it would have; the upper one is shown by its
/// second renderer, on a second set of bones, and falls by a clip of its own.
class SlicerEffect
{
    ENGINE_RECORD(SlicerEffect)

public:
    float YPosMIn() const { return m_yPosMin; }
    float YPosMax() const { return m_yPosMax; }
    void SetBloodVfx(ExtraImpactVFXComponent* blood) { m_bloodvfx = blood; }

    /// Of the hit, only its height above the zombie's feet counts. What is no zombie stays whole.
    void HandleContact(engine::SceneObject& contact, const engine::Vector3& hit, const engine::Vector3& normal) const;

private:
    static void RemoveLimbs(ZombieBehaviour& zombie);
    void Slice(ZombieBehaviour& zombie, const engine::Vector3& hit, const engine::Vector3& normal) const;
    void DropUpperBody(const ZombieBehaviour& zombie) const;
    /// `share` of the zombie's height.
    void Spray(const ZombieBehaviour& zombie, float share) const;

    float m_yPosMin = 0.1f; // shares of the zombie's height
    float m_yPosMax = 1.0f;
    std::vector<engine::Ref<engine::AnimationClip>> m_upperBodyAnimations; // one is drawn
    engine::Ref<ExtraImpactVFXComponent> m_bloodvfx;
};
