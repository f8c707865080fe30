#pragma once

#include "engine/objects/Component.h"

#include <optional>
#include <vector>

class ParticleGroup;

/// Owns one effect and plays it again and again, in turn at each of its points. Shots fall before all has moved, so it
/// takes its point's place once more before the frame is drawn.
class ParticlePlayer : public engine::Component
{
    ENGINE_TYPE(ParticlePlayer, engine::Component)

public:
    /// Makes the effect anew. To be called after another one was set.
    void Init();
    engine::SceneObject* ParticlePrefab() const { return m_particlePrefab.get(); }
    void SetParticlePrefab(engine::SceneObject* prefab) { m_particlePrefab = prefab; }
    engine::SceneObject* ParticleParent() const { return m_particleParent.get(); }
    void SetParticleParent(engine::SceneObject* parent) { m_particleParent = parent; }

    engine::SceneObject* PlayPoint() const;
    void SetPlayPoint(engine::SceneObject* point); // the only one from then on
    /// And moves on to the one after it. None without any.
    engine::SceneObject* GetNextPlayPoint();

    // Nothing without an effect.

    void PlayParticleEffect();
    void PlayParticleEffectAtPoint(engine::SceneObject* playPoint);
    void PlayParticleEffectIndexed(int index);
    /// Level, and turned by so many degrees from straight ahead.
    void PlayParticleEffectRotated(float yAngle);
    void SetEmissionRate(float rate); // particles a second
    void Stop();

protected:
    void OnStart() override;
    void OnLateUpdate() override;
    void OnDisable() override { Stop(); }
    void OnDestroy() override { DestroyGroup(); }
    /// For effects that are turned towards something.
    virtual void UpdateRotation() {}

    engine::Ref<ParticleGroup> m_particlesGroup;

private:
    /// Once played, it no longer hangs below this object.
    void DestroyGroup();
    void PlayAt(engine::SceneObject* playPoint, std::optional<float> yAngle);
    void Turn();

    engine::Ref<engine::SceneObject> m_particlePrefab;
    std::vector<engine::Ref<engine::SceneObject>> m_playPoints;
    engine::Ref<engine::SceneObject> m_particleParent;  // holds the effect while it plays; none: this object's parent
    engine::Ref<engine::SceneObject> m_simulationSpace; // where the particles are at home; none: as they say themselves
    size_t m_currentIndex = 0;

    engine::Ref<engine::SceneObject> m_presentPoint; // of the last play
    std::optional<float> m_yAngle;                   // degrees; that play's own direction
    int m_playedInFrame = -1;
};
