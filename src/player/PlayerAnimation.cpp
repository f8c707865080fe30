#include "player/PlayerAnimation.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerMovement.h"

void PlayerAnimation::Describe(engine::TypeBuilder<PlayerAnimation>& type)
{
    type.Field("m_playerAnimator", &PlayerAnimation::m_playerAnimator)
        .Method("TriggerAudio", &PlayerAnimation::TriggerAudio);
}

void PlayerAnimation::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerAnimation = this;
}

void PlayerAnimation::OnStart()
{
    PlayerMovement& movement = *GameContext::Instance()->PlayerMovement;
    movement.OnPlayerStumble.Add(this, &PlayerAnimation::OnPlayerStumble);
    movement.OnPlayerJump.Add(this, &PlayerAnimation::OnPlayerJump);
    movement.OnPlayerGapJump.Add(this, &PlayerAnimation::OnPlayerJump);
    GameContext::Instance()->PlayerDeath->OnPlayerDeath.Add(this, &PlayerAnimation::OnPlayerDeath);
}

void PlayerAnimation::OnPlayerStumble(float side, ZombieBehaviour*, int force)
{
    m_playerAnimator->SetInt("StumbleLevel", force);
    SetTriggers(side > 0.0f ? "StumbleLeft" : "StumbleRight");
}

void PlayerAnimation::OnPlayerJump()
{
    SetTriggers("Jump");
}

STAND_IN void PlayerAnimation::OnPlayerDeath(PlayerDeath::PlayerDeathType type, ZombieBehaviour*)
{
    if (type != PlayerDeath::PlayerDeathType::TimeOut)
        SetTriggers("Death", true, -1.0f);
}

STAND_IN void PlayerAnimation::SetTriggers(engine::NameHash trigger, bool ignoreLock, float speed, bool)
{
    if (!ignoreLock && m_playerAnimator->GetBool("Locked"))
        return;
    m_playerAnimator->SetTrigger(trigger);
    if (speed != -1.0f)
        m_playerAnimator->SetSpeed(speed);
}

void PlayerAnimation::SetParameter(engine::NameHash parameter, float value)
{
    m_playerAnimator->SetFloat(parameter, value);
}

void PlayerAnimation::SetEnabled(bool enabled)
{
    m_playerAnimator->SetEnabled(enabled);
}

void PlayerAnimation::TriggerAudio(std::string triggerID)
{
    if (triggerID == "FootStep" || triggerID == "FootLand")
        OnFootstep.Raise(triggerID == "FootStep");
}
