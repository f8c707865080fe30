#pragma once

#include "engine/objects/Component.h"

/// Keeps a splash on the water above which it was switched on.
class MaintainWaterHeight : public engine::Component
{
    ENGINE_TYPE_PLAIN(MaintainWaterHeight, engine::Component)

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    float m_waterHeight = 0.0f; // where it last found some
    bool m_hitWater = false;
    bool m_refresh = false;
};

/// On something that falls: when it meets the water below, it stays there and shows its splash.
class ActivateOnWaterImpact : public engine::Component
{
    ENGINE_TYPE(ActivateOnWaterImpact, engine::Component)

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    enum class State
    {
        InActive,
        Raycasting,
        WaitingForWaterImpact,
        PlayingEffect,
    };

    void Splash();

    engine::Ref<engine::SceneObject> effectNode;
    float m_heightLeeway = 0.0f; // metres above the water

    float m_waterHeight = 0.0f;
    State m_currentState = State::InActive;
};
