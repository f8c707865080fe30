#pragma once

#include "engine/objects/Component.h"
#include "player/input/TouchInput.h"

#include <vector>

class PlayerInput;

/// A part of the screen where a touch shoots and a swipe upwards throws a grenade. Only works when the player chose to
/// play so.
class ShootSwipeZone : public engine::Component
{
    ENGINE_TYPE(ShootSwipeZone, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override { m_trackedTouches.clear(); } // it would not see them leave

private:
    void Process(const TouchInput& touch, engine::TouchPhase phase);
    void ProcessHold(engine::TouchPhase phase);

    engine::Ref<PlayerInput> m_inputHandler;
    float m_minSwipeLength = 0.4f;  // inches
    float m_maxSwipeLength = 1.75f; // inches beyond that, for the farthest throw
    float m_maxSwipeTime = 0.5f;    // seconds; later a touch is a hold
    float m_minHoldTime = 0.2f;     // seconds
    float m_maxHoldLength = 0.1f;   // inches
    float m_minSwipePixels = 0.0f;
    float m_maxHoldPixels = 0.0f;
    std::vector<TouchInput> m_trackedTouches;
};
