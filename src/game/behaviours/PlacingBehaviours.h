#pragma once

#include "engine/objects/Component.h"

// Things that move, grow or vanish by themselves.

/// Keeps another object on the surface ahead of this one.
class MoveToSurface : public engine::Component
{
    ENGINE_TYPE(MoveToSurface, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_objectToMove;
    float m_raycastDistance = 0.0f;     // metres; with nothing so near, the object is switched off
    float m_distanceFromSurface = 0.0f; // metres, back to this object
    engine::Vector3 m_offset;           // metres, in the world
    uint32_t m_validLayers = 0;
};

/// Grows or shrinks once, from one multiple of its size to another.
class ScaleOverTime : public engine::Component
{
    ENGINE_TYPE(ScaleOverTime, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Scale(float multiplier);

    float m_initialScaleMultiplier = 0.0f;
    float m_targetScaleMultiplier = 1.0f;
    float m_scaleDuration = 1.0f; // seconds
    bool m_scaleYOnly = false;
    float m_timer = -1.0f; // seconds left
    engine::Vector3 m_originalScale{1, 1, 1};
};

/// Switches itself off when it lies under the ground of another tile.
class RemoveUndergroundTerrain : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoveUndergroundTerrain, engine::Component)

protected:
    void OnStart() override;
};

/// Is out of sight in the frame in which it is switched on, before its level of detail is known.
class LODFadeIn : public engine::Component
{
    ENGINE_TYPE_PLAIN(LODFadeIn, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Routine ComeBack();
};

/// Switches its object off; for events.
class ResetTrailNode : public engine::Component
{
    ENGINE_TYPE(ResetTrailNode, engine::Component)

public:
    void ResetNode();
};
