/*
 * Runs one sequence per story run on a configured stage: it waits until the player is far enough
 * along z, looks up a tagged gun, and shows the panel only if that gun is close enough sideways.
 * The inherited Begin owns the sequence, so a run that ends takes it along. The pulse is a second
 * routine beside it, which stops by watching whether the panel is still shown.
 */
#include "tutorial/tips/NUFContextualMountedGun.h"

#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/hud/UIHudNufNodes.h"

#include <cmath>

void NUFContextualMountedGun::Describe(engine::TypeBuilder<NUFContextualMountedGun>& type)
{
    type.Field("m_mountedGunStageIndex", &NUFContextualMountedGun::m_mountedGunStageIndex)
        .Field("m_instructionsDistance", &NUFContextualMountedGun::m_instructionsDistance)
        .Field("m_maxXDistanceFromMountedGun", &NUFContextualMountedGun::m_maxXDistanceFromMountedGun)
        .Field("m_instructionsDuration", &NUFContextualMountedGun::m_instructionsDuration);
}

NUFContextualMountedGun::NUFContextualMountedGun()
{
    // Slower than the inherited 0.1. With the pitch flag off, ShowPanel passes 1.0 as the pitch.
    m_popupTimeScale = 0.03f;
    m_lowersPitch = false;
}

bool NUFContextualMountedGun::IsOnStage() const
{
    return m_playerProfile->GetCurrentGameMode() == GameMode::Story &&
           m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32() == m_mountedGunStageIndex;
}

void NUFContextualMountedGun::OnPhaseChangeEnd(std::string_view phase, bool isBooting, std::string_view newScene)
{
    NUFContextualRunTip::OnPhaseChangeEnd(phase, isBooting, newScene);
    if (phase == Constants::GamePhaseName && IsOnStage())
        Begin(Explain());
}

engine::Routine NUFContextualMountedGun::Explain()
{
    const engine::Ref<PlayerMovement> player = GameContext::Instance()->PlayerMovement;
    co_await engine::Until(
        [player, distance = m_instructionsDistance] { return player->Transform().Position().z >= distance; });
    SceneObject* gun = engine::FindByTag("CoverPointForestRoad03");
    // With the gun at x 30 and the player at x 5 the gap of 25 exceeds 20, so the sequence ends
    // without Finish and the tip stays open for another run.
    if (!gun ||
        std::abs(gun->Transform().Position().x - player->Transform().Position().x) > m_maxXDistanceFromMountedGun)
        co_return;
    ShowPanel(Nodes().MountedGun(), Nodes().ContinueButton());
    // Has to follow ShowPanel, because the loop in Pulse ends at once while no panel is shown.
    if (SceneObject* pointer = gun->FindBelowByTag("NUF/Pointer"))
        StartRoutine(Pulse(pointer));
    co_await WaitForAnswer({.continueAfter = 1.0f});
    Finish();
}

engine::Routine NUFContextualMountedGun::Pulse(engine::Ref<SceneObject> pointer)
{
    // Kept separately, so that it can still be switched off if the pointer is gone by the end.
    const engine::Ref<SceneObject> holder = pointer->Parent();
    holder->SetActive(true);
    // The start value only shifts the phase of the sine. Unscaled time keeps the pulse at normal
    // speed while the game crawls.
    for (float time = m_instructionsDuration; pointer && IsPanelShown(); time += engine::Time::UnscaledDelta())
    {
        // Swings between 1.0 and 1.5 about every 1.26 seconds; at the start value of 4, sin(20) is
        // about 0.91, which gives 1.48.
        pointer->Transform().SetLocalScale(engine::Vector3::One() * (1.25f + 0.25f * std::sin(5.0f * time)));
        co_await engine::NextFrame();
    }
    if (holder)
        holder->SetActive(false);
}
