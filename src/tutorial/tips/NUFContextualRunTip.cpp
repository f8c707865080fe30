/*
 * Carries a tip through a run as one routine that can be cut off at any point. Begin hooks the
 * events that end or interrupt a run and starts the routine; the routine shows a panel, which
 * slows the game, waits for an answer and then finishes. What it takes on the way (panel, pace,
 * attacks, swapping, invincibility) is remembered in members, so that Abandon can give back
 * exactly what is held. Only Finish, or FinishNow with a panel showing, marks the tip as done
 * here.
 */
#include "tutorial/tips/NUFContextualRunTip.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "tutorial/RunPace.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "utils/timing/TimeToLook.h"

#include <utility>

namespace
{

/// Also when this listens already.
template <typename Event, typename Owner, typename Method>
void ListenOnce(Event& event, Owner* owner, Method method)
{
    // Abandon leaves the handlers registered, so a second Begin would otherwise make each of them
    // fire twice.
    event.Remove(owner, method);
    event.Add(owner, method);
}

} // namespace

void NUFContextualRunTip::Describe(engine::TypeBuilder<NUFContextualRunTip>& type)
{
    type.Field("m_popupTimeScale", &NUFContextualRunTip::m_popupTimeScale)
        .Field("m_sloMoFootstepPitch", &NUFContextualRunTip::m_sloMoFootstepPitch);
}

UIHudNufNodes& NUFContextualRunTip::Nodes()
{
    return *GameContext::Instance()->HUD->NUFNodes();
}

PlayerAttack& NUFContextualRunTip::Attack()
{
    return *GameContext::Instance()->PlayerAttack;
}

bool NUFContextualRunTip::IsPlayerFree()
{
    const auto game = GameContext::Instance();
    return game->PlayerDeath->IsAlive() && !game->PlayerLastChance->IsShanking();
}

// The sequence

void NUFContextualRunTip::Begin(engine::Routine sequence)
{
    // An earlier sequence has to return what it holds before a new one takes its place, even if
    // the new one is then refused below.
    Abandon();
    const auto game = GameContext::Instance();
    if (game->WorldManager->m_loaded && game->UIManager->IsChangingPhase())
        return; // whoever leaves runs on for a moment, and nobody would put the tip away
    ListenOnce(game->PlayerDeath->OnPlayerDeath, this, &NUFContextualRunTip::OnDeath);
    ListenOnce(game->PlayerLastChance->OnLastChanceStruggleBegin, this, &NUFContextualRunTip::OnGrabbed);
    ListenOnce(game->GameModeManager->OnRunCompleted, this, &NUFContextualRunTip::OnArrived);
    ListenOnce(UIHUD::OnRunOver, this, &NUFContextualRunTip::OnRunOver);
    ListenOnce(game->UIManager->OnPhaseChangeBegin, this, &NUFContextualRunTip::OnPhaseChangeBegin);
    m_sequence = StartRoutine(std::move(sequence));
}

void NUFContextualRunTip::Abandon()
{
    // The routine stops first, so that it can't take anything again after the release. The calls
    // below do nothing for what isn't held, which lets this run at any time.
    StopRoutine(m_sequence);
    HidePanel();
    MakeInvincible(false);
    EnableSwapping(true);
}

void NUFContextualRunTip::FinishNow()
{
    // Read before Abandon, because HidePanel clears the flag.
    const bool wasShown = m_showing;
    Abandon();
    if (wasShown)
        SetNUFDone();
}

void NUFContextualRunTip::OnGrabbed()
{
    // A grab before the panel is up leaves the sequence waiting; it can still show the tip once
    // the player is free.
    if (m_showing)
        Abandon();
}

// The panel

void NUFContextualRunTip::ShowPanel(SceneObject* panel, SceneObject* continueControl)
{
    m_panel = panel;
    m_continueControl = continueControl;
    m_showing = true;
    if (continueControl)
        continueControl->SetActive(false);
    panel->SetActive(true);
    if (m_stopsAttacks)
        Attack().SetAttackingEnabled(false);
    RunPace::SlowDown(m_popupTimeScale, m_lowersPitch ? m_sloMoFootstepPitch : 1.0f);
}

void NUFContextualRunTip::HidePanel()
{
    // Clearing the flag here makes further calls do nothing, so one ShowPanel is matched by one
    // restored pace and one return of attacks. For the same reason m_stopsAttacks must not change
    // while a panel is up.
    if (!std::exchange(m_showing, false))
        return;
    m_canContinue = false;
    if (m_continueControl)
        m_continueControl->SetActive(false);
    if (m_panel)
        m_panel->SetActive(false);
    if (const auto attack = GameContext::Instance()->PlayerAttack; attack && m_stopsAttacks)
        attack->SetAttackingEnabled(true);
    RunPace::Restore();
}

engine::Routine NUFContextualRunTip::WaitForAnswer(Patience patience, std::function<bool()> isOver)
{
    // Without a continueAfter time the control is never offered, and the wait ends only by the
    // other conditions.
    const bool canContinueLater = Utils::IsTimerRunning(patience.continueAfter);
    TimeToLook timeToLook(patience.continueAfter);
    // Leaving this loop does not close the panel or restore the pace; the caller does that with
    // Finish.
    while (m_panel->ActiveSelf() && !(isOver && isOver()))
    {
        // Paused frames stay in this inner loop and reach no timer: with 20 seconds to close and a
        // pause after 3, 17 are left on return.
        do
            co_await engine::NextFrame();
        while (!Nodes().NUFNode()->ActiveSelf()); // the game is paused
        // This control leaves the lower half to buttons. Thumbs rest there, too.
        if (m_canContinue && m_continueControl == Nodes().EmptyTapToContinueButton() && PlayerInput::NewTouches() > 0)
            break;
        // Stands after the touch check, so a touch in the very frame in which the control is
        // offered can't close the panel.
        if (canContinueLater && !m_canContinue && timeToLook.IsOver(PlayerInput::IsAnythingPressed()))
        {
            m_canContinue = true;
            if (m_stopsAttacks) // who is still shooting does not mean the tip
                GameContext::Instance()->PlayerMovement->CurrentInput()->LockGamepadStates();
            if (m_continueControl)
                m_continueControl->SetActive(true);
        }
        if (Utils::UpdateTimer(patience.closeAfter, engine::Time::UnscaledDelta()))
            break;
    }
}

void NUFContextualRunTip::Finish()
{
    HidePanel();
    SetNUFDone();
}

// What players may do, and what may be done to them

void NUFContextualRunTip::MakeInvincible(bool invincible)
{
    // Spans are opened and closed in pairs. The stored handler tells whether this tip has one
    // open, so repeated calls change nothing.
    if (invincible == static_cast<bool>(m_invinciblePlayer))
        return;
    if (invincible)
    {
        m_invinciblePlayer = GameContext::Instance()->PlayerMovement->GetComponent<PlayerCollisionHandler>();
        m_invinciblePlayer->BeginInvincibleSpan();
        return;
    }
    m_invinciblePlayer->EndInvincibleSpan();
    m_invinciblePlayer = nullptr;
}

void NUFContextualRunTip::EnableSwapping(bool enable)
{
    // The old state is compared with the wanted one: enabling when nothing was disabled gives
    // false == false and returns, while the first disabling gives false against true and goes on.
    if (std::exchange(m_swappingDisabled, !enable) == !enable)
        return;
    if (const auto attack = GameContext::Instance()->PlayerAttack)
        attack->SetSwappingEnabled(enable);
}
