#pragma once

#include "engine/routines/Routine.h"
#include "utils/timing/TimeToLook.h"

#include <optional>

class PlayerMovement;
class UIHUD;

/// What all cutscenes do with the run's display.
namespace CutsceneScreen
{

constexpr float ControlsDelay = 1.0f; // seconds, in which the weapon comes to hand

// Of the run; they are there as long as any cutscene.
UIHUD& Display();
PlayerMovement& Player();

/// From 0, clear, to 1, black.
void SetDarkness(float share);
/// To the other darkness within a second; the duration may go on longer.
engine::Routine FadeHUD(float duration, float startAlpha, float endAlpha);
/// Evenly over the whole duration.
engine::Routine Fade(float from, float to, float duration);

void ShowBars(bool show);
/// Of their full height, from 0 to 1.
void SetBarHeight(float share);
engine::Routine ResizeBars(float from, float to, float duration);

/// Whether a key or a gamepad asks to go on, where the game itself does not listen to them.
bool IsContinuePressed();

/// By keys and gamepads a cutscene is passed only on purpose: one press too many would cost all of it. They are held
/// for a moment, or pressed twice, and in between the button that skips asks for the second press.
class SkipByKeys
{
public:
    /// Once a frame, for as long as that button shows. Right after a run the hands still shoot.
    bool IsWanted(bool isAfterRun = false);

private:
    void Ask(bool again);

    float m_lastLook = -10.0f; // unscaled times, as the next
    float m_pressed = 0.0f;
    std::optional<TimeToLook> m_timeToLook; // until presses count
    bool m_isHeld = false;
    bool m_isAsking = false;
};

} // namespace CutsceneScreen
