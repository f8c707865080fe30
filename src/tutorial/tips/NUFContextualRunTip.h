#pragma once

#include "player/dying/PlayerDeath.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "utils/timing/Timers.h"

#include <functional>

class PlayerAttack;
class PlayerCollisionHandler;
class UIHudNufNodes;

/// A tip that stops a run to explain one thing. The game slows down, sounds get deep, nothing can harm the player, and
/// a panel of the run's display waits to be closed.
///
/// What a tip does in a run is one sequence. Whatever ends the run, or takes the player out of it, ends the sequence
/// and gives back all that it holds; a tip that was not done by then shows again in another run.
class NUFContextualRunTip : public NUFContextualStepBase
{
    ENGINE_TYPE(NUFContextualRunTip, NUFContextualStepBase)

protected:
    using SceneObject = engine::SceneObject;

    struct Patience
    {
        float continueAfter = Utils::NoTimerRunning; // until players are offered to close the panel; see TimeToLook
        float closeAfter = Utils::NoTimerRunning;    // until it closes by itself
    };

    void Begin(engine::Routine sequence);
    bool IsRunning() const { return m_sequence.Running(); }
    // These end the sequence from outside. After the first the tip is not done, after the second it is if it was shown.
    void Abandon();
    void FinishNow();
    /// The player arrived while the sequence ran.
    virtual void OnArrived() { Abandon(); }

    /// Opens a panel of the display, and puts away the control that closes it.
    void ShowPanel(SceneObject* panel, SceneObject* continueControl);
    void HidePanel();
    bool IsPanelShown() const { return m_showing; }
    /// Goes on until the panel is closed, its time is up, or something else is. Counts real seconds, but not those of
    /// the pause menu, and lets the game go on as slowly after it.
    engine::Routine WaitForAnswer(Patience patience, std::function<bool()> isOver = {});
    bool CanContinue() const { return m_canContinue; } // the control was offered
    /// Closes the panel, and never shows it again.
    void Finish();

    void MakeInvincible(bool invincible);
    void EnableSwapping(bool enable);

    static UIHudNufNodes& Nodes();
    static PlayerAttack& Attack();
    static bool IsPlayerFree(); // alive, and in nobody's hands

    bool m_stopsAttacks = true;
    bool m_lowersPitch = true;
    float m_popupTimeScale = 0.1f;
    float m_sloMoFootstepPitch = 0.2f; // of all sound effects

private:
    void OnDeath(PlayerDeath::PlayerDeathType, ZombieBehaviour*) { Abandon(); }
    void OnRunOver(bool) { Abandon(); }
    void OnPhaseChangeBegin(std::string_view, bool, std::string_view) { Abandon(); }
    void OnGrabbed();

    engine::RoutineHandle m_sequence;
    engine::Ref<SceneObject> m_panel;
    engine::Ref<SceneObject> m_continueControl;
    engine::Ref<PlayerCollisionHandler> m_invinciblePlayer; // whom this tip protects
    bool m_showing = false;
    bool m_canContinue = false;
    bool m_swappingDisabled = false;
};
