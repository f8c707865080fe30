#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"

/// Shakes the player's eyes. It does so once in its life.
class ScreenShakeEffect : public engine::Component
{
    ENGINE_TYPE(ScreenShakeEffect, engine::Component)

public:
    void Trigger();

private:
    engine::Routine Shake();

    bool m_useCurveTime = false;   // the curve counts seconds; else shares of the time below
    float m_transitionTime = 1.0f; // seconds
    engine::Curve m_curve;         // how hard
    engine::RoutineHandle m_shakeCoroutine;
    float m_currentShakeCurvePoint = 0.0f;
};
