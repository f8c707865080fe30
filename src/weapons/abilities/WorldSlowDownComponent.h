#pragma once

#include "weapons/WeaponComponent.h"

/// Slows the world and its sounds down, while the player still steers briskly. While the game is paused or counts down
/// after a pause, time is the HUD's: only an order that takes effect at once changes it then.
class WorldSlowDownComponent : public WeaponComponent
{
    ENGINE_TYPE(WorldSlowDownComponent, WeaponComponent)

public:
    /// Gradually, or at once.
    void ChangeTimeScale(bool isSlowedDown, bool tween);
    /// Each frame while it lasts: others set time going again, too.
    void UpdateTimeScale();
    static void OverridePitch(float pitch);
    static bool IsTimeHeldByPause();

protected:
    void OnDestroy() override;

private:
    engine::Routine TweenTimeScale(float timeScale, float pitch);
    void StopTween();

    float m_WorldFixedSlowedDownSpeed = 0.5f;
    float m_PlayerSlowedRelativeHorizontalSpeedMultiplier = 0.0f;
    float m_slowedDownPitch = 0.5f;
    float m_tweenTime = 0.5f; // real seconds

    engine::RoutineHandle m_tweenRoutine; // of the game context: the weapon may be put away meanwhile
};
