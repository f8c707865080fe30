#pragma once

#include "engine/objects/Component.h"

namespace road
{

/// The player on the road: goes slowly ahead by itself; keys, stick or tilt lead it, and it looks to the pointer.
class Walker final : public engine::Component
{
    ENGINE_TYPE(Walker, engine::Component)

public:
    void ToggleTorch();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Look();
    void Walk();
    bool IsWayFree() const;

    engine::Ref<engine::SceneObject> m_eyes;
    engine::Ref<engine::SceneObject> m_torch;
    float m_speed = 0.8f;         // metres per second; keys ahead and back change it
    float m_sideSpeed = 1.6f;     // metres per second
    float m_roadHalfWidth = 2.3f; // metres
    float m_roadEnd = 58.0f;      // metres; from there it begins anew
    float m_lookAside = 16.0f;    // degrees, with the pointer at the edge of the screen
    float m_lookUp = 8.0f;        // degrees

    engine::Vector3 m_straightAhead; // degrees
    engine::Vector3 m_look;          // degrees
    engine::Vector3 m_lookChange;
    float m_eyeHeight = 0.0f;
    float m_currentSpeed = 0.0f;
    float m_speedChange = 0.0f;
    float m_steps = 0.0f; // since the start
};

} // namespace road
