/*
 * Runs a routine that walks along a curve and passes its value to the player's animation as the
 * shake level, ending at 0. The point reached is kept in a member and not set back, so another
 * Trigger carries on from there, or merely sets the level to 0 when the curve is through.
 */
#include "game/props/ScreenShakeEffect.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"

#include <algorithm>

void ScreenShakeEffect::Describe(engine::TypeBuilder<ScreenShakeEffect>& type)
{
    type.Field("m_useCurveTime", &ScreenShakeEffect::m_useCurveTime)
        .Field("m_transitionTime", &ScreenShakeEffect::m_transitionTime)
        .Field("m_curve", &ScreenShakeEffect::m_curve)
        .Method("Trigger", &ScreenShakeEffect::Trigger);
}

void ScreenShakeEffect::Trigger()
{
    // Two routines at once would both push the same curve point forward.
    StopRoutine(m_shakeCoroutine);
    m_shakeCoroutine = StartRoutine(Shake());
}

engine::Routine ScreenShakeEffect::Shake()
{
    const auto shake = [](float level) {
        GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_EVENT_SHAKE_LEVEL, level);
    };
    // Without keys the end is 0, so the loop is skipped.
    const float end = m_curve.HasKeys() ? m_curve.Keys().back().time : 0.0f;
    while (m_currentShakeCurvePoint < end)
    {
        // As shares, a transition of 2 seconds and a frame of 0.02 give steps of 0.01, so 1 is
        // reached after about 100 frames.
        m_currentShakeCurvePoint =
            m_useCurveTime ? m_currentShakeCurvePoint + engine::Time::Delta()
                           : std::min(m_currentShakeCurvePoint + engine::Time::Delta() / m_transitionTime, 1.0f);
        shake(m_curve.Evaluate(m_currentShakeCurvePoint));
        co_await engine::NextFrame();
    }
    shake(0.0f);
}
