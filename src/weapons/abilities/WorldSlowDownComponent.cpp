/*
 * Changes the speed of the whole game, the pitch of its sound and the player's sideways speed
 * together. ChangeTimeScale does it in one step or starts TweenTimeScale on the game context, and
 * that routine stands still while a pause holds time. A caller that wants the world to stay slow
 * calls UpdateTimeScale on each frame. Scale and pitch are shared by the whole game, so OnDestroy
 * puts both back to 1.
 */
#include "weapons/abilities/WorldSlowDownComponent.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/AudioManager.h"
#include "ui/hud/UIHUD.h"

using engine::Time;

void WorldSlowDownComponent::Describe(engine::TypeBuilder<WorldSlowDownComponent>& type)
{
    type.Field("m_WorldFixedSlowedDownSpeed", &WorldSlowDownComponent::m_WorldFixedSlowedDownSpeed)
        .Field("m_PlayerSlowedRelativeHorizontalSpeedMultiplier",
               &WorldSlowDownComponent::m_PlayerSlowedRelativeHorizontalSpeedMultiplier)
        .Field("m_slowedDownPitch", &WorldSlowDownComponent::m_slowedDownPitch)
        .Field("m_tweenTime", &WorldSlowDownComponent::m_tweenTime);
}

bool WorldSlowDownComponent::IsTimeHeldByPause()
{
    const UIHUD* display = GameContext::Instance()->HUD.get();
    return display && display->IsTimeHeld();
}

void WorldSlowDownComponent::ChangeTimeScale(bool isSlowedDown, bool tween)
{
    constexpr float SuddenPitch = 0.333f;
    const auto game = GameContext::Instance();
    const float timeScale = isSlowedDown ? m_WorldFixedSlowedDownSpeed : 1.0f;
    if (tween || !isSlowedDown) // one that went on would leave time a little slow for good
        StopTween();
    if (tween)
        m_tweenRoutine = game->StartRoutine(TweenTimeScale(timeScale, isSlowedDown ? m_slowedDownPitch : 1.0f));
    else
    {
        Time::SetScale(timeScale);
        OverridePitch(isSlowedDown ? SuddenPitch : 1.0f);
    }

    // The input flag and the sideways speed change at once, even when scale and pitch are tweened.
    if (PlayerInput* input = game->PlayerAttack ? game->PlayerAttack->PlayerInput() : nullptr)
        input->WeaponSlowWorldDown = isSlowedDown;
    if (game->PlayerMovement)
        game->PlayerMovement->SetAlteredHorizontalSpeedMultiplier(
            isSlowedDown ? m_PlayerSlowedRelativeHorizontalSpeedMultiplier : 1.0f);
}

engine::Routine WorldSlowDownComponent::TweenTimeScale(float timeScale, float pitch)
{
    const auto& audio = GameContext::Instance()->AudioManager;
    // The starting scale must be read after the pause, or the tween would set out from the pause's
    // value instead of the game's.
    while (IsTimeHeldByPause())
        co_await engine::NextFrame();
    const float startScale = Time::Scale();
    const float startPitch = audio ? audio->GetPitch() : 1.0f;
    // From 1 to 0.2 over 2 seconds, a share of 0.25 is reached after 0.5 seconds and gives 0.8.
    // The last step falls just short of the target; UpdateTimeScale, or a later call without a
    // tween, sets the exact value.
    for (float elapsed = 0.0f; elapsed < m_tweenTime;)
    {
        if (!IsTimeHeldByPause())
        {
            Time::SetScale(engine::Lerp(startScale, timeScale, elapsed / m_tweenTime));
            OverridePitch(engine::Lerp(startPitch, pitch, elapsed / m_tweenTime));
            // Real time, since the scaled clock slows down with the very value being tweened.
            elapsed += Time::UnscaledDelta();
        }
        co_await engine::NextFrame();
    }
}

void WorldSlowDownComponent::StopTween()
{
    if (const auto game = GameContext::Instance())
        game->StopRoutine(m_tweenRoutine);
}

void WorldSlowDownComponent::UpdateTimeScale()
{
    // Only steps in when time runs faster than the slow speed, with neither a tween nor a pause in
    // charge of it.
    if (m_tweenRoutine.Running() || IsTimeHeldByPause() || Time::Scale() <= m_WorldFixedSlowedDownSpeed)
        return;
    Time::SetScale(m_WorldFixedSlowedDownSpeed);
    OverridePitch(m_slowedDownPitch);
}

void WorldSlowDownComponent::OverridePitch(float pitch)
{
    if (const auto game = GameContext::Instance(); game && game->AudioManager)
        game->AudioManager->SetPitch(pitch);
}

void WorldSlowDownComponent::OnDestroy()
{
    // Comes first, because the game context would otherwise go on running the tween, which uses
    // this component and would change the scale again.
    StopTween();
    Time::SetScale(1.0f);
    OverridePitch(1.0f);
}
