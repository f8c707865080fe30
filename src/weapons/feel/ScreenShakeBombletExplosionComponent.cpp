/*
 * Plays a curve once as the arms' shake level. TriggerScreenShake, which is also registered by
 * name, only sets a flag; OnUpdate does the rest and keeps the firing parameter set meanwhile.
 */
#include "weapons/feel/ScreenShakeBombletExplosionComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"

void ScreenShakeBombletExplosionComponent::Describe(engine::TypeBuilder<ScreenShakeBombletExplosionComponent>& type)
{
    type.Field("m_curve", &ScreenShakeBombletExplosionComponent::m_curve)
        .Method("TriggerScreenShake", &ScreenShakeBombletExplosionComponent::TriggerScreenShake);
}

void ScreenShakeBombletExplosionComponent::OnUpdate()
{
    if (!isShake)
        return;
    PlayerAnimation& arms = *GameContext::Instance()->PlayerAnimation;
    // Tested before the time moves on: a curve of 1 second at 0.3 a frame is read at 0.3, 0.6, 0.9
    // and 1.2, and the fifth frame ends it.
    isShake = shakeTime < maxShakeTime;
    shakeTime = isShake ? shakeTime + engine::Time::Delta() : 0.0f;
    if (isShake)
        arms.SetParameter(PlayerAnimation::PARAM_SHAKE_LEVEL, m_curve.Evaluate(shakeTime));
    // Also runs in the frame that ends the shake, which is what clears the parameter.
    arms.SetParameter(PlayerAnimation::PARAM_FIRING, isShake);
}

/// The next weapon would else tremble as hard as this one last did.
void ScreenShakeBombletExplosionComponent::OnUnequip()
{
    if (isShake)
        GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SHAKE_LEVEL, 1.0f);
    Calm();
}

void ScreenShakeBombletExplosionComponent::Calm()
{
    isShake = false;
    shakeTime = 0.0f;
}
