#pragma once

#include "engine/objects/Component.h"
#include "game/pools/GameObjectPoolReference.h"

#include <string>
#include <vector>

class ZombieBehaviour;

/// When and where somebody shows the effect of their surroundings.
struct PeriodicEnvironmentEffectData
{
    ENGINE_RECORD(PeriodicEnvironmentEffectData)

    float DistanceFromPlayerRestriction = 10.0f; // metres
    std::vector<std::string> SurfaceTextures;    // empty: on any ground
    float UpdateRate = 1.0f;                     // seconds between looks
    std::string AttachmentTag;                   // of the node that carries it; empty: the body itself
};

/// Ripples around the legs, breath in the cold: on one zombie or companion, while it is near the player. Effects are
/// few, so it only borrows one.
class PeriodicEnvironmentEffect : public engine::Component
{
    ENGINE_TYPE_PLAIN(PeriodicEnvironmentEffect, engine::Component)

public:
    /// No zombie for companions. The pool belongs to an object above this one, or to the level.
    void Initialise(const PeriodicEnvironmentEffectData& data, ZombieBehaviour* zombie, GameObjectPool& effectPool);

protected:
    void OnUpdate() override;

private:
    bool ShouldShow() const;
    void Show();

    PeriodicEnvironmentEffectData m_data;
    float m_currentTimer = 0.0f; // seconds
    GameObjectPool* m_effectPool = nullptr;
    GameObjectPoolReference m_currentEffectReference;
    engine::Ref<ZombieBehaviour> m_zombieBehaviour;
    engine::Ref<engine::SceneObject> m_effectParent;
};
